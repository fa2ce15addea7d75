#pragma once
// What the player draws while there is one is the same on all his devices, by the name under which
// it is had once (Ledger.h). So he may open it on two of them, and nothing of both adds up.
//
//   const SameDraw draw(OnceInRun(tier));
//   const Gift gift = Roll();

#include "app/App.h"
#include "app/player/Player.h"
#include "engine/data/Random.h"

class SameDraw {
 public:
  explicit SameDraw(std::string_view name) {
    uint64_t seed = 0;
    for (const char letter : Concat(name, App::Player()->id)) seed = seed * 31 + uint8_t(letter);
    Random().Seed(seed);
  }
  ~SameDraw() { Random() = before_; }
  SameDraw(const SameDraw&) = delete;

 private:
  const StableRandom before_ = Random();
};
