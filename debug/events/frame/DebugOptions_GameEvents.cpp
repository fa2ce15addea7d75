// The page of the live events. Each event adds its own block of rows from its own folder.

#include "app/support/DateTimeCheat.h"
#include "debug/events/frame/EventRows.h"
#include "debug/panel/DebugPage.h"
#include "debug/panel/DebugText.h"
#include "engine/scene/World.h"
#include "events/frame/WGEventHandler.h"
#include "events/frame/WordGameEventsController.h"

namespace {

class DebugOptions_GameEvents : public BrannochDebugOptionsParent<DebugOptions_GameEvents> {
 public:
  // For who asks in every frame: it is written anew once a second.
  std::string GetCurrentEventInfo() {
    calcTime += Time::delta();
    if (calcTime < 1 && !lastCachedInfo.empty()) return lastCachedInfo;
    calcTime = 0;
    lastCachedInfo =
        Format("<color=#20FD3B>Expire Countdown: {0}</color>\n", EventExpireCountdown());
    lastCachedInfo += Format("Event Info: {0}", activeEvent ? activeEvent->EventType() : "null");
    return lastCachedInfo;
  }

 private:
  std::string EventExpireCountdown() {
    const auto* const events = WordGameEventsController::Instance();
    activeEvent = events ? events->GetOrderedEventHandlersByIndex(0) : nullptr;
    if (!activeEvent) return "n/a";
    eventSpan = activeEvent->GetTimeEnd() - DateTimeCheat::UtcNow();
    return Format("{0}d:{1}h:{2}m:{3}s", eventSpan.days(), eventSpan.hours(), eventSpan.minutes(),
                  eventSpan.seconds());
  }

  void List(DebugRows& rows) override { ListEventRows(rows); }

  Ref<WGEventHandler> activeEvent;
  TimeSpan eventSpan;
  float calcTime = 0;
  std::string lastCachedInfo;
};

const DebugPage::Entry<DebugOptions_GameEvents> page(kAllGames);

const DebugText summary("GetCurrentEventInfo",
                        [] { return DebugOptions_GameEvents::Instance()->GetCurrentEventInfo(); });

}  // namespace
