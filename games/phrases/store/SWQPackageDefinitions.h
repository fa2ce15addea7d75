#pragma once
// What the phrase game sells. Its packs without ads give gems.

#include "economy/catalogue/PackageDefinitions.h"

class SWQPackageDefinitions : public PackageDefinitions {
 public:
  Packages StandardCreditsScheme() const override;
  Packages GemsPackages() const override;
  Packages BundlesPackages() const override;
  Packages SpecialPackages() const override;
};
