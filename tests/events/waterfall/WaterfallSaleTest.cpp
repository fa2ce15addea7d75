/*
 * Checks when the waterfall sale may show, which package it offers and what becomes of the window
 * and the store around it. The tests write the player's purchase record, move the clock and post
 * the news of a used hint, then ask the manager or look at the window. Buying runs through the
 * billing sheet, and the last test also restarts the program in the middle of a payment.
 */
#include "app/NotificationCenter.h"
#include "economy/store/WGStoreProxy.h"
#include "economy/store/starter/WGStarterPackController.h"
#include "events/waterfall/WGWaterfallSaleManager.h"
#include "net/ServerHandler.h"
#include "tests/economy/store/ShopperTest.h"
#include "tests/support/PlayedTest.h"

using testing::HasSubstr;

namespace {

constexpr std::string_view kPopup = "WGWaterfallSalePopup";

class WaterfallSaleTest : public ShopperTest {
 protected:
  static WGWaterfallSaleManager& sale() { return *WGWaterfallSaleManager::Instance(); }
  // Posts the notification alone, so no level has to be played for the sale to count a hint as
  // used.
  static void UseHint() {
    NotificationCenter::DefaultCenter()->PostNotification(nullptr, "OnHintUsed");
  }
  // Leaves the player with exactly one purchase, dated back from the server's time, since both the
  // price and the age of the last purchase steer the sale.
  static void HasPaid(float price, double daysAgo) {
    player().num_purchase = 1;
    player().total_purchased = player().lastPurchasePrice = price;
    player().last_purchase = ServerHandler::ServerTime().AddDays(-daysAgo);
  }
  void Show() {
    sale().ShowPopup(false, [this](bool purchased) { told_.push_back(purchased); });
    Wait(0.6);
  }
  // The hint comes first because the sale does not show before one was used. Opening the store
  // then brings up the sale's window. The ASSERT ends only this helper, not the test that calls
  // it.
  void RunOutOfCoins() {
    UseHint();
    WGStoreProxy::Open(TrackerPurchasePoints::Game_Hint_OOC, {.outOf = CurrencyType::credits});
    Wait(1);
    ASSERT_TRUE(Sees(kPopup));
  }

