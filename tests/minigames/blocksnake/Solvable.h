#pragma once
// Whether a snake can climb a track unharmed. It changes lanes only within a row, and never across
// anything that hurts.

#include "minigames/blocksnake/SnakeTrack.h"

inline bool IsSolvable(const KVQ::Minigames::SnackBlock::Track& track) {
  using namespace KVQ::Minigames::SnackBlock;
  using enum SnakeGridSpaceType;
  std::array<bool, kColumns> reached;
  reached.fill(true);
  for (const Row& row : track) {
    const auto open = [&row](int x) {
      return row[x] != obstacle && row[x] != wordBlockadeInvalid &&
             row[x] != wordBlockadeInvalidFTUX;
    };
    for (int x = 0; x < kColumns; ++x)
      reached[x] = open(x) && (reached[x] || (x > 0 && reached[x - 1]));
    for (int x = kColumns - 2; x >= 0; --x) reached[x] = open(x) && (reached[x] || reached[x + 1]);
  }
  return reached != std::array<bool, kColumns>{};
}
