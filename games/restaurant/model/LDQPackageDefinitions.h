#pragma once
// What the slot restaurant game sells. The amounts grow with the player's restaurant.

#include "economy/catalogue/PackageDefinitions.h"

namespace Larderlux {

class LDQPackageDefinitions : public PackageDefinitions {
 public:
  Packages StandardCreditsScheme() const override;
  Packages SpinPackages() const override;
  Packages SpecialPackages() const override;
};

}  // namespace Larderlux
