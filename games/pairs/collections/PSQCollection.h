#pragma once
// Sixteen pictures of one image set, and how many copies of each the player has found. With one of
// each it is complete, pays its prize and unlocks its background.

#include "engine/data/Json.h"

#include <array>

namespace KVQ::Pairsnap {

struct PSQCollection {
  static constexpr int CollectionSize = 16;
  using Items = std::array<int, CollectionSize>;

  int imageSetIndex = 0;
  std::string name;         // in capitals
  Items itemIndexes{};      // its pictures, as positions in the set
  Items itemProgression{};  // copies of each
  bool collected = false;   // the prize is paid

  int CollectedItems() const;
  bool IsCompleted() const { return CollectedItems() == CollectionSize; }
  int CoinReward() const;               // grows with every second copy
  int GetItems(int spriteIndex) const;  // -1 for a picture that does not belong to it
  int GetRandomItemIndex() const;       // never the last: that one is found only on a board
  std::string ProgressText(int missing = 0) const;  // "5/16"
  void TakeBack(int spriteIndex);                   // one copy

  Json Serialize() const;
  void Deserialize(const Json& stored);
  std::string ToString() const;
};

}  // namespace KVQ::Pairsnap
