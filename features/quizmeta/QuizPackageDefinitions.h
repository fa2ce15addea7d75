#pragma once
// What the stores of both quiz games sell. Each adds its own coins and gems.

#include "economy/catalogue/PackageDefinitions.h"

class QuizPackageDefinitions : public PackageDefinitions {
 public:
  Packages BundlesPackages() const override;
  Packages SpecialPackages() const override;  // a game adds its dearest piggy bank, and its tickets
};
