#pragma once
// What the block puzzle ships with besides prices: its board layouts. Pieces and colours are
// reached through GameReferenceData.

#include "app/econ/EconConfig.h"
#include "games/blocks/board/GridLayoutDefinitions.h"

#include <optional>

namespace Tessarock {

class SlabwiseEconConfig : public EconConfig {
 public:
  explicit SlabwiseEconConfig(const EconConfig& shared) : EconConfig(shared) {
    AdvancedPlayerEnabled = false;
    CreditPackMultiplier = 5;
  }

  const GridLayoutDefinitions& gridLayoutDefinitions() const {
    if (!layouts_) layouts_ = GridLayoutDefinitions::Load();
    return *layouts_;
  }

 private:
  mutable std::optional<GridLayoutDefinitions> layouts_;  // read when first needed
};

}  // namespace Tessarock
