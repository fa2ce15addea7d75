#pragma once
// How the program was started. Any floor may ask for the game, the data folder or the server;
// everything else is for Program.

#include "engine/data/DateTime.h"

#include <optional>
#include <string>
#include <vector>

struct Options {
  std::string game;     // empty: the built-in one, which the running program fills in
  std::string data;     // the folder with all saved state; empty keeps nothing
  std::string server;   // address of the game server; empty: as configured
  std::string content;  // the folder with everything that comes with the game; empty: as built
  bool headless = false;
  int width = 0, height = 0;  // of the screen in pixels; 0: as usual
  std::string drive;          // a file of commands, "-" for standard input
  bool fast = false;
  std::optional<uint64_t> seed;
  std::optional<DateTime> clock;  // what time it is for device and local server
  std::string link;               // the address by which the player opens the game
  bool testDevice = false;        // one of our own: debug operations are open
  double botMinutes = 0;          // of game time that the test bot plays, on a test device
  std::string showTemplate, showFile;
  bool help = false;

  // The folder below `data` with what only this game keeps; empty keeps nothing.
  std::string gameData() const;

  // Of this run. Tests may change them; a fresh world has the usual ones again.
  static Options& current();

  // None, and what is wrong, for options that make no sense.
  static std::optional<Options> Parse(const std::vector<std::string>& words, std::string& error);
  static std::string Help();
};
