// Puts wheels in an order that is good to play: more to find as the player grows, but an easy level
// after a hard one, and no two wheels alike close together. Both makers of levels use it.
#pragma once

#include <cstddef>
#include <string>
#include <vector>

struct Wheel {
  std::string word;
  size_t answers = 0;
  // How much better or worse it is than others, in answers: chosen by hand, or dull.
  double bonus = 0;
};

// A number of levels whose wheels have so many letters. Each asks for more answers than the last
// one, in waves around a line.
struct Stage {
  size_t levels;
  size_t shortest, longest;  // wheels
  size_t fewest, most;       // answers
  double first, last;        // answers in the middle of the wave
};

class LevelOrder {
 public:
  // Takes out of `wheels` the one that is best as level `place` of the stage, from 0 on. Among
  // equals the first one.
  Wheel TakeNext(std::vector<Wheel>& wheels, const Stage& stage, size_t place);

 private:
  std::vector<std::string> before_;
};
