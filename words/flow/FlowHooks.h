#pragma once
// Where features follow the course of a level, each from its own .cpp and with its place in the
// order, so that the level flow knows none of them:
//
//   static const Step words(kWordGames, FlowHooks::Get().levelCompleted, 20,
//                           [](MainController&) { WGChallengeWordsManager::Settle(); });
//
// The driver's command `order FlowHooks` shows who comes when.
//
// For single words, hints and letters there are the hooks of the board itself; events of one level
// (what leaves the screen at its end) are those of MainController.

#include "app/player/PlayerHooks.h"
#include "engine/data/Lasting.h"

#include <string>

class Json;
class MainController;
class WordRegion;

struct FlowHooks {
  static inline Lasting<FlowHooks> Get;

  // ---- the course of a level, in this order ----
  // The board is about to load: the time to add oneself to its hooks.
  Steps<WordRegion&> boardLoads{"FlowHooks.boardLoads"};
  // Board and wheel stand.
  Steps<MainController&> levelLoaded{"FlowHooks.levelLoaded"};
  // The same, and its start is tracked.
  Steps<MainController&> levelReady{"FlowHooks.levelReady"};
  // The last word was found, nothing is settled yet.
  Steps<MainController&> levelEnds{"FlowHooks.levelEnds"};
  // The player's level is already the next one. What is paid here is saved together with it.
  Steps<MainController&> levelCompleted{"FlowHooks.levelCompleted"};
  // Opens the level-complete popup; false when it cannot, and the next level begins without it.
  Question<bool> showLevelComplete{"FlowHooks.showLevelComplete"};
  // The player goes home from a level: challenges end.
  Steps<> homeClicked{"FlowHooks.homeClicked"};

  // ---- tracking ----
  // A MainController::GameModeForTracking, 0 for none. The first event that fills it in decides.
  Steps<int&> eventGameMode{"FlowHooks.eventGameMode"};
  // Mini-games and challenges being played name their level in place of the game's own. The first
  // that fills it in decides.
  Steps<std::string&> levelName{"FlowHooks.levelName"};
  Steps<std::string&> levelNumber{"FlowHooks.levelNumber"};
  // Add what the feature knows to the event.
  Steps<Json&> levelStartFacts{"FlowHooks.levelStartFacts"};
  Steps<Json&> levelCompleteFacts{"FlowHooks.levelCompleteFacts"};
  // What pets and the like add to the record of golden apples won with word streaks.
  Steps<Json&> streakAppleFacts{"FlowHooks.streakAppleFacts"};
};
