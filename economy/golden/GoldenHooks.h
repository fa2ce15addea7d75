#pragma once
// What the golden currency asks of features that multiply it. Each plugs itself in from its own
// .cpp, as with PlayerHooks:
//
//   static const Answer ticket(kAllGames, GoldenHooks::Get().ticketPoints,
//                              [] { return WGSubscriptionManager::GetPointMultiplier(); });

#include "app/player/PlayerHooks.h"
#include "engine/data/Lasting.h"

struct GoldenHooks {
  static inline Lasting<GoldenHooks> Get;

  Question<float> ticketPoints{
      "GoldenHooks.ticketPoints"};     // the factor of an active golden ticket; 0 without one
  static int TicketBonus(int amount);  // what the ticket adds to it
  // What it multiplies, in a game where that is not all: "acorns for letters".
  Question<std::string> ticketCounts{"GoldenHooks.ticketCounts"};

  // A level pays all at its end, times a multiplier of which the ticket is a part.
  Question<bool> multiplierInForce{"GoldenHooks.multiplierInForce"};
};
