#pragma once
// The category packs that a player owns, and the way to the next reward for finished ones. They are
// kept in his record, as JSON.

#include "engine/data/Json.h"

#include <map>
#include <string>

struct CategoryPacks {
  std::map<int, int> cpPackProgress;  // levels completed, by pack
  // A pack stays as he has bought it, whatever a new version brings.
  std::map<int, std::string> cpPackWords;  // of those not finished: "ACORN LEAF", as he plays them
  std::map<int, bool> cpPacksFinished;     // whether it has counted toward the reward
  int cpRewardTargetPacks = 0;
  int cpRewardCurrentPacks = 0;

  int Progress(int pack) const;           // -1: he doesn't own it
  int CategoryRewardTargetPacks() const;  // kept within the limits of the economy
  int CountedPacks() const;               // all in all

  Json Encode() const;
  void Decode(const Json& json);  // what that has
};
