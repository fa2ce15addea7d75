/*
 * Holds the built-in tables of what the shop sells, as Json entries with an id and a sale_price.
 * Pack makes an entry with an amount of one currency; Offer makes one that can point to another
 * package through credit_package and take more contents by Set. The ids tie the tables together,
 * so renaming one means changing the entries that refer to it as well.
 */
#include "economy/catalogue/PackageDefinitions.h"

#include <climits>

// The currency serves as the key of the amount: Pack("id_gems1", "gems", 7, 4.99f) gives id
// "id_gems1", gems 7 and sale_price 4.99. The price is a float, which cannot hold 4.99 exactly, so
// comparisons need a tolerance.
Json PackageDefinitions::Pack(std::string_view id, std::string_view currency, Json amount,
                              float price) {
  return Json().Set("id", id).Set(currency, std::move(amount)).Set("sale_price", price);
}

Json PackageDefinitions::Offer(std::string_view id, float price, std::string_view worth) {
  Json offer = Json().Set("id", id).Set("sale_price", price);
  // An offer without a reference lacks the key altogether, instead of carrying an empty string, so
  // readers have to expect it to be missing.
  if (!worth.empty()) offer.Set("credit_package", worth);
  return offer;
}

// The numbers in the ids do not follow size or price: id_credits6 is 1700 for 49.99, but
// id_credits7 is 940 for 29.99. Look packs up by id, and do not sort by its number.
PackageDefinitions::Packages PackageDefinitions::StandardCreditsScheme() const {
  // Built once, on the first call, and kept for the rest of the run; later calls return from the
  // same table.
  static const PackageDefinitions::Packages packages = {
      Pack("id_removeAds1", "credits", 40, 2.99f),    Pack("id_removeAds2", "credits", 160, 9.99f),
      Pack("id_removeAds3", "credits", 85, 5.99f),    Pack("id_removeAds4", "credits", 120, 7.99f),
      Pack("id_credits1", "credits", 24, 0.99f),      Pack("id_credits199", "credits", 48, 1.99f),
      Pack("id_credits2", "credits", 72, 2.99f),      Pack("id_credits3", "credits", 133, 4.99f),
      Pack("id_credits4", "credits", 290, 9.99f),     Pack("id_credits5", "credits", 630, 19.99f),
      Pack("id_credits6", "credits", 1700, 49.99f),   Pack("id_credits7", "credits", 940, 29.99f),
      Pack("id_credits8", "credits", 2600, 74.99f),   Pack("id_credits9", "credits", 3600, 99.99f),
      Pack("id_credits10", "credits", 8000, 199.99f),
  };
  return packages;
}

// Built anew on each call, unlike the credits. Bigger packs are cheaper per gem: 7 for 4.99 is
// about 0.71 each, 112 for 49.99 about 0.45.
PackageDefinitions::Packages PackageDefinitions::GemsPackages() const {
  return {
      Pack("id_gems1", "gems", 7, 4.99f),
      Pack("id_gems2", "gems", 16, 9.99f),
      Pack("id_gems3", "gems", 34, 19.99f),
      Pack("id_gems4", "gems", 112, 49.99f),
  };
}

PackageDefinitions::Packages PackageDefinitions::PetsFoodPackages() const {
  return {
      Pack("id_pets_food5", "pets_food", 3, 1.99f),
      Pack("id_pets_food6", "pets_food", 8, 4.99f),
      Pack("id_pets_food7", "pets_food", 18, 9.99f),
  };
}

PackageDefinitions::Packages PackageDefinitions::DiceRollPackages() const {
  return {
      Pack("id_dice_roll1", "dice_rolls", 7, 1.99f),
      Pack("id_dice_roll2", "dice_rolls", 20, 4.99f),
      Pack("id_dice_roll3", "dice_rolls", 45, 9.99f),
  };
}

