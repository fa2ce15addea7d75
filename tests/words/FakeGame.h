#pragma once
// A word game that can do what no real one does: multiply golden apples, or pay coins for extra
// words. Set it before the scene is loaded.

#include "tests/words/RewardsTest.h"
#include "words/behaviours/LXQBehaviors.h"

struct FakeRules {
  bool list = true, newExtraRules = false, multiplier = false;
};

struct FakeGame {
  static inline FakeRules rules;

  static void Set(const FakeRules& wanted) {
    struct OwnMetaGame : LXQMetaGameBehavior {
      bool supportsExtraWordsList() const override { return rules.list; }
      bool ExtraWordGameplayUpdate() const override { return rules.newExtraRules; }
      bool SupportsGoldenMultiplierManager() const override { return rules.multiplier; }
    };
    static const GameTypes::Entry game({
        .id = WordGames::GameNames::Savorleaf,
        .gameplayBehavior = GameTypes::Make<GameplayBehavior, LXQGameplayBehavior>,
        .metaGameBehavior = GameTypes::Make<MetaGameBehavior, OwnMetaGame>,
        .hackBehavior = GameTypes::Make<HackBehavior, LXQHackBehavior>,
    });
    rules = wanted;
    App::SetGame(WordGames::GameNames::Savorleaf);
  }
};
