#include "games/restaurant/events/master/RestaurantMasterEventHandler.h"
#include "games/restaurant/events/spicy/HotNSpicyEventHandler.h"
#include "tests/program/StoreVisits.h"
#include "tests/program/WonEvent.h"

static const WonEvent restaurantMasterWon({
    "games/restaurant",
    GameId::Larderlux,
    "RestaurantMaster",
    [](WGEventHandler& event) {
      auto& progress = As<RestaurantMasterEventHandler>(event).progressData;
      progress.unpaidLevel = 3;
      progress.SaveToJSON();
    },
});

static const WonEvent hotNSpicyWon({
    "games/restaurant",
    GameId::Larderlux,
    "HotNSpicy",
    [](WGEventHandler& event) { As<HotNSpicyEventHandler>(event).AddPoints(500); },
    WonEvent::Comes::kByNotice,
});

static const NoWayToStore restaurantStore({"games/restaurant"});
