// Tells the notifications for new players which events they could speak of.

#include "device/notifications/WGNotificationLifecycle.h"
#include "events/frame/GameEventsManager.h"

static const Answer eventNotificationsRunning(
    kAllGames, WGNotificationLifecycle::EventsRunningAt(), [](DateTime time) {
      std::vector<std::string> types;
      if (const GameEventsManager* const feed = GameEventsManager::Instance())
        for (const EventRecord& event : feed->getGameEvents())
          if (time >= event->timeStart && time <= event->timeEnd) types.push_back(event->type);
      return types;
    });
