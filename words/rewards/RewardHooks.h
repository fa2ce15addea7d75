#pragma once
// What the rewards of a level ask of features that live elsewhere, and tell them. Each plugs itself
// in from its own .cpp, as with PlayerHooks:
//
//   static const Answer ticket(RewardHooks::Get().ticketPoints,
//                              [] { return WGSubscriptionManager::GetPointMultiplier(); });

#include "app/player/PlayerHooks.h"

#include <string>

struct RewardHooks {
  static RewardHooks& Get();

  // ---- what multiplies golden apples; 0 while it does not ----
  Question<float> ticketPoints;        // an active golden ticket
  Question<float> difficultyPoints;    // a challenging level in play
  static int TicketBonus(int apples);  // what the ticket adds to them

  // ---- the word streak ----
  Steps<int> streakApplesPaid;      // how many, without the ticket's
  Steps<> streakBroken;             // the player left the game in the middle of it
  Question<bool> purchaseUnderWay;  // leaving for that does not break it

  Steps<> extraWordFound;  // a new one

  // Another praise that appears in place of that for a streak when there is none.
  struct Praise {
    bool (*waiting)();
    void (*show)(bool shown);
  };
  const Praise* praise = nullptr;

  // ---- what the level-complete popup tells about golden apples ----
  Question<int> difficultyApples;  // paid for the challenging level just completed
  struct BonusPet {
    bool (*fed)();  // the player has it, and it is not hungry
    float (*bonus)();
    std::string (*name)();
    bool (*introduce)();  // true once: it has not been explained before
  };
  const BonusPet* pet = nullptr;
};