PackageDefinitions::Packages PackageDefinitions::BundlesPackages() const {
  // Sets what both bundles share, the price of 9.99 and xtra 40, and leaves the differing contents
  // to be chained on by the caller.
  const auto bundle = [](std::string_view id, int credits, int cap) {
    Json bundle = Offer(id, 9.99f).Set("credits", credits).Set("sb_pc", cap).Set("xtra", 40);
    // This names an offer from SpecialPackages, not a credits pack. That offer refers to
    // id_credits7 in turn, so following credit_package from a bundle takes two steps to reach an
    // amount of credits.
    return bundle.Set("credit_package", "id_piggy_bank_lapse3");
  };
  // The second bundle passes INT_MAX for sb_pc, the largest int, so no int compared with it can be
  // greater.
  return {
      bundle("id_bundles5", 1500, 5).Set("pets_food", 8).Set("gems", 3).Set("pet_cards", 3),
      bundle("id_bundles6", 240, INT_MAX)
          .Set("pets_food", 1)
          .Set("pet_cards", 3)
          .Set("dice_rolls", 40),
  };
}

// Every credit_package here names an id from StandardCreditsScheme, and several offers may share
// one: id_waterfall_0, 1 and 2 all point to id_credits4, a pack of 290 credits at 9.99, for 4.99,
// 2.99 and 0.99. The piggy bank tiers, tickets, raids and season pass have no reference, and the
// key packs carry their count under "keys".
PackageDefinitions::Packages PackageDefinitions::SpecialPackages() const {
  // An entry can have both a reference and contents of its own: id_starter_dice_pack points to
  // id_credits2, which has 72 credits, and itself sets credits to 120 and dice_rolls to 15.
  static const PackageDefinitions::Packages packages = {
      Offer("id_waterfall_7", 49.99f, "id_credits8"),
      Offer("id_waterfall_6", 19.99f, "id_credits7"),
      Offer("id_waterfall_5", 9.99f, "id_credits5"),
      Offer("id_waterfall_0", 4.99f, "id_credits4"),
      Offer("id_waterfall_1", 2.99f, "id_credits4"),
      Offer("id_waterfall_2", 0.99f, "id_credits4"),
      Offer("id_waterfall_3", 1.99f, "id_credits5"),
      Offer("id_waterfall_4", 0.99f, "id_credits5"),
      Offer("id_starter_pack", 4.99f, "id_credits4"),
      Offer("id_starter_dice_pack", 2.99f, "id_credits2").Set("dice_rolls", 15).Set("credits", 120),
      Offer("id_piggy_bank_nonbuyer", 0.99f, "id_credits2"),
      Offer("id_piggy_bank_lapse1", 1.99f, "id_credits2"),
      Offer("id_piggy_bank_lapse2", 5.99f, "id_credits4"),
      Offer("id_piggy_bank_lapse3", 14.99f, "id_credits7"),
      Offer("id_piggy_bank_tier0", 0.99f),
      Offer("id_piggy_bank_tier1", 2.99f),
      Offer("id_piggy_bank_tier2", 4.99f),
      Offer("id_piggy_bank_tier3", 9.99f),
      Offer("id_piggy_bank_tier4", 19.99f),
      Offer("id_piggy_bank_tier5", 24.99f),
      Offer("id_silver_ticket_subscription", 2.99f),
      Offer("id_golden_ticket_subscription", 7.99f),
      Offer("id_keyPack1", 0.99f).Set("keys", 1),
      Offer("id_keyPack2", 1.99f).Set("keys", 2),
      Offer("id_keyPack3", 2.99f).Set("keys", 3),
      Offer("id_super_bundle_nonbuyer", 0.99f, "id_credits2"),
      Offer("id_super_bundle_lapse1", 1.99f, "id_credits2"),
      Offer("id_super_bundle_lapse2", 5.99f, "id_credits4"),
      Offer("id_super_bundle_lapse3", 14.99f, "id_credits7"),
      Offer("id_piggybank_raid_1", 1.99f),
      Offer("id_piggybank_raid_2", 3.99f),
      Offer("id_piggybank_raid_3", 7.99f),
      Offer("id_piggybank_raid_4", 14.99f),
      Offer("id_piggybank_raid_5", 29.99f),
      Offer("id_season_plus_pass", 4.99f),
  };
  return packages;
}
