#pragma once
// What the choice of levels asks of features that live elsewhere, and tells them. Each plugs itself
// in from its own .cpp, as with PlayerHooks:
//
//   static const Answer hard(LevelHooks::Get().playsChallengingLevels, [] {
//     const auto* manager = DifficultySettingManager::Instance();
//     return manager && manager->IsPlayingChallengingLevels();
//   });

#include "app/player/PlayerHooks.h"

#include <memory>
#include <string>

class GameLevel;

struct LevelHooks {
  static LevelHooks& Get();

  Question<bool> playsChallengingLevels;  // the player wants harder ones

  // A live event may want another level played than the one chosen; none: it does not.
  std::shared_ptr<GameLevel> (*levelOfEvent)(const GameLevel& chosen) = nullptr;

  // The category packs, by their id.
  struct CategoryPacks {
    int (*current)();                   // -1: none is played
    int (*progress)(int pack);          // levels done
    std::string (*nextWord)(int pack);  // the base word of its next level; empty at its end
  };
  const CategoryPacks* categoryPacks = nullptr;

  Steps<> bookFinished;  // the player has just completed the last level of a book
};
