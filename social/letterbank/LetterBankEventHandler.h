#pragma once
// The letter bank: each letter of each answer that a member finds is banked for the club. At three
// marks of the club's bank every member gets a gift. Its screens read the state of the run without
// a handler; that of an earlier run is gone when the next begins.

#include "app/player/EventProgression.h"
#include "engine/scene/World.h"
#include "events/frame/WGEventHandler.h"
#include "events/frame/listeners/BoardListener.h"
#include "features/gifts/GiftReward.h"
#include "social/contests/RankedPlayer.h"

#include <optional>

class LetterBankEventPopup;

struct LetterBankEventPlayer : RankedPlayer {
  int guildMemberId = -1;

  KVQ::Social::ProfilePtr ToProfile() const;
};

// What is known of a run; what is described is saved.
struct LetterBankRun : EventProgression {
  int id = -1;
  std::string log = "Requirements Response Log:\n";
  bool _EligibleForEvent = false, _EligibleForRewards = false;
  int _MembersRequirement = 5, _ParticipantsRequirement = 3;
  int _Tier1RequiredPoints = 1000, _Tier2RequiredPoints = 2000, _Tier3RequiredPoints = 3000;
  int _TotalRequiredPoints = 3000;
  int _CurrentBankValue = 0, _TotalClubBank = 0;
  std::vector<LetterBankEventPlayer> _EventPlayers;
  DateTime _EventEndTime;
  int lastKnownGuildId = -1;
  int _CachedScore = 0, _MyServerScore = 0;
  Json byDevice;  // what each of the player's devices has banked
  bool _RewardedTier1 = false, _RewardedTier2 = false, _RewardedTier3 = false;

  std::string_view Key() const override { return "lbe_run"; }
  std::string_view OtherKeys() const override { return "lbe_"; }
  int& required(int tier) {
    return tier == 1   ? _Tier1RequiredPoints
           : tier == 2 ? _Tier2RequiredPoints
                       : _Tier3RequiredPoints;
  }
  bool& rewarded(int tier) {
    return tier == 1 ? _RewardedTier1 : tier == 2 ? _RewardedTier2 : _RewardedTier3;
  }
};

class LetterBankEventHandler : public WGEventHandler, public BoardListener {
 public:
  static constexpr std::string_view kType = "LetterBank";
  static constexpr std::string_view kDataUpdated = "OnLetterBankEventDataUpdate";  // a notice
  static constexpr int kTiers = 3;
  static inline Ref<LetterBankEventHandler> Instance;
  static inline int& hack_multiplier = PerWorld(1);  // letters banked for one; for the debug pages

  // ---- the run ----
  static bool EligibleForEvent() { return run_._EligibleForEvent; }
  static bool EligibleForRewards() { return run_._EligibleForRewards; }  // the club is large enough
  static int MembersRequirement() { return run_._MembersRequirement; }
  static int ParticipantsRequirement() { return run_._ParticipantsRequirement; }
  static DateTime EventEndTime() { return run_._EventEndTime; }
  static const std::string& GetLog() { return run_.log; }

  // ---- the banks ----
  static int TotalClubBank() { return run_._TotalClubBank; }        // as the server has counted
  static int CurrentBankValue() { return run_._CurrentBankValue; }  // with the letters since
  // Nothing calls this yet. The player's, not counted there yet.
  static int CachedScore() { return run_._CachedScore; }
  static int MyScore() { return run_._MyServerScore + run_._CachedScore; }
  int MyRank() const { return EligibleForEvent() ? myRank_ : 0; }  // Nothing calls this yet.
  static const std::vector<LetterBankEventPlayer>& EventPlayers() { return run_._EventPlayers; }

  // ---- the tiers, from 1 ----
  static int RequiredPoints(int tier) { return run_.required(tier); }
  static int Tier1RequiredPoints() { return RequiredPoints(1); }  // Nothing calls this yet.
  static int Tier2RequiredPoints() { return RequiredPoints(2); }  // Nothing calls this yet.
  static int Tier3RequiredPoints() { return RequiredPoints(3); }
  static int TotalRequiredPoints() { return run_._TotalRequiredPoints; }  // Nothing calls this yet.
  static bool Rewarded(int tier) { return run_.rewarded(tier); }
  // Nothing calls these yet.
  static bool RewardedTier1() { return Rewarded(1); }
  static bool RewardedTier2() { return Rewarded(2); }
  static bool RewardedTier3() { return Rewarded(3); }

  static bool RewardsAvailable() { return DueTier() != 0; }
  // Pays the lowest tier that is due, and marks it in the same save, even if it is empty.
  static Gift GetCollectableRewards();
  static void CollectedTierReward();
  static void AddRewardsToPlayer(const Gift& rewards, std::string_view source);
  static void TryShowCollectableRewards(bool flyout = false);

  static void UpdateStatus();
  static void UpdateToServer(const Json& data);
  static void CheckTemporaryEventEligibility();
  static bool InClub();
  static void Forget();  // all that is not saved

  void Init(const EventRecord& record) override;
  void OnDataUpdated(const EventRecord& record) override;
  WonPrize Owes() override;
  void OnEventEnded() override { MarkEventRewarded(); }  // its screens may still read the run
  void MarkEventRewarded() override;                     // all that is reached
  void TakeStep(int tier) override { run_.rewarded(tier) = true; }
  void OnProfileUpdated() override;
  // After the end it stays only for its gifts.
  bool IsEventHidden() override { return GetTimeLeft() <= TimeSpan() && !RewardsAvailable(); }
  bool EventCompleted() override;
  bool IsRewardReadyToCollect() override { return RewardsAvailable(); }
  ProgressStamp LastProgress() override { return {"lbe_lst_prog_ts"}; }
  bool IsExcludedFromGameSceneButtonOrdering() override { return !IsBanking(); }
  bool ShouldShowInDailyChallenge(bool dailyChallengeState) override;

  void OnValidWordSubmitted(Word word) override;
  void OnLevelComplete(int) override;
  void OnLevelCompleteRewarded() override { TryShowCollectableRewards(); }
  void AppendLevelCompleteData(Json& data) override;
  void AppendLeaguesRolloverData(Json& data) override;

  void OnMainMenuButtonPressed(bool) override { TryShowPopup(); }
  void OnGameButtonPressed(bool) override;
  std::string GetGameButtonText() override { return "n/a"; }
  std::optional<EventProgress> GetRowBar() override;

 private:
  static LetterBankRun run_;

  static void Load(const RunId& run);
  static void Save();
  static int OpenTier();         // the lowest that is not collected; 0: none
  static bool IsDue(int tier);   // the club has reached it, and it is not collected
  static int DueTier();          // the lowest of those
  static Gift GiftOf(int tier);  // drawn once in a run
  static bool IsBanking();
  static LetterBankEventPopup* TryShowPopup();
  void UpdateData();
  void ReadRequirements(const Json& block);
  void ReadRankings(const Json& rankings);

  int myRank_ = -1;
  double lastWordUpdateTime = 0;  // game time
};
