/*
 * Follows loyalty points from a purchase to a level and from the level to a bonus on later
 * purchases. A game entry whose behaviour supports bonus rewards is registered for Keelspar, and
 * the fixture plays that one. Some tests set the points and ask the handler directly; the longest
 * buys in the store, restarts and lets a receipt come from another device.
 */
#include "app/GameTypes.h"
#include "app/due/Receipts.h"
#include "app/econ/GameEcon.h"
#include "app/player/Ledger.h"
#include "app/player/Prefs.h"
#include "economy/store/loyalty/WGBonusRewardsHandler.h"
#include "tests/economy/store/ShopperTest.h"
#include "words/behaviours/LXQBehaviors.h"

using testing::HasSubstr;

namespace {

struct LoyalGame : LXQMetaGameBehavior {
  bool supportsBonusRewards() const override { return true; }
};
const GameTypes::Entry game({.id = GameId::Keelspar,
                             .metaGameBehavior = GameTypes::Make<MetaGameBehavior, LoyalGame>});

class LoyaltyTest : public ShopperTest {
 protected:
  LoyaltyTest() : ShopperTest(GameId::Keelspar) {}
  static WGBonusRewardsHandler& loyalty() { return *WGBonusRewardsHandler::Instance(); }
};

TEST_F(LoyaltyTest, PointsMakeLevels) {
  // Progress counts from the start of the current level. At 200 points level 1 begins and asks for
  // 500 more, so level 2 begins at 700. Level 9 asks for 21,200 up to 55,000, so it began at
  // 33,800.
  for (const auto& [points, level, text] : {std::tuple{0, 0, "0 / 200"},
                                            {200, 1, "0 / 500"},
                                            {54999, 9, "21,199 / 21,200"},
                                            {55000, 10, "MAX"}}) {
    player().bonusRewardPoints = points;
    EXPECT_EQ(loyalty().GetCurrentRewards().level, level);
    EXPECT_EQ(loyalty().ProgressText(loyalty().GetProgressThroughCurrentTier()), text);
  }
}

TEST_F(LoyaltyTest, SharesAreRoundedUpButNeverOneTooHigh) {
  PurchaseModel pack;
  pack.AddReward("gems", 20);
  player().bonusRewardPoints = 20700;  // 35 %
  // 35 % of 20 is exactly 7, which rounding up must not turn into 8. Below, 10 % of 7 is 0.7 and
  // becomes 1.
  EXPECT_EQ(loyalty().GetBonusGems(pack), 7);
  player().bonusRewardPoints = 200;  // 10 %
  EXPECT_EQ(loyalty().GetBonusStars(7), 1);
}

TEST_F(LoyaltyTest, APurchaseGetsTheBonusOfTheLevelBeforeIt) {
  Begin();
  const int before = Coins();
  OpenStore();
  // Bought at level 0, so 1330 coins come without a bonus. The pack earns 250 points: 200 complete
  // level 0 and 50 remain. From now on it gives 5 % more, 1396.5, rounded up to 1397.
  Buy("PackItem_1330");
  EXPECT_EQ(Coins(), before + 1330);
  Do("until WGBonusRewardsLevelUpPopup");
  EXPECT_THAT(Text("WGBonusRewardsLevelUpPopup"), HasSubstr("BONUS LEVEL 1!"));
  Do("gone WGBonusRewardsLevelUpPopup");
  EXPECT_THAT(Text("WGBonusRewardsStoreDisplay"), HasSubstr("50 / 500"));
  EXPECT_THAT(Text("PackItem_1330"), HasSubstr("1,397"));
  Tap("WGBonusRewardsStoreDisplay");
  Wait(0.6);
  EXPECT_THAT(Text("WGBonusRewardsPopup"), HasSubstr("10 +100% +50% +50%"));
  Do("key Back");
  Wait(0.6);

  Buy("PackItem_1330", "hold");  // so it comes at the start, before anybody has opened the store
  StartAgain();
  EXPECT_EQ(Coins(), before + 1330 + 1397);
  EXPECT_EQ(player().bonusRewardPoints, 500);
  // His other devices get the bonus with the goods, and not once more with what this one has added.
  EXPECT_EQ(Prefs::GetString(Ledger::kLines), "");
  const Json receipts = Prefs::GetJson("iap_receipts");
  const int now = Coins(), deeds = Prefs::GetInt("save_deeds");
  // Puts the newest receipt where those from another device arrive, as if it had been bought
  // there. It brings its 1397 coins and 250 points once more, but does not count as a deed of this
  // device.
  Prefs::SetJson(Receipts::kCameAlong, Json().Set("there", receipts.Members().back().value));
  StartAgain();
  EXPECT_TRUE(Until([&] { return Coins() > now; }));
  EXPECT_EQ(Coins(), now + 1397) << "as he was told, though his level is higher by now";
  EXPECT_EQ(player().bonusRewardPoints, 750);
  EXPECT_EQ(Prefs::GetInt("save_deeds"), deeds) << "he has bought nothing here";
}

TEST_F(LoyaltyTest, OtherGamesEarnNoPoints) {
  Choose(GameId::Lexomire);
  PurchaseModel pack = *PurchaseModel::Of("id_credits3");
  loyalty().ProcessPurchase(pack);
  EXPECT_EQ(player().bonusRewardPoints, 0);
}

}  // namespace
