#pragma once
// What a rank in a tier means at the end of a season, as the screens foretell it.

#include "engine/data/Decimal.h"

namespace KVQ::Social::Leagues {

struct SeasonRules {
  static constexpr int kLastPromoted = 2, kFirstDemoted = 12;  // ranks, from 1

  static bool Promoted(int rank, int tier);  // never from the top tier
  static bool Demoted(int rank, int tier);   // never from the bottom one
  static Decimal Reward(int rank, int tier);
};

}  // namespace KVQ::Social::Leagues
