/*
 * Follows the super bundle offer from the choice of its package, through its greeting and
 * countdown, to a purchase that succeeds, fails or is cut off. The package and the times of the
 * offer are kept in Prefs, and the clock is moved by commands, so the order of the steps decides
 * how much time is left. The last test runs the game from outside and kills it while it pays.
 */
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Prefs.h"
#include "app/support/DateTimeCheat.h"
#include "economy/store/WGStoreProxy.h"
#include "events/superbundle/SuperBundleEventHandler.h"
#include "tests/events/frame/EventsTest.h"
#include "tests/events/frame/PlayedEventTest.h"

using testing::HasSubstr;
using testing::StartsWith;

class SuperBundleTest : public EventsTest {
 protected:
  static SuperBundleEventHandler& bundle() { return *SuperBundleEventHandler::Instance; }

  void Offer(std::string_view data = "") {
    Begin(36);
    Do(Concat("event SuperBundle ", data));
  }
  // The offer greets a player who returns, so this leaves for 31 minutes, closes whatever else
  // opens and tells whether the bundle is shown. Each call therefore takes 31 minutes off a
  // running countdown.
  bool Greets() {
    Prefs::DeleteKey("asked_on_visit");  // no other request has taken the day
    Do("leave +31m");
    Do("idle");
    Wait(0.5);
    PassOtherWindows();
    return Sees("SuperBundleEventPopup");
  }
  void Dismiss() {
    Tap("SuperBundleEventPopup/Card/Close");
    PassOtherWindows();
  }
};

TEST_F(SuperBundleTest, IsForLapsedPlayersShortOfCoinsByWhatTheySpend) {
  // The rows stand on both sides of each border. An average of 3.98 gets the first package, 3.99
  // to 8.99 the second and anything above the third. A purchase 14 days ago counts as lapsed, 13.9
  // does not. Without a purchase the average is 0.
  const struct {
    float average;
    double daysAgo;
    int limit;
    const char* package;
    int coins;
  } cases[] = {{0, 0, 9999, "id_super_bundle_nonbuyer", 720},
               {3.98f, 14, 9999, "id_super_bundle_lapse1", 720},
               {3.99f, 14, 9999, "id_super_bundle_lapse2", 2900},
               {8.99f, 14, 9999, "id_super_bundle_lapse2", 2900},
               {8.991f, 14, 9999, "id_super_bundle_lapse3", 9400},
               {1, 13.9, 9999, "", 0},
               {0, 0, 500, "", 0}};
  Begin(36);
  // The last row sets its limit to these same 500 credits and gets no offer, so the balance has to
  // be below the limit.
  Do(R"(player {"credits": 500})");
  for (const auto& expected : cases) {
    Player& player = *App::Player();
    player.num_purchase = expected.average > 0;
    player.transactionsAverageAmount = expected.average;
    player.last_purchase = DateTimeCheat::UtcNow().AddDays(-expected.daysAgo);
    // Drops the times left by the row before, which would otherwise decide this one, and shows
    // that an unreadable expiry does no harm.
    Prefs::SetString("sb_expire", "damaged"), Prefs::DeleteKey("sb_next");
    Do(Concat(R"(event SuperBundle {"economy": {"coin_balance_criteria": )", expected.limit, "}}"));
    EXPECT_EQ(Prefs::GetString("sb_bundleID"), expected.package) << expected.average;
    EXPECT_EQ(bundle().GetCoinReward(), expected.coins) << expected.average;
    EXPECT_EQ(bundle().IsEventHidden(), expected.coins == 0) << expected.average;
  }
}

TEST_F(SuperBundleTest, WhoGoesBackBeforeTheServerAnswersIsShownNoSheet) {
  Offer();
  ASSERT_TRUE(Greets());
  // Holds back the answer that the purchase waits for, so the player can go back in between. When
  // it arrives, its window is gone and no payment may start.
  server().Next(R"({"path": "/api/game_events", "wait": 1000})");
  Tap("Buy");
  Wait(1);
  Do("key Back");
  Do("gone SuperBundleEventPopup");
  server().LetGo();
  Do("idle");
  Wait(1);
  EXPECT_FALSE(Sees("BillingSheet"));
}

