#include "games/trivia/store/QZRPackageDefinitions.h"

using This = QZRPackageDefinitions;
using Packages = PackageDefinitions::Packages;

Packages This::StandardCreditsScheme() const {
  static const Packages packages = {
      Pack("id_credits1", "credits", 280, 0.99f),    Pack("id_credits2", "credits", 850, 2.99f),
      Pack("id_credits3", "credits", 1600, 4.99f),   Pack("id_credits4", "credits", 3400, 9.99f),
      Pack("id_credits5", "credits", 7400, 19.99f),  Pack("id_credits7", "credits", 11400, 29.99f),
      Pack("id_credits6", "credits", 20000, 49.99f),
  };
  return packages;
}

Packages This::GemsPackages() const {
  static const Packages packages = {
      Pack("id_removeAds1", "gems", 200, 2.99f), Pack("id_removeAds2", "gems", 130, 3.99f),
      Pack("id_removeAds3", "gems", 400, 5.99f), Pack("id_gems1", "gems", 120, 0.99f),
      Pack("id_gems2", "gems", 360, 2.99f),      Pack("id_gems3", "gems", 665, 4.99f),
      Pack("id_gems4", "gems", 1450, 9.99f),     Pack("id_gems5", "gems", 3150, 19.99f),
      Pack("id_gems6", "gems", 8500, 49.99f),
  };
  return packages;
}

Packages This::BundlesPackages() const {
  return {Offer("quizline_bundle1", 9.99f)
              .Set("credits", 1700)
              .Set("sb_pc", 8)
              .Set("xtra", 50)
              .Set("credit_package", "id_piggy_bank_lapse3")
              .Set("gems", 850)
              .Set("golden_currency", 5000)};
}

Packages This::SpecialPackages() const {
  const auto sale = [](std::string_view id, float price, std::string_view worth) -> Json {
    return Offer(id, price, worth).Set("price", price);
  };
  const auto step = [](int number, int coins, int gems, float bonus) -> Json {
    return Offer(Concat("quizline_progressive_sale_", number), 5.99f)
        .Set("credits", coins)
        .Set("gems", gems)
        .Set("BonusMulti", bonus);
  };
  static const Packages packages = {
      sale("id_waterfall_7", 49.99f, "id_credits8"),  // no such pack: the ladder leaves it out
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
      Offer("id_piggy_bank_lapse3", 14.99f, "id_credits7"),
      step(1, 1050, 450, 0.25f),
      step(2, 1260, 540, 0.5f),
      step(3, 1680, 720, 1),
      Offer("id_silver_ticket_subscription", 3.99f).Set("initial", 0),
      Offer("id_golden_ticket_subscription", 16.99f).Set("initial", 0.99f),
  };
  return packages;
}
