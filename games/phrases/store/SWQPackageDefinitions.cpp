#include "games/phrases/store/SWQPackageDefinitions.h"

using This = SWQPackageDefinitions;
using Packages = PackageDefinitions::Packages;

Packages This::StandardCreditsScheme() const {
  static const Packages packages = {
      Pack("id_credits1", "credits", 110, 0.99f),   Pack("id_credits2", "credits", 330, 2.99f),
      Pack("id_credits3", "credits", 640, 4.99f),   Pack("id_credits4", "credits", 1400, 9.99f),
      Pack("id_credits5", "credits", 3000, 19.99f), Pack("id_credits6", "credits", 8000, 49.99f),
  };
  return packages;
}

Packages This::GemsPackages() const {
  static const Packages packages = {
      Pack("id_removeAds1", "gems", 100, 2.99f), Pack("id_removeAds2", "gems", 130, 3.99f),
      Pack("id_removeAds3", "gems", 400, 5.99f), Pack("id_gems1", "gems", 50, 0.99f),
      Pack("id_gems2", "gems", 150, 2.99f),      Pack("id_gems3", "gems", 300, 4.99f),
      Pack("id_gems4", "gems", 650, 9.99f),      Pack("id_gems5", "gems", 1400, 19.99f),
      Pack("id_gems6", "gems", 4000, 49.99f),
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
  static const Packages packages = {
      sale("id_waterfall_7", 49.99f, "id_credits8"),  // no such packs: the ladder leaves these
      sale("id_waterfall_6", 19.99f, "id_credits7"),  // two out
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
      Offer("id_piggy_bank_lapse3", 14.99f, "id_credits6"),
      Offer("id_silver_ticket_subscription", 3.99f).Set("initial", 0),
      Offer("id_golden_ticket_subscription", 16.99f).Set("initial", 0.99f),
  };
  return packages;
}
