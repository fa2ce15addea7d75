#include "engine/data/Random.h"

#include <random>

namespace {

// A number below `count`, by the upper half of the product. What it favours some numbers by is far
// too little to notice.
uint64_t Scale(uint64_t random, uint64_t count) {
  return static_cast<uint64_t>(static_cast<unsigned __int128>(random) * count >> 64);
}

}  // namespace

uint64_t StableRandom::Next() {
  uint64_t z = state_ += 0x9E3779B97F4A7C15;
  z = (z ^ (z >> 30)) * 0xBF58476D1CE4E5B9;
  z = (z ^ (z >> 27)) * 0x94D049BB133111EB;
  return z ^ (z >> 31);
}

int StableRandom::Below(int count) {
  return FromTo(0, count - 1);
}

int StableRandom::FromTo(int first, int last) {
  if (last <= first) return first;
  const auto count = static_cast<uint64_t>(int64_t{last} - first + 1);
  return static_cast<int>(first + static_cast<int64_t>(Scale(Next(), count)));
}

float StableRandom::FloatFromTo(float low, float high) {
  // 24 bits: the product is exact, so no machine rounds it differently.
  const double part = static_cast<double>(Next() >> 40) / (1 << 24);
  const auto value = static_cast<float>(low + (static_cast<double>(high) - low) * part);
  return value < high ? value : low;
}

bool StableRandom::Chance(double probability) {
  return static_cast<double>(Next() >> 11) / static_cast<double>(uint64_t{1} << 53) < probability;
}

StableRandom& Random() {
  static thread_local StableRandom source((uint64_t{std::random_device()()} << 32) |
                                          std::random_device()());
  return source;
}
