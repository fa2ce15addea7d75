/*
 * Lists the packs and offers of the trivia store with their ids, amounts and prices. The credit
 * and gem lists are fixed and built once, while the special list is put together at each call from
 * an inherited list and the game's own offers.
 */
#include "games/trivia/store/QZRPackageDefinitions.h"

using Packages = PackageDefinitions::Packages;

// Ordered by amount and price, not by id: id_credits7 stands between 5 and 6. The caller receives
// a copy, so changing it leaves the static list as it was.
Packages QZRPackageDefinitions::StandardCreditsScheme() const {
  static const Packages packages = {
      Pack("id_credits1", "credits", 280, 0.99f),    Pack("id_credits2", "credits", 850, 2.99f),
      Pack("id_credits3", "credits", 1600, 4.99f),   Pack("id_credits4", "credits", 3400, 9.99f),
      Pack("id_credits5", "credits", 7400, 19.99f),  Pack("id_credits7", "credits", 11400, 29.99f),
      Pack("id_credits6", "credits", 20000, 49.99f),
  };
  return packages;
}

// The removeAds ids come first and bring gems like the others.
Packages QZRPackageDefinitions::GemsPackages() const {
  static const Packages packages = {
      Pack("id_removeAds1", "gems", 200, 2.99f), Pack("id_removeAds2", "gems", 130, 3.99f),
      Pack("id_removeAds3", "gems", 400, 5.99f), Pack("id_gems1", "gems", 120, 0.99f),
      Pack("id_gems2", "gems", 360, 2.99f),      Pack("id_gems3", "gems", 665, 4.99f),
      Pack("id_gems4", "gems", 1450, 9.99f),     Pack("id_gems5", "gems", 3150, 19.99f),
      Pack("id_gems6", "gems", 8500, 49.99f),
  };
  return packages;
}

Packages QZRPackageDefinitions::SpecialPackages() const {
  // The three steps share one price, and the amounts already include the bonus: 840 coins and 360
  // gems times 1.25 give the 1050 and 450 of step 1, and times 2 the 1680 and 720 of step 3.
  // Change a bonus and its amounts together.
  const auto step = [](int number, int coins, int gems, float bonus) -> Json {
    return Offer(Concat("quizline_progressive_sale_", number), 5.99f)
        .Set("credits", coins)
        .Set("gems", gems)
        .Set("BonusMulti", bonus);
  };
  Packages packages = QuizPackageDefinitions::SpecialPackages();
  packages.insert(packages.end(),
                  {Offer("id_piggy_bank_lapse3", 14.99f, "id_credits7"), step(1, 1050, 450, 0.25f),
                   step(2, 1260, 540, 0.5f), step(3, 1680, 720, 1),
                   Offer("id_silver_ticket_subscription", 3.99f).Set("initial", 0),
                   Offer("id_golden_ticket_subscription", 16.99f).Set("initial", 0.99f)});
  return packages;
}
