/*
 * Plays the offers around the slot screen: packs when spins or coins run out, videos, bundles, the
 * welcome bonus, the rating, the daily bonus and the store. A test sets the player's state with
 * Begin, decides how payment, network or ads will answer, and then taps through the windows. What
 * was granted is read from the player and in several tests from the labels too.
 */
#include "device/review/WGReviewPopup.h"
#include "economy/ads/AdsManager.h"
#include "games/restaurant/store/SmallPopups.h"
#include "games/restaurant/store/SpinOffers.h"
#include "tests/games/restaurant/SlotScreenTest.h"

namespace Larderlux {
namespace {

class OffersTest : public SlotScreenTest {
 protected:
  OffersTest() { StartServer(); }
  // Polls until the window shows, so the tests do not hang on the length of an animation. False
  // means that it did not come in time.
  bool Comes(std::string_view name) {
    return Until([&] { return Sees(name); });
  }
  bool Goes(std::string_view name) {
    return Until([&] { return !Sees(name); });
  }
};

TEST_F(OffersTest, OutOfSpinsSellsItsPackAndComesBackAfterAFailure) {
  Begin(R"({"level": 5, "spins": 0})");
  Tap("Spin");
  // The second round also ends the offline state, which the purchase below needs. Tapping Buy
  // again shows that the popup came back after the failure.
  for (const auto& [offline, message] :
       {std::pair{"on", "INTERNET REQUIRED"}, {"off", "PURCHASE FAILED"}}) {
    Do(Concat("offline ", offline));
    Do("pay decline");
    Tap("LDQOutOfSpinPopup/Card/Buy");
    ASSERT_TRUE(Comes("WGMessagePopup"));
    EXPECT_THAT(Text("WGMessagePopup/Card/Title/Label"), testing::HasSubstr(message));
    Tap("\"OK\"");
  }
  EXPECT_TRUE(Logged("Failed purchase"));

  Do("pay buy");
  Tap("LDQOutOfSpinPopup/Card/Buy");
  EXPECT_EQ(PurchasePoint::current, TrackerPurchasePoints::spin_button_oos);
  EXPECT_EQ(Text("LDQOutOfSpinPopup/Card/Prize/Amount"), "+105");
  ASSERT_TRUE(Goes("LDQOutOfSpinPopup"));
  Wait(2);
  EXPECT_EQ(Me().spins, 105);
  // What lies over the cap of 50: 105 - 50 = 55.
  EXPECT_EQ(Text("Surplus"), "+ 55 spins");
}

TEST_F(OffersTest, WhoDeclinesGetsAVideoThatPaysOnceEvenWhenKilled) {
  Begin(R"({"spins": 0})");
  Tap("Spin");
  Wait(0.5);
  Do("key Back");
  Do("ad skipped");
  Tap("Watch");
  ASSERT_TRUE(Comes("\"Sorry, you must complete video to receive spins.\""));
  EXPECT_EQ(Me().spins, 0);
  Do("ad watched");
  Tap("Again");
  ASSERT_TRUE(Comes("Collect"));
  const int64_t coins = Coins();
  // Killed with the reward on show but not collected: it must be neither lost nor paid twice.
  Restart();
  EXPECT_EQ(Me().spins, Econ().nonPurchaserVidReward.ToInt());
  EXPECT_EQ(Coins(), coins);
}

TEST_F(OffersTest, VideosAreTaughtOnlyWhileTodaysAreNotUsedUp) {
  Begin(R"({"spins": 0, "spun": 100})");
  for (const auto& [cap, taught] : {std::pair{0, LDQFTUXType::None}, {5, LDQFTUXType::WatchAd}}) {
    // Makes the lesson due again in both rounds, so that only the cap decides.
    Me().watch_ads_spin_tutorial_completed = 0;
    // Set before the manager recalculates, or it would still work with the cap of the round
    // before.
    Econ().nonPurchaserCap = cap;
    AdsManager::Instance()->CalculateCurrentVideoCap();
    Tap("Spin");
    Wait(0.5);
    Do("key Back");
    Wait(1);
    EXPECT_EQ(RestaurantHooks::Get().currentFTUX(), taught) << cap;
  }
}

TEST_F(OffersTest, HighStakesBringThreeBundles) {
  Begin(R"({"level": 10, "spins": 60})");
  // One spin is left and the forced result pays nothing, so the balance is 0 when the bundles come
  // and the 30 at the end are the bundle's.
  Slot().SetSpins(1);
  LDQSlotMachine::Instance()->forcedOnce = LDQPayout::None;
  Tap("Spin");
  Do("pay buy");
  Tap("Bundle2/Buy");
  ASSERT_TRUE(Goes("LDQTripleBundlePopup"));
  EXPECT_EQ(Me().spins, 30);
}

TEST_F(OffersTest, NobodyIsToldToWaitForSpinsThatDoNotComeBack) {
  Begin(R"({"level": 31, "spins": 1100, "bet": 80})");
  // A bet of 80 out of 140 leaves 60, over the cap of 50, so nothing recharges and the tip stays
  // empty. Out of 100 it would leave 20, which do recharge.
  for (const auto& [spins, tip] : {std::pair{140, ""}, {100, "minutes for 5 spins"}}) {
    Slot().SetSpins(spins);
    LDQSlotMachine::Instance()->forcedOnce = LDQPayout::None;
    Tap("Spin");
    ASSERT_TRUE(Comes("LDQTripleBundlePopup"));
    const std::string told = Text("LDQTripleBundlePopup/Card/Tip");
    // The empty tip needs its own check, since ends_with would accept any text for it.
    EXPECT_TRUE(*tip ? told.ends_with(tip) : told.empty()) << told;
    Tap("LDQTripleBundlePopup/Card/Close");
    ASSERT_TRUE(Goes("LDQTripleBundlePopup"));
  }
}

TEST_F(OffersTest, OutOfCoinsOffersAVideoOnlyToWhoBoughtNothing) {
  Begin(R"({"level": 3, "coins": 10})");
  const LDQLevelDef& level = LDQGameEconHelper::GetLDQLevelDef(3);
  MetaGame().ShowPanelryMonolith<LDQNotEnoughCoinsPopup>();
  Do("pay buy");
  Tap("LDQNotEnoughCoinsPopup/Card/Buy");
  ASSERT_TRUE(Goes("LDQNotEnoughCoinsPopup"));
  // Gives a wrongly offered video the time to show up before it is looked for.
  Wait(1);
  EXPECT_EQ(Coins(), 10 + level.coinsOOCBundle);
  EXPECT_FALSE(Sees("Watch"));

  MetaGame().ShowPanelryMonolith<LDQNotEnoughCoinsPopup>();
  Tap("Close");
  Do("ad watched");
  Tap("Watch");
  Tap("Collect");
  EXPECT_EQ(Coins(), 10 + level.coinsOOCBundle + level.incentVideoCoins);
}

// The opening has 18 spins and 17 are spun, so this one ends it.
TEST_F(OffersTest, TheWelcomeBonusFollowsTheLastSpinOfTheOpening) {
  Begin(R"({"spins": 1, "spun": 17, "tutorial": 510})");
  SpinFor("None");
  ASSERT_TRUE(Until([] { return !Slot().SpinResult; }));
  const int64_t coins = Coins();
  Tap("Spin");  // an eager tap does not put an offer in its place
  Tap("WelcomeBonusPopup/Card/Collect");
  ASSERT_TRUE(Goes("WelcomeBonusPopup"));
  EXPECT_EQ(Coins(), coins + 1'000'000);
  EXPECT_EQ(Me().spins, 50);
  EXPECT_TRUE(Sees("Top/Menu"));
}

TEST_F(OffersTest, ARatingIsThankedWithSpins) {
  Begin(R"({"spins": 3})");
  // Only whole spins are given: 5.9 counts as 5, and 3 + 5 = 8.
  Econ().ratingReward = Decimal("5.9");
  const int64_t coins = Coins();
  WGReviewPopup::Owe("spins");
  MetaGame().ShowPanelryMonolith<WGReviewPopup>();
  Tap("Collect");
  ASSERT_TRUE(Goes("WGReviewPopup"));
  EXPECT_EQ(Text("SpinBar/Spins"), "8/50");
  EXPECT_EQ(Coins(), coins);
}

// The ad on return comes first, and takes nothing away.
TEST_F(OffersTest, WhoComesBackToAnAdHasHisDailyBonusAllTheSame) {
  Begin(R"({"level": 30})");
  Do("leave +1d");
  // Other windows may come first, so up to twenty are passed before the search gives up.
  for (int windows = 0; windows < 20 && !Sees("WGDailyBonusPopup"); ++windows) {
    Wait(1);
    Does("on");
  }
  EXPECT_TRUE(Sees("WGDailyBonusPopup"));
}

// He arrives at the slot machine, never in a lobby.
TEST_F(OffersTest, WhoNeverClosesTheGameIsAskedForHisOpinionToo) {
  Begin(R"({"level": 30})");
  bool asked = false;
  for (int day = 0; day < 5 && !asked; ++day) {
    Do("leave +1d");
    for (int windows = 0; windows < 20 && !asked; ++windows) {
      Wait(1);
      // Looked up before going on, which could leave the window behind.
      asked = Sees("WGReviewPopup");
      Does("on");
    }
  }
  EXPECT_TRUE(asked);
}

TEST_F(OffersTest, TheMenuLeadsToSettingsAndStore) {
  Begin(R"({"built": 4, "damaged": [0, 1, 2]})");
  Tap("Top/Menu");
  Wait(0.5);
  EXPECT_EQ(Text("Count"), "3");
  Tap("Settings");
  Tap("RaidNotifications/Switch");
  EXPECT_FALSE(LDQToggleRaidNotifications::Allowed());
  Tap("Close");
  Tap("\"BUY COINS & SPINS\"");
  EXPECT_TRUE(Comes(
      Concat("\"", LDQStoreItem::ShortAmount(LDQGameEconHelper::Get199CoinPackAmount(1)), "\"")));

  // The unit is chosen before rounding, so 999,999 becomes 1,000K and not 1M.
  for (const auto& [coins, text] : {std::pair(500, "0.5K"),
                                    {12'340, "12.3K"},
                                    {999'999, "1,000K"},
                                    {1'500'000, "1.5M"},
                                    {2'000'000'000, "2B"}})
    EXPECT_EQ(LDQStoreItem::ShortAmount(coins), text);
}

}  // namespace
}  // namespace Larderlux
