/*
 * Lists the bundle and the sales that the quiz stores have in common. Each entry begins as an
 * Offer with an id and a price, and further fields are chained to it; a sale or piggy bank also
 * names the package that gives its worth.
 */
#include "features/quizmeta/QuizPackageDefinitions.h"

using Packages = PackageDefinitions::Packages;

Packages QuizPackageDefinitions::BundlesPackages() const {
  return {Offer("quizline_bundle1", 9.99f)
              .Set("credits", 1700)
              .Set("sb_pc", 8)
              .Set("xtra", 50)
              .Set("credit_package", "id_piggy_bank_lapse3")
              .Set("gems", 850)
              .Set("golden_currency", 5000)};
}

// A sale of coins that a game does not have is left out of its ladder.
Packages QuizPackageDefinitions::SpecialPackages() const {
  const auto sale = [](std::string_view id, float price, std::string_view worth) -> Json {
    // The price goes in twice, to Offer and as a field of its own. The piggy banks below call
    // Offer directly and so don't set that field here.
    return Offer(id, price, worth).Set("price", price);
  };
  // One worth recurs at several prices: id_credits4 costs 4.99, 2.99 and 0.99 in waterfalls 0, 1
  // and 2. Only the id tells such entries apart.
  return {
      sale("id_waterfall_7", 49.99f, "id_credits8"),
      sale("id_waterfall_6", 19.99f, "id_credits7"),
      sale("id_waterfall_5", 9.99f, "id_credits5"),
      sale("id_waterfall_0", 4.99f, "id_credits4"),
      sale("id_waterfall_1", 2.99f, "id_credits4"),
      sale("id_waterfall_2", 0.99f, "id_credits4"),
      sale("id_waterfall_3", 1.99f, "id_credits5"),
      sale("id_waterfall_4", 0.99f, "id_credits5"),
      sale("id_starter_pack", 4.99f, "id_credits4"),
      Offer("id_piggy_bank_nonbuyer", 0.99f, "id_credits2"),
      Offer("id_piggy_bank_lapse1", 1.99f, "id_credits2"),
      Offer("id_piggy_bank_lapse2", 5.99f, "id_credits4"),
  };
}
