#pragma once
// Hint mania: each hint that the player pays for may win a prize. All of them wait until they are
// collected, one kind after the other. The event has no goal, and shows in the daily challenge too.
//
// It keeps no list of them: each is a prize of its own in Winnings, which his other devices know.

#include "app/due/Winnings.h"
#include "events/frame/WGEventHandler.h"
#include "events/frame/kit/EventReward.h"
#include "events/frame/listeners/BoardListener.h"

class HintManiaEventHandler : public WGEventHandler, public BoardListener {
 public:
  static constexpr std::string_view HINT_MANIA_ID = "HintMania";
  static inline Ref<HintManiaEventHandler> Instance;

  struct Prize {
    std::string_view key, thing;  // in the event's data; as Rewards knows it
    GameEventRewardType type;
    int weight, amount;
  };
  int hintRewardOdds = 4;  // draws from 0 up to this one win, of a hundred
  std::vector<Prize> prizes = {
      {"coins", "credits", GameEventRewardType::Coins, 35, 50},
      {"golden", "golden_plain", GameEventRewardType::GoldenCurrency, 35, 250},
      {"bonus_spin", "bonus_spin", GameEventRewardType::BonusSlots, 15, 1},
      {"bonus_wheel", "bonus_wheel", GameEventRewardType::BonusWheel, 15, 1}};

  const EventRecord& getEvent() const { return myEvent; }  // Nothing calls this yet.
  void ParseEventData(const Json& data);
  void RollForReward();
  int GetRewardValue(GameEventRewardType type) const;  // 0 for a bonus game
  EventReward NextReward() const;  // all that he has won of one kind, or one bonus game
  void CollectReward();
  void ShowPopup();

  void Init(const EventRecord& record) override;
  void OnGameSceneBegan() override;
  void OnAnyHintUsed(bool free) override;
  bool IsRewardReadyToCollect() override { return !Waiting().empty(); }
  void OnEventEnded() override;
  bool ShouldShowInDailyChallenge(bool) override { return true; }
  ProgressStamp LastProgress() override { return {"hint_mania_prog_ts"}; }
  void OnMainMenuButtonPressed(bool) override { ShowPopup(); }
  std::optional<EventProgress> GetRowBar() override;

 private:
  const Prize* DrawKind() const;
  std::vector<WonPrize> Waiting() const;  // won in this run
  std::vector<WonPrize> Next() const;     // of those, what NextReward names
};
