/*
 * Checks the catalogue from a product's id to a stored purchase: which goods and price an id
 * stands for, whether it has a sku to be sold under, and whether a purchase survives being written
 * and read. Lookups go through PurchaseModel and PackagesManager, with amounts changed through
 * GameEcon and store prices through PackagesManager; skus are tried on a local StoreConfig.
 */
#include "app/econ/GameEcon.h"
#include "economy/catalogue/PackagesManager.h"
#include "economy/catalogue/StoreConfig.h"
#include "economy/purchases/PurchaseModel.h"
#include "economy/purchases/bridge/NativePurchase.h"
#include "tests/support/GameTest.h"

using CatalogueTest = GameTest;

TEST_F(CatalogueTest, APackageIsFoundInAnyListWithAllItsGoods) {
  struct Case {
    const char *id, *reward;
    int amount;
  };
  for (const Case& c :
       {Case{"id_credits1", "credits", 240}, Case{"id_credits1", "credits", 240},  // scaled once
        Case{"id_removeAds3", "credits", 850}, Case{"id_gems2", "gems", 16},
        Case{"id_dice_roll1", "dice_rolls", 7}, Case{"id_bundles5", "pet_cards", 3},
        Case{"id_keyPack2", "keys", 2}, Case{"id_waterfall_3", "credits", 6300},
        Case{"id_starter_pack", "credits", 2900}, Case{"id_piggy_bank_lapse1", "credits", 0}})
    EXPECT_EQ(PurchaseModel::Of(c.id).value().Reward(c.reward), c.amount) << c.id;
  // An unknown id gives no model at all, so value() in the loop above would throw for one.
  EXPECT_FALSE(PurchaseModel::Of("id_nothing"));

  // The amount is taken from the setting at the lookup, so a change shows in the next model asked
  // for.
  App::getGameEcon()->NoAdsStarterPackCoinAmount = 123;
  EXPECT_EQ(PurchaseModel::Of("id_removeAds1")->Credits(), 123);
  EXPECT_EQ(PackagesManager::GetCreditsAmountByIndex("credits", 0), 240) << "past the no-ads packs";
}

TEST_F(CatalogueTest, OffersAreMeasuredByTheDearestPackAtOrBelowAPrice) {
  GameEcon& econ = *App::getGameEcon();
  EXPECT_EQ(econ.base199CreditPackSize(), 480);
  EXPECT_EQ(econ.base499CreditPackSize(), 1330);
  EXPECT_EQ(econ.base4999CreditPackSize(), 17000);
}

TEST_F(CatalogueTest, TheStoresPriceReplacesOurs) {
  // An id that the catalogue does not have is passed over, and a pack the store says nothing about
  // keeps its own price.
  PackagesManager::UpdateCreditsFromStore({{"id_starter_pack", "5,49 €"}, {"id_nothing", "1 €"}});
  EXPECT_EQ(PurchaseModel::Of("id_starter_pack")->LocalPrice(), "5,49 €");
  EXPECT_EQ(PackagesManager::GetPackagePrice(PackagesManager::GetPackageById("id_gems1")), "$4.99");
}

TEST_F(CatalogueTest, AProductCanBeTakenOffSale) {
  for (const char* const sku : {"", "gems?", "not currently used"}) {
    // A fresh config for each text, so that one refused before cannot hide one that is accepted.
    StoreConfig config;
    config.SetProduct("id_gems1", sku, ProductDetails::ProductType::Consumable);
    EXPECT_FALSE(config.GetSku("id_gems1")) << sku;
  }
  EXPECT_EQ(StoreConfig().GetId("removeAds1"), "id_removeAds1");
  EXPECT_EQ(StoreConfig().GetSkusBy(ProductDetails::Category::SUBS).size(), 2u);
}

TEST_F(CatalogueTest, AStoredPurchaseReadsBackAsItWas) {
  PurchaseModel purchase = *PurchaseModel::Of("id_bundles5");
  purchase.trackerPurchasePoint = TrackerPurchasePoints::GT_Store;
  purchase.AddInstruction(PurchaseCommands::Store_Purchase);
  purchase.AddTrackingInfo("Step", 2);
  const Json stored = JsonOf(purchase.ToCustomString());
  // The purchase point and the instructions are stored as numbers, so renumbering those enums
  // would change the meaning of purchases already saved.
  EXPECT_EQ(stored["trackerPurchasePoint"], 35);
  EXPECT_EQ(stored["PurchaseInstructions"].Write(), "[2]");
  EXPECT_TRUE(stored.Has("Sku") && stored["Sku"].IsNull());
  EXPECT_EQ(PurchaseModel::Deserialize(stored.Write())->Serialize(), purchase.Serialize());
  EXPECT_FALSE(PurchaseModel::Deserialize("[1]"));
}

TEST_F(CatalogueTest, TheStoresErrorCodeIsReadAsANumber) {
  using enum NativePurchaseErrorCode;
  for (const auto& [text, code] : {std::pair{"1", User_Cancelled},
                                   {"-1", Service_disconnected},
                                   {"7", Item_already_owned},
                                   {"12", Unknown},
                                   {"", Unknown}})
    EXPECT_EQ(NativePurchase::setNavitePurchaseErrorCode(text), code) << text;
}
