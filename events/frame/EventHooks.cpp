// Also where the floors below reach the events, in every game.

#include "events/frame/EventHooks.h"

#include "app/App.h"
#include "app/Features.h"
#include "app/Rewards.h"
#include "app/behavior/BehaviorHooks.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/GameEcon.h"
#include "events/frame/WordGameEventsController.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"
#include "ui/windows/StartPopups.h"
#include "ui/windows/WGWindowManager.h"

// Coming back from the background is no arrival, so the controller hears nothing of it here.
// Otherwise it hears of either the game scene or the menu, never both.
static const StartPopup arrives(kAllGames, 140, [](Arrival& arrival) {
  WordGameEventsController* const events = WordGameEventsController::Instance();
  if (!events || arrival.fromMinimize) return;
  arrival.inGame ? events->OnGameSceneBegan() : events->OnMenuLoaded();
});

// Forests, not levels, open them in that game.
static const Feature events(
    kAllGames.Except(GameId::Groveline), "events",
    [] {
      // The level comes from the game's economy only while there is a controller and the game
      // supports events; otherwise the answer is -1 in place of a level.
      const bool has = WordGameEventsController::Instance() && MetaGame().supportsEvents();
      return has ? App::getGameEcon()->events_unlockLevel : -1;
    },
    {.order = 20,
     .name = LocalizedText("events", "Events"),
     .soon = {"feat_unlk2_pnl",
              LocalizedText("notif_teaser_2",
                            "Keep playing to unlock special Events and earn BIG PRIZES!")}});

static const HintTutorial introduces(kAllGames, 40, [] {
  // Without a controller the hint is simply not due. TryShowFtux both decides and shows: its true
  // means that the hint is already on screen.
  WordGameEventsController* const events = WordGameEventsController::Instance();
  return events && events->TryShowFtux() ? HintTutorials::Shown : HintTutorials::NotDue;
});

static const Step windows(kAllGames, WGWindowManager::WindowsChanged(), 0, [](bool anyActive) {
  // The controller is looked up at each run of the step, not once at registration, since these
  // static objects are built before there could be one.
  if (WordGameEventsController* const events = WordGameEventsController::Instance())
    events->OnWindowStateChanged(anyActive);
});

static const Step bought(kAllGames, Rewards::GoldenCurrencyBought(), 0, [](int amount) {
  if (WordGameEventsController* const events = WordGameEventsController::Instance())
    events->OnAppleAwarded(amount);
});

// The facts come by reference, and the controller adds its own to the same object that the other
// steps of this hook receive.
static const Step gems(kAllGames, BehaviorHooks::Get().gemsSpent, 0, [](Json& facts) {
  if (WordGameEventsController* const events = WordGameEventsController::Instance())
    events->InjectGemSpentTrackingInfo(facts);
});

static const Step eventHooksRunning(
    kAllGames, AmplitudePluginHelper::PlayerFacts(), 0, [](Json& facts) {
      // The two parts have different conditions: the first is a static function that needs only a
      // game with events, the second needs a living controller. So the first part is written even
      // while there is no controller.
      if (MetaGame().supportsEvents())
        WordGameEventsController::InjectEventsTrackingData(facts, false);
      if (WordGameEventsController* const events = WordGameEventsController::Instance())
        events->AppendAmplitudeUserProperties(facts);
    });
