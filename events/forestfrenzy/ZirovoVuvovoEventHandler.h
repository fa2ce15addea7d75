#pragma once
// Forest Frenzy: each golden apple won in the player's own levels is also a shovel, and shovels
// grow the twenty trees of an island, for one prize. ZirovoVuvovoManager has the rules of growing.

#include "events/frame/WGEventHandler.h"
#include "events/frame/list/EventListItemContent.h"

class EventListItemContentZirovoVuvovo : public EventListItemContentProgressbar {};

class ZirovoVuvovoEventHandler : public WGEventHandler {
 public:
  static constexpr std::string_view EVENT_ID = "ZirovoVuvovo", ECONOMY = "economy";
  static constexpr std::string_view kDataUpdated = "OnZirovoVuvovoEventDataUpdate";
  static inline Ref<ZirovoVuvovoEventHandler> Instance;

  void Init(const EventRecord& record) override;
  void OnDataUpdated(const EventRecord& record) override;
  bool EventCompleted() override;
  ProgressStamp LastProgress() override { return {"ffrzy_lst_prog_ts"}; }

  std::string GetMainMenuButtonText() override;
  std::string GetGameButtonText() override { return "N/A"; }  // it has a counter of its own there
  std::optional<EventProgress> GetProgressBar() override;
  bool ShouldShowInDailyChallenge(bool dailyChallengeState) override;
  void OnMainMenuButtonPressed(bool connected) override;

  bool SupportsGoldenApples() override { return true; }
  void OnAppleAwarded(int appleAwarded) override;
  void OnLevelComplete(int levelsProgressed) override;
  void AppendLevelCompleteData(Json& data) override;

 private:
  static void ParseEventData(const GameEventV2& event);
  bool LevelCounts();

  int track_ShovelsEarnedThisLevel = 0;
};
