#pragma once
// What the choice and the making of levels ask of features that live elsewhere, and tell them. Each
// plugs itself in from its own .cpp, as with PlayerHooks:
//
//   static const Answer hard(kWordGames, LevelHooks::Get().playsChallengingLevels, [] {
//     const auto* manager = DifficultySettingManager::Instance();
//     return manager && manager->IsPlayingChallengingLevels();
//   });

#include "app/player/PlayerHooks.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

class GameLevel;

struct LevelHooks {
  static LevelHooks& Get();

  Question<bool> playsChallengingLevels{
      "LevelHooks.playsChallengingLevels"};  // the player wants harder ones

  // A live event may want another level played than the one chosen; none: it does not.
  std::shared_ptr<GameLevel> (*levelOfEvent)(const GameLevel& chosen) = nullptr;

  // The places within the chapter whose levels ask for some of their extra words; none while no
  // level is played.
  Question<std::optional<std::vector<int>>> extraWordLevels{"LevelHooks.extraWordLevels"};

  // ---- tutorials; they leave only some letters of the wheel free ----
  Question<bool> firstTutorialDue{"LevelHooks.firstTutorialDue"};
  Question<bool> boardHasCompletedWord{"LevelHooks.boardHasCompletedWord"};
  Question<bool> playingEventGameMode{"LevelHooks.playingEventGameMode"};
  // That of the daily challenge says which ones; none while it does not run.
  std::optional<std::vector<bool>> (*challengeTutorialLetters)(
      int level, int lettersSize, const std::vector<std::string>& lettersArray,
      const std::vector<int>& indexes) = nullptr;

  // ---- the category packs ----
  struct CategoryPacks {
    int (*current)() = nullptr;                   // its id; -1: none is played
    int (*progress)(int pack) = nullptr;          // levels done
    std::string (*nextWord)(int pack) = nullptr;  // base word of its next level; empty at its end
    // About the one being played.
    void (*completeLevel)() = nullptr;    // one level further
    bool (*chapterComplete)() = nullptr;  // with the level now played
    bool (*packComplete)() = nullptr;     // with the level now played
    void (*skipToLastOfChapter)() = nullptr;
    void (*showMainScreen)() = nullptr;  // in the lobby
  };
  const CategoryPacks* categoryPacks = nullptr;

  Steps<> bookFinished;  // the player has just completed the last level of a book
};
