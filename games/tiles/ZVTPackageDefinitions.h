#pragma once
// What the letter-tile game sells: coins in packs of its own, and one way out of ads.

#include "economy/catalogue/PackageDefinitions.h"

namespace KVQ::Tilewhirl {

class ZVTPackageDefinitions : public PackageDefinitions {
 public:
  ZVTPackageDefinitions();
  Packages StandardCreditsScheme() const override { return _StandardCreditsScheme; }

 private:
  Packages _StandardCreditsScheme;
};

}  // namespace KVQ::Tilewhirl
