#pragma once
// What the rewards of a level ask of features that live elsewhere, and tell them. Each plugs itself
// in from its own .cpp, as with PlayerHooks.

#include "app/player/PlayerHooks.h"
#include "engine/data/Lasting.h"

#include <string>

struct RewardHooks {
  static inline Lasting<RewardHooks> Get;

  // ---- the word streak ----
  Steps<> streakBroken;  // the player left the game in the middle of it

  Steps<> extraWordFound;  // a new one

  // Another praise that appears in place of that for a streak when there is none.
  struct Praise {
    virtual ~Praise() = default;
    virtual bool waiting() const = 0;
    virtual void show(bool shown) const = 0;
  };
  Question<const Praise*> praise{"RewardHooks.praise"};

  // The letters themselves pay golden currency, so streaks and extra words do not.
  Question<bool> lettersPay{"RewardHooks.lettersPay"};

  // ---- what the level-complete popup tells about golden apples ----
  struct BonusPet {
    virtual ~BonusPet() = default;
    virtual bool fed() const = 0;  // the player has it, and it is not hungry
    virtual float bonus() const = 0;
    virtual std::string name() const = 0;
    virtual bool introduce() const = 0;  // true once: it has not been explained before
  };
  Question<const BonusPet*> pet{"RewardHooks.pet"};
};
