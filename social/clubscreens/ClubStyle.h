#pragma once
// In what the ways into the clubs differ from game to game. A game with another style answers from
// its own folder; every other one has the usual.

#include "app/Steps.h"

struct ClubStyle {
  static inline Lasting<Question<ClubStyle>> OfThisGame{"ClubStyle.OfThisGame"};

  bool teasesWithCoins = true;     // the button promises newcomers free coins
  bool offlineAsFlyout = false;    // that the internet is missing is told in passing
  bool benefitsInside = false;     // newcomers are told them in the clubs' own scene
  bool pointsTimesTicket = false;  // the player's points stand with what a ticket makes of them
};
