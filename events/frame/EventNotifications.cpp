// Tells the notifications for new players which events they could speak of: those that the player
// can join then, and has not finished.

#include "app/behavior/MetaGameBehavior.h"
#include "device/notifications/WGNotificationLifecycle.h"
#include "events/frame/GameEventsManager.h"
#include "events/frame/LiveEvent.h"
#include "events/frame/WGEventHandler.h"
#include "events/frame/WordGameEventsController.h"

// An event that is not for this player, as in his language, has no handler.
static bool CanJoin(const GameEventV2& event) {
  WGEventHandler* const handler = WordGameEventsController::HandlerOf(event.type);
  return handler && (handler->myEvent->id != event.id || handler->IsOnShow());
}

static const Answer eventNotificationsRunning(
    kAllGames, WGNotificationLifecycle::EventsRunningAt(), [](DateTime time) {
      std::vector<Features::Notification> news;
      const GameEventsManager* const feed = GameEventsManager::Instance();
      if (!feed || !MetaGame().isEventsDisplayable()) return news;
      for (const EventRecord& event : feed->getGameEvents())
        if (time >= event->timeStart && time <= event->timeEnd && CanJoin(*event))
          news.push_back(EventKinds::Find(event->type)->news);
      return news;
    });
