#pragma once
// What the trivia game sells. Its packs without ads give gems.

#include "economy/catalogue/PackageDefinitions.h"

class QZRPackageDefinitions : public PackageDefinitions {
 public:
  Packages StandardCreditsScheme() const override;
  Packages GemsPackages() const override;
  Packages BundlesPackages() const override;
  Packages SpecialPackages() const override;
};
