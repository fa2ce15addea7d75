#include "debug/events/frame/EventRows.h"

#include "app/App.h"
#include "app/econ/GameEcon.h"
#include "debug/panel/DebugRows.h"
#include "debug/panel/DebugText.h"
#include "events/frame/WGEventHandler.h"
#include "events/frame/WordGameEventsController.h"

#include <algorithm>

static const DebugText report("GetCurrentEventsInfo", [] {
  std::string text = Concat("Event Unlock Level ", App::getGameEcon()->events_unlockLevel, "\n");
  if (const WordGameEventsController* const events = WordGameEventsController::Instance())
    for (WGEventHandler* const handler : events->QAHACK_GetAllEventHandlers())
      text += Concat(handler->EventType(), "\n", handler->GetHackPanelEventData(), "\n\n");
  return text;
});

// Every event is told of added levels, but this one alone listens.
static bool LevelsAreCounted() {
  return std::ranges::any_of(
      WordGameEventsController::Instance()->QAHACK_GetAllEventHandlers(),
      [](WGEventHandler* event) { return event->EventType() == "WildWordWeekend"; });
}

void ListEventRows(DebugRows& rows) {
  rows.Back("Events");
  rows.Shows("CurrentEventType", "Current-est Event", 306, [](WordGameEventsController& events) {
    const WGEventHandler* const first = events.GetOrderedEventHandlersByIndex(0);
    return first ? first->EventType() : "none";
  });
  rows.Shows("CurrentSingleEvent", "Hacking Single Event", 307,
             &WordGameEventsController::QAHACK_CurrentSingleEventTypeKey);
  rows.Button("ToggleHackedSingleEvent", "Toggle Hacked Single Event", 307,
              &WordGameEventsController::QAHACK_ToggleSingleEvent);
  rows.Hud("CurrentEventInfoHud", "Current Event Info HUD", 308, "Current Events HUD",
           "GetCurrentEventsInfo")
      .HidesPanel();

  rows.In("Level");
  rows.Shows("Level", "current:", -1, &WordGameEventsController::DebugGetLevel);
  const auto step = [&](const char* member, const char* label, int sort, int levels) {
    rows.Button(member, label, sort,
                [levels](WordGameEventsController& events) { events.HackAddLevels(levels); })
        .Needs(WordGameEventsController::eventsDisplayable, "The player has no events yet.")
        .Needs(LevelsAreCounted, "No event that counts levels is running.");
  };
  step("PlayerLevelUp1", "+1", 1, 1);
  step("PlayerLevelUp10", "+5", 2, 5);
  step("PlayerLevelUp100", "+100", 3, 100);
  step("PlayerLevelDown1", "-1", 4, -1);
  step("PlayerLevelDown10", "-5", 5, -5);
  step("PlayerLevelDown100", "-100", 5, -100);
}
