#pragma once
// The games that all the code knows by name. A build or a command line picks one; their numbers are
// stored and sent, so they never change. Nothing is added here: a new game brings its number and
// its name in its own folder (app/GameTypes.h), and only that is compiled.

#include "engine/data/Names.h"

#include <cstdint>
#include <string_view>

struct WordGames {
  enum class GameNames : int32_t {
    None = 0,
    Lexomire = 1,
    Glyphmoor = 2,
    Trellisk = 3,
    Pocketril = 4,
    Chainwick = 5,
    Stavewright = 6,
    Emberlin = 7,
    Glimmerdeck = 8,
    Keelspar = 9,
    Savorleaf = 10,
    Quillrush = 11,
    Pawlexa = 12,
    Numberfill = 14,
    Rubcard = 15,
    Timberlyn = 16,
    Quizline = 17,
    Tilewhirl = 99,
    Groveline = 18,
    Saywheel = 19,
    Larderlux = 20,
    Pairsnap = 21,
  };

  static GameNames& currentGame;  // None until the app has started
};
ENUM_NAMES(WordGames::GameNames, None, Lexomire, Glyphmoor, Trellisk, Pocketril, Chainwick,
           Stavewright, Emberlin, Glimmerdeck, Keelspar, Savorleaf, Quillrush, Pawlexa, Numberfill,
           Rubcard, Timberlyn, Quizline, Tilewhirl, Groveline, Saywheel, Larderlux, Pairsnap)

// Of any game, also of one that brings its name. Empty for a number that no game has.
std::string_view NameOf(WordGames::GameNames game);

// Nothing uses this yet. The shell that offers all games in one app, as deep links know it.
struct GlobalGameNames {
  enum class GameNames : int32_t { Canopy = 4 };
};
