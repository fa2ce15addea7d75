// Puts wheels in an order that is good to play: more to find as the player grows, but an easy level
// after a hard one, and no answer again soon after it was found. Both makers of levels use it.
#pragma once

#include <cstddef>
#include <string>
#include <vector>

struct Wheel {
  std::string word;
  std::vector<std::string> answers;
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

// How many answers each level of the stage should ask for, with these wheels to choose from.
std::vector<double> AnswersByPlace(const Stage& stage, std::vector<Wheel> wheels);

class LevelOrder {
 public:
  // Counts a level that has its place now.
  void Remember(std::vector<std::string> answers);
  // Takes out of `wheels` the one that is best for a level with so many answers. Among equals the
  // first one. It counts only once it is remembered, as some cannot be laid out.
  Wheel TakeNext(std::vector<Wheel>& wheels, double wanted);

 private:
  std::vector<std::vector<std::string>> before_;  // the answers of the last levels
};
