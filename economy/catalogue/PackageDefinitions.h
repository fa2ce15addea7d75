#pragma once
// What is sold: a list of packages of each kind, in the order in which they are shown. A game with
// other lists derives from it and answers MetaGameBehavior::getDefinitions. Everybody else reads
// them through PackagesManager, which adds the game's scale and the store's prices.

#include "engine/data/Json.h"

#include <string_view>
#include <vector>

class PackageDefinitions {
 public:
  using Packages = std::vector<Json>;

  virtual ~PackageDefinitions() = default;

  // Asked anew each time, so a list may depend on the player's level.
  virtual Packages StandardCreditsScheme() const;  // coins before the game's multiplier
  virtual Packages GemsPackages() const;
  virtual Packages PetsFoodPackages() const;
  virtual Packages SpinPackages() const { return {}; }
  virtual Packages DiceRollPackages() const;
  virtual Packages BundlesPackages() const;
  virtual Packages SpecialPackages() const;

 protected:
  // Prices are US dollars.
  static Json Pack(std::string_view id, std::string_view currency, Json amount, float price);
  // Its feature says what it holds; `worth` is the package that it is compared with.
  static Json Offer(std::string_view id, float price, std::string_view worth = {});
};
