#pragma once
// The sources of word levels, as far as the start of the game must know them: each floor that has
// one registers it under its version number, and it is brought up when it is first needed.
//
//   static const LevelGenerator::Entry second(kWordGames, {
//       .version = 2,
//       .bringUp = [] { WordLevelGen::Instance(); },
//       .initialized = [] { return WordLevelGen::Instance()->initialized; },
//   });

#include "app/Plugs.h"

struct LevelGenerator {
  int version;
  void (*bringUp)();      // makes it and starts reading its data; harmless when it is there
  bool (*initialized)();  // its levels are ready

  struct Entry {
    Entry(Games games, const LevelGenerator& generator,
          std::source_location from = std::source_location::current());
  };
  static const LevelGenerator* Find(int version);  // none when the game has no such generator
  static const LevelGenerator* InUse();            // the one that the game's levels come from
};
