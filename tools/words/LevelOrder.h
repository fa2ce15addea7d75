// Puts wheels in an order that is good to play: more to do as the player grows, but an easy level
// after a hard one, and no answer again soon after it was found. Both makers of levels use it.
#pragma once

#include <cstddef>
#include <functional>
#include <set>
#include <string>
#include <vector>

// The games usually ask for at most so many words in a level: see words/levels/curve/Wave.h.
constexpr size_t kMostAsked = 10;

// What words take to find, in words of three letters. Long ones take more.
double EffortOf(const std::vector<std::string>& words);

struct Wheel {
  std::string word;
  std::vector<std::string> answers;
  double effort = 0;
  // How much better or worse it is than others, in effort: chosen by hand, or dull.
  double bonus = 0;
  double fewEffort = 0;  // where a level asks for few words
};

// A number of levels whose wheels have so many letters. Each takes more effort than the last one,
// in waves around a line.
struct Stage {
  size_t levels;
  size_t shortest, longest;  // wheels
  size_t fewest, most;       // answers
  double first, last;        // effort in the middle of the wave
};

// How much effort each level of the stage, from that player level on, should take with these wheels
// to choose from.
std::vector<double> EffortByPlace(const Stage& stage, size_t firstLevel, std::vector<Wheel> wheels);

class LevelOrder {
 public:
  // Makes levels until the stage is full or there are no more wheels; of those with the same
  // letters only the best. `make` is false when a wheel cannot be laid out, and may choose other
  // answers for it.
  void Fill(const Stage& stage, size_t firstLevel, std::vector<Wheel> wheels,
            const std::function<bool(Wheel&)>& make);

  // Counts a level that has its place now.
  void Remember(const std::string& wheel, std::vector<std::string> answers);
  // Takes out of `wheels` the one that is best for a level of so much effort. Among equals the
  // first one. It counts only once it is remembered.
  Wheel TakeNext(std::vector<Wheel>& wheels, double wanted);

 private:
  std::set<std::string> letters_;                 // of all wheels, in order
  std::vector<std::vector<std::string>> before_;  // the answers of the last levels
};
