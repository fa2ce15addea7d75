// Tickets from their offer to their lapse, with the real server and the desktop's store.

#include "economy/ads/AdsManager.h"
#include "economy/golden/VazezeZudozaZuvivir.h"
#include "economy/subscriptions/SubscriptionHandler.h"
#include "economy/subscriptions/screens/WGSubscriptionPopup.h"
#include "engine/play/Settings.h"
#include "net/NetworkConnectivityPinger.h"
#include "net/ServerHandler.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"
#include "tests/economy/EconomyTest.h"

namespace {

using enum SubScriptionType;
using testing::HasSubstr;

class TicketTest : public EconomyTest {
 protected:
  static WGSubscriptionManager& tickets() { return *WGSubscriptionManager::Instance(); }
  // Runs the facts anew into an empty Json, so a test that asks again after a change gets the
  // present answers.
  static Json Facts() {
    Json facts;
    AmplitudePluginHelper::PlayerFacts().Run(facts);
    return facts;
  }
  // The store's answer has to be set before the tap, since the tap is what starts the purchase. It
  // doesn't wait for the outcome, because that differs with the answer.
  void Subscribe(std::string_view pay = "buy") {
    Do(Concat("pay ", pay));
    Tap("Subscribe");
  }
  // Leaves the first reward on offer but not collected, so a test can take it with Collect or lose
  // it on the way.
  void BuyGolden() {
    Tap("TicketEntry");
    Subscribe();
    Do("until Reward/Collect");
  }
  // Waits until the popup has gone, so that a later Sees("WGSubscriptionPopup") can only mean a
  // new one.
  void Collect() {
    Tap("Reward/Collect");
    Do("gone WGSubscriptionPopup");
    Wait(0.2);
  }
};

TEST_F(TicketTest, ATrialGivesCoinsEachDayAndDoublesApples) {
  Begin();
  const int before = Coins();
  EXPECT_EQ(Facts()["Golden Ticket Trial"], "Pending");
  Tap("TicketEntry");
  Do("until Subscribe");
  EXPECT_EQ(Text("Trial/Start"), "START YOUR 3 DAY FREE TRIAL");
  Subscribe();
  Collect();
  EXPECT_EQ(Coins(), before + 1000);
  EXPECT_EQ(player().num_purchase, 0) << "a trial is no purchase";
  EXPECT_EQ(Facts()["Golden Ticket Trial"], "Active");
  EXPECT_EQ(Facts()["Golden Ticket Sub Active"], false);

  const int apples = player().stars();
  // The ticket adds as many points as were earned: 3 and 3 more make 6.
  VazezeZudozaZuvivir::Instance()->CreditBalance(3, "Gameplay");
  EXPECT_EQ(player().stars(), apples + 6);
  // Without the removed ads of his own, only the ticket is left to keep the ads away.
  player().SetRemovedAds(false);
  EXPECT_FALSE(AdsManager::Instance()->AdsAllowed());

  StartAgain();
  EXPECT_FALSE(Sees("WGSubscriptionPopup")) << "not twice a day";
  EXPECT_EQ(player().properties->numTrialSubs, 1);
  Do("clock +1d");
  StartAgain();
  Collect();
  EXPECT_EQ(Coins(), before + 2000);
}

// Stays in the open ticket window without a restart, so the window itself has to count down and
// then offer the next reward.
TEST_F(TicketTest, TheWaitEndsAtMidnight) {
  Begin();
  BuyGolden();
  Collect();
  Tap("TicketEntry");
  Tap("About");
  EXPECT_THAT(Text("Gives"), HasSubstr("double Golden Apples"));
  Tap("Info/Close");
  Do("clock +1m");  // the server's clock may be a little ahead
  Wait(1);
  const DateTime now = ServerHandler::ServerTime();
  // At 12:01, for example, 11:59 is left and the timer has to begin with "11:". Minutes are not
  // compared, as some may pass before the text is read.
  const std::string left = (now.date().AddDays(1) - now).Format("hh:");
  EXPECT_THAT(Text("Status/Timer"), testing::StartsWith(left));
  Do("clock +12h");
  Do("until Reward/Collect");
}

TEST_F(TicketTest, ItRenewsUntilItIsCancelledAndThenLapses) {
  Begin();
  BuyGolden();
  Collect();
  // Four days are more than the three of the trial, so he only still has the ticket if it was
  // renewed.
  Do("leave +4d");
  ASSERT_TRUE(Until([] { return tickets().hasSubscription(GOLDEN_TICKET); }));
  Collect();  // that day's comes by itself, though the game hears of the renewal late
  EXPECT_EQ(Facts()["Golden Ticket Trial"], "Completed");
  EXPECT_EQ(Facts()["Golden Ticket Sub Active"], true);

  Do("pay unsubscribe");
  // The trial ended on day 3 and the renewal pays until day 10. It is day 4 now, so five more days
  // lead to day 9, which is still paid, and the two after that to day 11, which is not.
  Do("clock +5d");
  StartAgain();
  EXPECT_TRUE(tickets().hasSubscription(GOLDEN_TICKET)) << "the week is paid";
  Do("clock +2d");
  StartAgain();
  EXPECT_FALSE(tickets().hasSubscription(GOLDEN_TICKET));
  // With the ticket these 3 points would have brought 3 more.
  EXPECT_EQ(WGSubscriptionManager::GetAdditionalPoints(3), 0);

  Tap("TicketEntry");
  Do("until Subscribe");
  EXPECT_EQ(Text("Subscribe"), "$7.99 / WEEK");
  EXPECT_FALSE(Sees("Trial"));
  Subscribe();
  Do("until Reward/Collect");
  // The new start lets the store report the same purchase a second time, which must not make it
  // 15.98.
  StartAgain();
  EXPECT_EQ(player().total_purchased, 7.99f) << "counted once, though the store reports it again";
}

// Follows one ticket through several renewals, each met in another situation: in the ticket
// window, after an absence, when the net returns, and after a start without the net.
TEST_F(TicketTest, ARenewalIsFoundWhereverHeIs) {
  Begin();
  BuyGolden();
  Collect();
  Do("leave +4d");
  Tap("TicketEntry");  // before the server has answered
  Collect();
  Wait(1);
  EXPECT_FALSE(Sees("WGSubscriptionPopup")) << "once";
  Do("leave +1d");
  Do("idle");
  Do("leave");
  Collect();

  // The ticket is paid until day 10 and this leads from day 5 to day 12, so the renewal happens
  // while the game can't hear of it.
  Do("offline on");
  Do("leave +7d");
  Wait(1);
  Do("offline off");
  Collect();

  // From day 12 to day 19, past the next renewal on day 17. This time the game also starts
  // offline.
  Do("offline on");
  Do("clock +7d");
  StartAgain();
  Wait(1);
  Do("offline off");
  // Nothing is tapped and nothing restarted here, so the game has to ask again by itself within
  // this time.
  Wait(35);
  Collect();
}

TEST_F(TicketTest, AServerThatHasLostItHearsOfItAgain) {
  Begin();
  BuyGolden();
  Collect();
  const int before = Coins();
  // The new server knows nothing of the ticket. The reward below can only come if the game reports
  // its purchase again.
  StartServer();
  Do("clock 2027-03-02T12:00:00Z");
  StartAgain();
  Collect();
  EXPECT_EQ(Coins(), before + 1000);
  // A week later one more reward is due. The days between, on which he collected nothing, are not
  // made up for, so the sum is 2000 and not 7000 or more.
  Do("clock 2027-03-09T12:00:00Z");
  StartAgain();
  EXPECT_TRUE(tickets().hasSubscription(GOLDEN_TICKET)) << "it has been renewed";
  Collect();
  EXPECT_EQ(Coins(), before + 2000);
}

TEST_F(TicketTest, ADayCollectedByAClockThatWasAheadHoldsUpNoOther) {
  Begin();
  BuyGolden();
  // The reward is collected under a date that lies far ahead of the one set below. If the game
  // only compared with the last day collected, nothing would come for over a month.
  Do("clock +40d");
  StartAgain();
  Collect();
  const int before = Coins();
  Do("clock 2027-03-03T12:00:00Z");
  StartAgain();
  Collect();
  EXPECT_EQ(Coins(), before + 1000);
  // The same day again: going back must not open it twice either.
  StartAgain();
  EXPECT_FALSE(Sees("WGSubscriptionPopup"));
}

TEST_F(TicketTest, EveryFailureLeadsBackToTheOffer) {
  Begin();
  Tap("TicketEntry");
  Subscribe("cancel");
  Wait(3);
  // He cancelled it himself, so he is not told about it, unlike the failures below.
  EXPECT_FALSE(Sees("TicketMessage"));
  for (const auto& [pay, title] :
       {std::pair{"decline", "PURCHASE FAILED"}, {"pending", "ALMOST YOURS"}}) {
    // Needs the Subscribe button, so the second round also proves that the message of the first
    // led back to the offer.
    Subscribe(pay);
    Do("until TicketMessage");
    EXPECT_THAT(Text("TicketMessage/Card/Title"), HasSubstr(title));
    Tap("First");
  }
  EXPECT_TRUE(Logged("Failed purchase"));
  Do("offline on");
  // The store is still set to "pending". The message about the internet shows that the missing net
  // is noticed before that answer counts.
  Tap("Subscribe");
  Do("until TicketMessage");
  EXPECT_THAT(Text("TicketMessage/Card/Title"), HasSubstr("INTERNET REQUIRED"));
  Tap("First");
  Do("until Subscribe");
  EXPECT_FALSE(tickets().hasAnySubscription());
  EXPECT_FALSE(WGSubscriptionManager::HasSubscribedGoldenTicket());

  Do("offline off");
  // The purchase left pending above goes through now. He taps nothing, so the ticket has to arrive
  // by itself and the open window has to follow.
  Do("pay settle");
  EXPECT_TRUE(Until([] { return tickets().hasSubscription(GOLDEN_TICKET); }));
  Wait(1);
  EXPECT_FALSE(Sees("Subscribe")) << "the window shows what has come";
}

TEST_F(TicketTest, ARewardWhoseAnswerIsLostComesAllTheSame) {
  Begin();
  BuyGolden();
  // Lets what is under way come to rest, so that the coins are counted and the collect is sent
  // from a quiet state.
  Settle();
  const int before = Coins();
  // Asks the manager itself instead of tapping. The loop then only watches the server's last
  // request until the one with collect has arrived, and the restart drops its answer.
  tickets().UITryCollect(GOLDEN_TICKET);
  // No frame goes by, so the answer is never heard.
  while (server().LastBody("/api/subscriptions/" + player().id)["collect"] != true) {
  }
  StartAgain();
  EXPECT_EQ(Coins(), before + 1000);
  // A second start shows that the reward was made good once and not at each start.
  StartAgain();
  EXPECT_EQ(Coins(), before + 1000);
}

TEST_F(TicketTest, ARewardThatWentWithTheSaveComesOnceMore) {
  Begin();
  BuyGolden();
  // The copy is made before the collect, so it lacks the 1000 coins that the server will later
  // know as collected.
  Do("leave");
  Settle();  // the server has a copy of the save
  const int before = Coins();
  Collect();
  // With no key left on the device, the next start has to go by the server's older copy.
  Settings::StartAnewWith([] {
    for (const std::string& key : Settings::store().Keys()) Settings::store().Remove(key);
  });
  StartAgain();
  // Two starts before the coins are compared, so a reward given at both would show as 2000.
  StartAgain();
  EXPECT_EQ(Coins(), before + 1000);
}

// He collects it on one device; the save of the other one, where he got further, only knows its sum.
TEST_F(TicketTest, ARewardThatCameAlongIsNoLostOne) {
  Begin();
  BuyGolden();
  Collect();
  const int before = Coins();
  // Only the note of the collect is set back, while the coins that came with it stay. Paying
  // whenever the note is missing would give them twice.
  Prefs::SetString("open_subscription_collect_gt", "0");
  StartAgain();
  EXPECT_EQ(Coins(), before);
}

TEST_F(TicketTest, OfflineTheRewardIsBroughtUpOnlyOnce) {
  Begin();
  BuyGolden();
  Collect();
  Do("leave +1d");
  Do("idle");
  Do("leave");
  Do("until Reward/Collect");
  // Switches the net, pings at once instead of waiting for the next turn, and goes on only when
  // the pinger agrees. Then it enters the game scene anew and tells whether the popup came up
  // there.
  const auto comesAgain = [this](bool online) {
    Do(online ? "offline off" : "offline on");
    NetworkConnectivityPinger::Instance()->PingGoogle();
    EXPECT_TRUE(Until([online] { return NetworkConnectivityPinger::Connected() == online; }));
    Enter(SceneType::Game);
    Wait(2);
    return Sees("WGSubscriptionPopup");
  };
  // The popup was up once already and was not collected. Offline it must not come back at each
  // entry, but as soon as he is online it has to.
  EXPECT_FALSE(comesAgain(false));
  EXPECT_TRUE(comesAgain(true));
}

TEST_F(TicketTest, TheStoreListsThoseThatThePlayerCouldHave) {
  Begin(400);
  const int before = Coins();
  Tap("StoreEntry");
  Do("until WGStoreSilverTicket");
  EXPECT_THAT(Text("WGStoreGoldenTicket"), HasSubstr("1,000/Day"));
  Tap("WGStoreSilverTicket");
  Subscribe();
  EXPECT_EQ(WGSubscriptionManager::subEntryPoint, TrackerPurchasePoints::ST_Promo_Popup_Store);
  Collect();
  EXPECT_EQ(Coins(), before + 325);
  // The ticket he owns leaves the list. The golden one stays, now with its price instead of its
  // coins.
  EXPECT_FALSE(Sees("WGStoreSilverTicket"));
  EXPECT_THAT(Text("WGStoreGoldenTicket"), HasSubstr("$7.99 / WEEK"));

  Do("clock +1d");
  StartAgain();
  Collect();
  EXPECT_EQ(Coins(), before + 2 * 325) << "the popup that comes by itself is the silver one";
}

TEST_F(TicketTest, WhatIsNoLongerSoldIsNotCharged) {
  Begin();
  Tap("TicketEntry");
  Do("until Subscribe");
  // An answer that arrives while the offer is open and no longer names the golden ticket.
  SubscriptionHandler::Instance()->OnGetSubscription(JsonOf(R"({"success": true, "silver": {}})"));
  Subscribe();
  Do("until TicketMessage");
  EXPECT_THAT(Text("TicketMessage/Card/Title"), HasSubstr("OFFER ENDED"));
  // The store was set to sell, so an empty list means that it was never asked.
  EXPECT_TRUE(Lines("pay").empty());
  Tap("First");
  StartAgain();
  EXPECT_TRUE(Sees("TicketEntry")) << "the server sells it again";
}

TEST_F(TicketTest, OneThatIsAnothersByNowIsGone) {
  Begin();
  BuyGolden();
  Collect();
  SubscriptionHandler& handler = *SubscriptionHandler::Instance();
  const std::string order = handler.getCurrentModel(GOLDEN_TICKET)->purchaseId;
  // The foreign order comes first and must change nothing. After his own one the ticket would be
  // gone in any case, and the check would prove little.
  for (const std::string& anothers : {std::string("one he never had"), order}) {
    handler.OnGetSubscription(
        Json().Set("success", true).Set("anothers", Json::EmptyArray().Add(anothers)));
    EXPECT_EQ(tickets().hasSubscription(GOLDEN_TICKET), anothers != order);
  }
}

TEST_F(TicketTest, SettingsThatCannotBeReadKeepTheirValues) {
  Begin();
  SubscriptionHandler& handler = *SubscriptionHandler::Instance();
  // Good and bad values are mixed, so each is judged alone: 700 and 9 are taken although "many"
  // and "some" beside them are refused.
  handler.OnGetSubscription(JsonOf(R"({"success": true, "subscriptions": null,
      "golden": {"coins": 700, "points": "many", "trial": {"android": {"days": 0}}},
      "silver": {"coins": "some", "gems": 9}})"));
  // Negative numbers are refused as well, so what the first answer set has to stay.
  handler.OnGetSubscription(JsonOf(R"({"success": true, "golden": {"coins": -3000, "points": -1},
      "silver": {"gems": -5}})"));
  EXPECT_EQ(handler.getDailyCoinAmount(), 700);
  EXPECT_EQ(handler.getPointMultiplier(), 2);
  EXPECT_EQ(handler.getDailyCoinAmountSilver(), 325);
  EXPECT_EQ(handler.getDailyGemAmount(), 9);
  // Zero days are a value that can be read, and they mean that there is no trial.
  EXPECT_FALSE(WGSubscriptionManager::WillGetFreeTrial());
}

}  // namespace
