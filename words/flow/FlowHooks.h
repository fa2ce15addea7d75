#pragma once
// Where features follow the course of a level, each from its own .cpp and with its place in the
// order:
//
//   static const Step ready(FlowHooks::Get().levelReady, FlowHooks::kEvents,
//                           [](MainController&) { WordGameEventsController::OnGameSceneInit(); });
//
// For single words, hints and letters there are the hooks of the board itself.

#include "app/player/PlayerHooks.h"

#include <string>

class Json;
class MainController;
class WordRegion;

struct FlowHooks {
  static FlowHooks& Get();

  enum Place { kNotifications = 10, kEvents = 20, kGifts = 30 };

  // The board is about to load: the time to add oneself to its hooks.
  Steps<WordRegion&> boardLoads;
  // Board and wheel stand.
  Steps<MainController&> levelReady;
  // The last word was found, nothing is settled yet.
  Steps<MainController&> levelEnds;
  // The player's level is already the next one; rewards are due.
  Steps<MainController&> levelCompleted;
  // The completion popup was closed and the next level is loading: the time for an ad.
  Steps<> nextLevelLoads;
  // The player goes home from a level: challenges end.
  Steps<> homeClicked;

  // The category packs, about the one being played.
  struct CategoryPacks {
    void (*completeLevel)();    // one level further
    bool (*chapterComplete)();  // with the level now played
    bool (*packComplete)();     // with the level now played
    void (*showMainScreen)();   // in the lobby
    void (*skipToLastOfChapter)();
  };
  const CategoryPacks* categoryPacks = nullptr;

  Question<bool> diceRollsOffered;  // by a live event

  // ---- tracking ----
  Question<int> eventGameMode;  // a MainController::GameModeForTracking; 0: none
  // Mini-games and challenges being played name their level in place of the game's own. The first
  // that fills it in decides.
  Steps<std::string&> levelName, levelNumber;
  // Add what the feature knows to the event, in the order of Facts.
  Steps<Json&> levelStartFacts, levelCompleteFacts;
  enum Facts {
    kWordIQ = 10,
    kLiveEvents = 20,
    kPets = 30,
    kAlphabet = 40,
    kPrizeBalloons = 50,
    kHard = 60,
    kSpins = 70,
    kDice = 80,
    kIslandPoints = 90,
    kForest = 100,
    kChallengeWord = 110,
  };
  // What pets and the like add to the record of golden apples won with word streaks.
  Steps<Json&> streakAppleFacts;
};
