/*
 * Gives the shared tests of won prizes and store visits the cases of this game: two events, the
 * welcome bonus and the store. Each is a static object that nothing here calls; those for prizes
 * carry a function that makes the prize due.
 */
#include "games/restaurant/events/master/RestaurantMasterEventHandler.h"
#include "games/restaurant/events/spicy/HotNSpicyEventHandler.h"
#include "games/restaurant/model/LDQPlayer.h"
#include "tests/program/StoreVisits.h"
#include "tests/program/WonAndPaid.h"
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

static const WonPlace welcomeWon({
    "games/restaurant",
    GameId::Larderlux,
    1,
    WonAndPaidTest::Break::kKill,
    [](WonAndPaidTest& player) {
      player.Do(R"(restaurant {"taught": true})");
      Larderlux::LDQPlayer& me = *Larderlux::LDQPlayer::Instance();
      // Only the welcome step is set back, so that its bonus is due again while the other steps
      // keep their state; saving keeps that over the kill.
      me.tutorialCompleted &= ~(1 << static_cast<int>(Larderlux::LDQFTUXType::WelcomeBonus_16));
      me.SaveState();
    },
    [](WonAndPaidTest& player) {
      player.Enter(SceneType::Game);
      player.TapIn("WelcomeBonusPopup", "Collect");
      return player.Gain();
    },
    "1000000",
});

static const NoWayToStore restaurantStore({"games/restaurant"});
