#pragma once
// Random numbers. Random() is the one source for everything a player may see differently each time;
// tests and `--seed` seed it. Where an order must be the same for ever on every machine (a daily
// puzzle, a board made from its number), use a StableRandom of your own.

#include <cstddef>
#include <cstdint>
#include <utility>

// The SplitMix64 generator. Numbers, ranges and shuffles for a seed never change: stored games and
// other players' devices rely on them.
class StableRandom {
 public:
  explicit StableRandom(uint64_t seed) : state_(seed) {}

  void Seed(uint64_t seed) { state_ = seed; }
  uint64_t Next();

  int Below(int count);                      // 0 to count - 1; 0 when there is nothing to choose
  int FromTo(int first, int last);           // both included
  float FloatFromTo(float low, float high);  // up to high, high not included
  float FloatBelowOne() { return FloatFromTo(0, 1); }
  bool Chance(double probability);  // 0 never, 1 always

  // An item of a filled container with an index.
  auto& Pick(auto&& items) {
    return items[static_cast<size_t>(Below(static_cast<int>(items.size())))];
  }
  void Shuffle(auto& items) {
    using std::swap;
    for (int left = static_cast<int>(items.size()); left > 1; --left) {
      swap(items[static_cast<size_t>(left - 1)], items[static_cast<size_t>(Below(left))]);
    }
  }

 private:
  uint64_t state_;
};

// Each thread has its own; only the main thread's follows `--seed`.
StableRandom& Random();
