/*
 * Gives tests an event whose answers are plain public fields: a test sets a field, and the next
 * question from the event system gets that value. Its callbacks write a short note, headed by the
 * event's type, into one static list shared by all probes, which shows the order of calls across
 * several events. Init takes some of the fields from the event's data, so these can be set through
 * the feed as well.
 */
#pragma once
// An event that does as its data say, and notes what it hears.

#include "app/due/Winnings.h"
#include "events/frame/WGEventHandler.h"
#include "events/frame/kit/EventData.h"
#include "events/frame/kit/EventReward.h"
#include "events/frame/listeners/BoardListener.h"
#include "events/frame/listeners/SlotListener.h"

#include <stdexcept>

class Probe : public WGEventHandler, public BoardListener, public SlotListener {
 public:
  // Static, so the notes outlast the probes that wrote them and keep one order over all of them.
  // They must be emptied between tests.
  static inline std::vector<std::string> heard;  // by all: "Red Init"

  bool valid = true, hidden = false, completed = false, challengeDone = false, reward = false;
  bool golden = false, daily = false, introduces = false, fails = false, overrides = false;
  bool greets = false, news = false;
  int weight = 0, progressAt = 0, line = -1, points = 0;
  int owed = 0;  // coins
  LDQEventRewardData next{LDQEventRewardType::Coins, 500, 10, {}};

  void Init(const EventRecord& record) override {
    WGEventHandler::Init(record);
    const EventData data(record->eventData);
    data.Read("valid", valid), data.Read("fails", fails), data.Read("weight", weight);
    data.Read("owed", owed);
    // Comes after the fields are read, so data with "fails" set make Init itself throw, when the
    // base has already taken the record.
    Note("Init");
  }
  void OnDataUpdated(const EventRecord&) override { Note("Updated"); }
  WonPrize Owes() override {
    WonPrize prize;
    prize.Add("credits", owed);
    return prize;
  }
  // Owes builds its prize from owed at each call, so after this the same question yields an amount
  // of 0 credits.
  void MarkEventRewarded() override { owed = 0; }
  void OnEventEnded() override { Note("Ended"); }
  void Dispose() override { Note("Dispose"); }

  bool IsEventValid() override { return valid; }
  bool IsEventHidden() override { return hidden; }
  bool EventCompleted() override { return completed; }
  bool IsChallengeCompleted() override { return challengeDone; }
  bool IsRewardReadyToCollect() override { return reward; }
  bool SupportsGoldenApples() override { return golden; }
  bool OverrideEventButton() override { return overrides; }
  // Outside of play this is true whatever daily says; during play daily alone decides.
  bool ShouldShowInDailyChallenge(bool playing) override { return daily || !playing; }
  // Hangs on the same points as the button text, so a probe with 0 points shows no event UI.
  bool ShowEventUI(LayoutType, DisplayContext) override { return points > 0; }
  int getPriorityWeight() override { return weight; }
  ProgressStamp LastProgress() override { return {progressAt}; }
  int GetMovingWordIndex() override { return line; }
  int ProgressDisplayPoints() override { return points; }
  // Points at the probe's own member: a later change of next shows through it, and it must not be
  // used once the probe is gone.
  const LDQEventRewardData* GetCurrentReward() override { return &next; }

  std::string GetEventDisplayName() override { return EventType(); }
  std::string GetMainMenuButtonText() override { return EventType() + " card"; }
  // 99 gives "99" and 100 gives "100+", while GetGameButtonText has no such cap and gives "100".
  std::string GetCurrentRankText() override { return points > 99 ? "100+" : ToText(points); }
  std::string GetGameButtonText() override { return ToText(points); }
  std::optional<EventProgress> GetProgressBar() override { return EventProgress::Of(3, 10); }
  std::optional<EventProgressStep> GetProgressStep() override {
    return EventProgressStep{EventProgress::Of(3, 10), EventProgress::Of(4, 10)};
  }

  bool HasNews() override { return news; }
  void OnMainMenuButtonPressed(bool online) override { Note(online ? "Lobby" : "Lobby offline"); }
  void OnGameButtonPressed(bool) override { Note("Button"); }
  void OnGameSceneInit() override { Note("SceneInit"); }
  void OnGameSceneBegan() override { Note(greets && IsItsDay() ? "Greets" : "SceneBegan"); }
  void OnWordRegionLoaded() override { Note("Board"); }
  void OnValidWordSubmitted(Word) override { Note("Word"); }
  void OnBeforeLevelComplete(int) override { Note("Before"); }
  void OnLevelComplete(int) override { Note("Level"); }
  void OnAppleAwarded(int) override { Note("Apple"); }
  void OnPurchaseCompleted(const PurchaseModel&) override { Note("Bought"); }
  void OnDailyChallengeLevelComplete() override { Note("Daily"); }
  void ResetDCProgress() override { Note("ResetDaily"); }
  void OnSpinStarted() override { Note("Spin"); }
  void OnRankupFlyoutShown() override { Note("RankUp"); }
  // The comma notes the call first and then returns introduces; a failing probe throws before it
  // can answer.
  bool TryShowFtux() override { return Note("Ftux"), introduces; }

 private:
  // Throws before it writes, so a failing probe leaves no note of the call that failed.
  void Note(std::string_view what) {
    if (fails) throw std::runtime_error("the probe fails");
    heard.push_back(Concat(EventType(), " ", what));
  }
};
