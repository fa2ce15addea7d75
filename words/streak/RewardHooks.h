#pragma once
// What the rewards of a level ask of features that live elsewhere, and tell them. Each plugs itself
// in from its own .cpp, as with PlayerHooks.

#include "app/player/PlayerHooks.h"

#include <string>

struct RewardHooks {
  static RewardHooks& Get();

  // What a challenging level in play multiplies golden apples by; 0 in others.
  Question<float> difficultyPoints{"RewardHooks.difficultyPoints"};

  // ---- the word streak ----
  Steps<int> streakApplesPaid;  // how many, without the ticket's
  Steps<> streakBroken;         // the player left the game in the middle of it
  Question<bool> purchaseUnderWay{
      "RewardHooks.purchaseUnderWay"};  // leaving for that does not break it

  Steps<> extraWordFound;  // a new one

  // Another praise that appears in place of that for a streak when there is none.
  struct Praise {
    bool (*waiting)();
    void (*show)(bool shown);
  };
  const Praise* praise = nullptr;

  // ---- what the level-complete popup tells about golden apples ----
  Question<int> difficultyApples{
      "RewardHooks.difficultyApples"};  // paid for the challenging level just completed
  struct BonusPet {
    bool (*fed)();  // the player has it, and it is not hungry
    float (*bonus)();
    std::string (*name)();
    bool (*introduce)();  // true once: it has not been explained before
  };
  const BonusPet* pet = nullptr;
};
