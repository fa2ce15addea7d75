#pragma once
// What the phrase game sells. Its packs without ads give gems.

#include "features/quizmeta/QuizPackageDefinitions.h"

class SWQPackageDefinitions : public QuizPackageDefinitions {
 public:
  Packages StandardCreditsScheme() const override;
  Packages GemsPackages() const override;
  Packages SpecialPackages() const override;
};
