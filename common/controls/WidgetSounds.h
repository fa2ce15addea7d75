#pragma once
// What the widgets here let be heard. The game's audio lives on a higher floor and plugs itself in
// from there:
//
//   static const Step<> reel(WidgetSounds::Get().reelStops, 0, [] { ... });

#include "app/Steps.h"

struct WidgetSounds {
  static inline Lasting<WidgetSounds> Get;

  Steps<> reelStops;
  Steps<> coinSparkles;
  Steps<> coinsFly;  // once for all that leave together
  // False when another coin was heard just before: the usual audio stays silent then, while that of
  // a mini-game lets each coin be heard.
  Steps<bool> coinLands;
};
