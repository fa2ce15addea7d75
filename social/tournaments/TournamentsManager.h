#pragma once
// The player's tournaments: races of 50 players for 48 hours, run by the server, which tells of
// them in the answers of the clubs. Keeps the standings of the running one, and pays the result of
// the last, once, however often the server repeats it. There for the whole run.

#include "app/KestrelSingleton.h"
#include "app/player/EventProgression.h"
#include "features/gifts/GiftReward.h"
#include "social/tournaments/TournamentInfo.h"

// Cards that a result has paid, to be shown with it.
struct TournamentCardsPaid : EncodableModel, GiftReward {
  TournamentCardsPaid(GiftReward pile = {GiftRewardType::COLLECTABLE_CARD})
      : GiftReward(std::move(pile)) {}
};

struct TournamentResult : EventProgression, TournamentInfo {
  bool paid = false;
  std::vector<TournamentCardsPaid> cards;
  bool madeUp = false;
  // The record has places for the standings, too. Nobody fills them.
  std::vector<Json> noPlayers;
  Json noMe;

  std::string_view Key() const override;
};

class TournamentsManager : public KestrelSingleton<TournamentsManager> {
 public:
  static constexpr std::string_view tracked_reward_source = "Tournament Reward";
  static constexpr std::string_view pp_last_tournament = "lst_tnmt";
  static bool& IsEnabled;  // as the server last said

  // The running one, if the game has tournaments and the player stands in one.
  static const TournamentInfo* Running();

  static bool IsKnown();  // the player has seen the standings of one
  static void SetKnown();

  std::optional<TournamentInfo> CurrentTournamentInfo;
  Event<> OnTournamentUpdate;
  const TournamentInfo* LastTournamentInfo();  // until its results have been seen

  void OnTournamentDataResponse(const Json& responseData);
  bool ShowTournamentResults();  // pays them, unless that was done; false when there are none
  void HandleTournamentResultsCollected();
  void TrackTournamentRollover();

  // ---- for the debug pages: a made-up result, which is paid ----
  void Hack_1_thru_3() { Hack(0, 2); }
  void Hack_4_thru_10() { Hack(3, 9); }
  void Hack_11_thru_30() { Hack(10, 29); }
  void Hack_31_thru_50() { Hack(30, 48); }
  void Hack_Master_Promoted() { Hack(0, 9, 0); }
  void Hack_BronzeVII_Demoted() { Hack(30, 48, 19); }

  void OnPause(bool paused) override;

 protected:
  void InitKestrelSingleton() override;

 private:
  void TakeResult(const Json& block);
  void TellResult();
  bool CheckRanges() const;
  bool Pay();  // false: he has had all of it, before a clock that was ahead named a later one
  void StoreResult();
  void Hack(int bestRank, int worstRank, std::optional<int> tier = {});

  std::optional<TournamentResult> last_;
};