TEST_F(SuperBundleTest, CountsDownFromTheFirstLookAndThenRests) {
  Offer(R"({"economy": {"feature_cool_days": 1}})");
  Do("clock +5h");
  // Before the first look this is the time left in the whole run. The first look starts a deal of
  // four hours, and the reminder moves forward with it.
  EXPECT_EQ(bundle().GetGameButtonText(), "1d 18h");
  const DateTime beforeTheRunEnds = Reminder("SB_REMINDER");
  ASSERT_TRUE(Greets());
  EXPECT_GT((beforeTheRunEnds - Reminder("SB_REMINDER")).totalHours(), 20);
  EXPECT_NE(Reminder("SB_REMINDER"), DateTime());
  EXPECT_THAT(Text("Card/Time"), StartsWith("Deal ends in 03:5"));
  Dismiss();
  EXPECT_FALSE(Greets()) << "not again so soon";

  // Of 240 minutes, 31 went with the second greeting and 150 go here, which leaves a little under
  // 59. That is why the time now shows minutes and seconds.
  Do("clock +150m");
  ComeBack();
  Tap("Events/Event");
  Do("until Card/Time");
  EXPECT_THAT(Text("Card/Time"), testing::MatchesRegex("Deal ends in [45].:.."));
  Do("clock +1h");
  Wait(1.1);
  // The countdown stops at zero and does not go negative, and a tap on Buy after that buys
  // nothing.
  EXPECT_EQ(Text("Card/Time"), "Deal ends in 00:00");
  Do("pay buy");
  Does("tap Buy");
  Dismiss();
  EXPECT_EQ(App::Player()->num_purchase, 0);
  EXPECT_FALSE(Sees("Events/Event"));

  // One cooling day has passed, as feature_cool_days asks, so the offer returns.
  Do("clock +1d");
  GoTo(SceneType::Lobby);
  EXPECT_TRUE(Sees("Events/Event"));
}

TEST_F(SuperBundleTest, LeavesTheLobbyWhenItsTimeIsUp) {
  Offer();
  ASSERT_TRUE(Greets());
  Dismiss();
  EXPECT_TRUE(Sees("Events/Event"));
  // The deal of four hours ends while the lobby is open, and the button has to go without a change
  // of scene.
  Do("clock +4h");
  Do("gone Events/Event");
}

TEST_F(SuperBundleTest, ComesBeforeTheStoreAndGivesTheSameAfterAFailure) {
  Offer();
  const Decimal coins = App::Player()->credits();
  const int golden = App::Player()->stars();
  bool isBack = false;
  // Someone short of coins opens the store; the bundle steps in first, and the callback tells when
  // the way to the store has ended.
  MetaGame().ShowPanelryMonolith<WGStoreProxy>()->Init(true, [&isBack] { isBack = true; });
  Do("until SuperBundleEventPopup");
  Wait(1.5);
  Do("pay decline");
  // The declined payment leaves the same offer open, so the second tap buys the package that was
  // shown.
  Tap("Sale/Buy");
  Tap("\"OK\"");
  EXPECT_TRUE(Logged("Failed purchase"));
  Do("pay buy");
  Tap("Sale/Buy");
  Do("gone SuperBundleEventPopup");
  Wait(1);
  EXPECT_TRUE(isBack && !Sees("CloseStore")) << "he has the coins that he lacked";
  EXPECT_EQ(App::Player()->credits(), coins + 720);
  EXPECT_EQ(App::Player()->stars(), golden + 120);
  EXPECT_EQ(PurchasePoint::current, TrackerPurchasePoints::superbundle_storeOOC);
  // The declined attempt is not tracked as a purchase.
  EXPECT_EQ(Lines("tracked purchase_sb_nonbuyer").size(), 1u);
  EXPECT_FALSE(bundle().CanShowSuperBundleOnStoreOOCFlow());
}

using PlayedSuperBundleTest = PlayedEventTest;

TEST_F(PlayedSuperBundleTest, IsBoughtOnceThoughTheGameIsKilledWhilePaying) {
  Meet("SuperBundle", 36);
  Do({"until Events/Event", "wait 1"});
  const int before = game->Number("Coins");
  // The payment is held, so the game is killed with the purchase still pending.
  Do({"tap Events/Event", "until Buy", "wait 1", "pay hold", "tap Buy", "until WGMessagePopup",
      "errors"});
  // The first start delivers the 720 coins; the second shows that they are not given again and
  // that the offer stays away.
  for (int start = 0; start < 2; ++start) {
    Start();
    Do({"wait 4"});
    EXPECT_EQ(game->Number("Coins"), before + 720);
    EXPECT_FALSE(Does("tap Events/Event"));
  }
}