  // What each closed window reported, in order: true for a purchase, false otherwise.
  std::vector<bool> told_;
};

TEST_F(WaterfallSaleTest, StartsOnTheRungOfWhatThePlayerOncePaid) {
  Begin();
  EXPECT_EQ(sale().QAHACK_CurrentInterval(), 0);
  WGStarterPackController::SetTimeShown();
  Do("clock +25h");
  EXPECT_EQ(sale().QAHACK_CurrentInterval(), 1) << "the starter pack was let pass";
  // The dearer the last purchase, the higher the rung, and package numbers do not follow the
  // price: 9.99 gives 5, while 4.99 gives 0.
  for (const auto& [paid, package] : {std::pair{49.99f, 7}, {19.99f, 6}, {9.99f, 5}, {4.99f, 0}}) {
    HasPaid(paid, 30);
    EXPECT_EQ(sale().QAHACK_CurrentInterval(), package) << paid;
  }
}

TEST_F(WaterfallSaleTest, StepsDownEveryWeekAndBeginsAgainAfterAnyPurchase) {
  Begin();
  HasPaid(49.99f, 30);
  Show();
  // Each week goes one step down, from 5 on to 0 and then up through the numbers to 4, where it
  // stays.
  for (const int package : {7, 6, 5, 0, 1, 2, 3, 4, 4}) {
    EXPECT_EQ(sale().QAHACK_CurrentInterval(), package);
    Do("clock +7d");
  }
  Tap("Close");
  // Eight days is old enough not to block the sale, and the new purchase puts it back on rung 7.
  HasPaid(49.99f, 8);
  Show();
  EXPECT_EQ(sale().QAHACK_CurrentInterval(), 7);
}

TEST_F(WaterfallSaleTest, WaitsForLevelHintAndQuietTimes) {
  Begin(24);
  // The first flag is for a player who just arrives, the second for one who ran out of coins. The
  // reason is matched as part of the manager's text.
  const auto expect = [](bool onArrival, bool outOfCoins, std::string_view why) {
    EXPECT_EQ(sale().CanDisplayWaterfallSale(false), onArrival) << why;
    EXPECT_EQ(sale().CanDisplayWaterfallSale(true), outOfCoins) << why;
    EXPECT_THAT(sale().QAHACK_CurrentShowLogic(), HasSubstr(std::string(why)));
  };
  expect(false, false, "Feature Disabled");
  player().SetLevel(25);
  expect(false, false, "Hint not used");
  UseHint();
  expect(true, true, "Ready To Show");
  // A purchase two days old blocks the sale on both paths, one eight days old no longer does.
  HasPaid(4.99f, 2);
  expect(false, false, "Blocked by purchase");
  HasPaid(4.99f, 8);
  Show();
  // Having seen it stops the sale on arrival only. Running out of coins may still bring it until
  // the knob below shuts that path too.
  expect(false, true, "Already seen");
  Do("knob sales_logic.wgwaterfall_ooc false");
  expect(false, false, "Already seen");
  Do("clock +169h");  // a week, and more than the server's clock may be off
  expect(true, false, "Ready To Show");
  // A starter pack shown just now keeps the sale away on arrival, though it was ready a moment
  // ago.
  WGStarterPackController::SetTimeShown();
  EXPECT_FALSE(sale().CanDisplayWaterfallSale(false));
}

TEST_F(WaterfallSaleTest, LeavesWhenItsCountdownEndsButNotWhileItIsPaidFor) {
  Begin();
  // Sets the countdown to one minute, so the wait of 62 seconds outlasts it.
  Do("knob sales_logic.wgwaterfall_display 1");
  Show();
  EXPECT_THAT(Text(kPopup), HasSubstr("01:00 2,900 Usual price $9.99 $4.99"));
  Wait(62);
  EXPECT_FALSE(Sees(kPopup));

  const int before = Coins();
  Show();
  Tap("Buy");
  Do("until BillingSheet");
  // The same wait again, but with the billing sheet open: the sale must stay until the payment is
  // confirmed.
  Wait(62);
  Tap("Confirm");
  Do(Concat("gone ", kPopup));
  Wait(0.5);
  EXPECT_EQ(Coins(), before + 2900);
  // False came from the window that ran out, true from the one that was bought.
  EXPECT_THAT(told_, testing::ElementsAre(false, true));
  EXPECT_EQ(WGWaterfallSaleManager::StartedAt(), DateTime::Earliest());
}

TEST_F(WaterfallSaleTest, OutOfCoinsTheStoreWaitsThroughFailuresAndFollowsARefusal) {
  Begin();
  RunOutOfCoins();
  for (const auto& [offline, message] :
       {std::pair{"on", "INTERNET REQUIRED"}, {"off", "PURCHASE FAILED"}}) {
    Do(Concat("offline ", offline));
    Buy("Buy", "decline");
    Wait(0.8);
    EXPECT_THAT(Text("WGMessagePopup"), HasSubstr(message));
    Tap("First");
    Wait(1);
    EXPECT_TRUE(Sees(kPopup) && !GameStoreUI::Instance());
  }
  Tap("Close");
  Do("until CloseStore");
  // The store opened after the refusal still knows that a hint without coins led there.
  EXPECT_EQ(PurchasePoint::current, TrackerPurchasePoints::Game_Hint_OOC);
}

TEST_F(WaterfallSaleTest, WhoClosesItBeforeTheNetworkAnswersIsShownNoSheet) {
  Begin();
  RunOutOfCoins();
  // Holds back the answer to the network check, so that Close comes before it. LetGo then delivers
  // it to a window already gone.
  server().Next(R"({"path": "/ping", "wait": 1000})");
  Tap("Buy");
  Tap("Close");
  Do("until CloseStore");
  server().LetGo();
  Do("idle");
  Wait(1);
  EXPECT_FALSE(Sees("BillingSheet"));
}

TEST_F(WaterfallSaleTest, OutOfCoinsItsPurchaseSparesTheStore) {
  Begin();
  RunOutOfCoins();
  Buy("Buy");
  Do(Concat("gone ", kPopup));
  Wait(1);
  EXPECT_FALSE(GameStoreUI::Instance() || Scenes::FindFirst<WGStoreProxy>());
}

TEST_F(WaterfallSaleTest, OtherGamesPutThePriceIntoWords) {
  Choose(GameId::Emberlin);
  Begin();
  Show();
  EXPECT_THAT(Text(kPopup), testing::AllOf(HasSubstr("2,900 Coins for"), HasSubstr("Only $4.99")));
}

using PlayedWaterfallTest = PlayedTest;

TEST_F(PlayedWaterfallTest, AHintBringsTheSaleAndAKillLosesNothing) {
  WithoutDailyWindows(server());
  Start();
  Do({R"(knob word_gameplay.c_w {"ul": 9999})", R"(player {"level": 25, "credits": 130})"});
  Run({"tap Play", "wait 2", "tap Hint", "wait 2", "tap Hint"});
  Do({"until WGWaterfallSalePopup", "wait 0.6", "pay hold", "tap Buy", "idle", "wait 0.5", "idle",
      "wait 0.5", "errors"});
  const int before = Coins();
  // The first start must bring the coins of the pending payment, and the second must not bring
  // them again, so both expect the same sum.
  for (int start = 0; start < 2; ++start) {
    Start();
    Do({"until Play", "idle", "wait 3", "idle"});
    EXPECT_EQ(Coins(), before + 2900);
  }
}

}  // namespace
