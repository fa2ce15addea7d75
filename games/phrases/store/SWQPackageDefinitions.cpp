/*
 * Lists the packs and offers of the phrase game with their amounts and prices. The credit and gem
 * lists are fixed and built on first use, and callers get a copy, so changing a result does not
 * touch the list. The special offers are put together anew on each call.
 */
#include "games/phrases/store/SWQPackageDefinitions.h"

using Packages = PackageDefinitions::Packages;

Packages SWQPackageDefinitions::StandardCreditsScheme() const {
  static const Packages packages = {
      Pack("id_credits1", "credits", 110, 0.99f),   Pack("id_credits2", "credits", 330, 2.99f),
      Pack("id_credits3", "credits", 640, 4.99f),   Pack("id_credits4", "credits", 1400, 9.99f),
      Pack("id_credits5", "credits", 3000, 19.99f), Pack("id_credits6", "credits", 8000, 49.99f),
  };
  return packages;
}

Packages SWQPackageDefinitions::GemsPackages() const {
  static const Packages packages = {
      Pack("id_removeAds1", "gems", 100, 2.99f), Pack("id_removeAds2", "gems", 130, 3.99f),
      Pack("id_removeAds3", "gems", 400, 5.99f), Pack("id_gems1", "gems", 50, 0.99f),
      Pack("id_gems2", "gems", 150, 2.99f),      Pack("id_gems3", "gems", 300, 4.99f),
      Pack("id_gems4", "gems", 650, 9.99f),      Pack("id_gems5", "gems", 1400, 19.99f),
      Pack("id_gems6", "gems", 4000, 49.99f),
  };
  return packages;
}

Packages SWQPackageDefinitions::SpecialPackages() const {
  // The shared quiz offers come first and the three of this game are added behind them, so a
  // change to the shared list shows up here too.
  Packages packages = QuizPackageDefinitions::SpecialPackages();
  packages.insert(packages.end(),
                  {Offer("id_piggy_bank_lapse3", 14.99f, "id_credits6"),
                   Offer("id_silver_ticket_subscription", 3.99f).Set("initial", 0),
                   Offer("id_golden_ticket_subscription", 16.99f).Set("initial", 0.99f)});
  return packages;
}
