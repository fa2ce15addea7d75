/*
 * Plays the two piggy bank handlers against a steered clock, server and store, and checks the
 * offer, the filling, the sale, the expiry and what is kept between starts. A typical test begins
 * at a level, raises the event with Meet, which also gets the introduction out of the way, fills
 * the bank through award calls or a Hack method, opens it from the level and compares coins,
 * texts, preferences and log lines. Gold currency first counts as pending and is gained only once
 * shown. Both handlers are reached through their Instance, which is there only while their event
 * is.
 */
#include "app/GameTypes.h"
#include "app/player/PlayerProperties.h"
#include "app/player/Prefs.h"
#include "app/support/DateTimeCheat.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/controls/Slider.h"
#include "events/piggy/PiggyBankHandler.h"
#include "events/piggy/PiggyBankV2Handler.h"
#include "tests/events/frame/EventsTest.h"
#include "tests/events/frame/KeptRecord.h"
#include "tests/events/frame/PlayedEventTest.h"
#include "words/behaviours/LXQBehaviors.h"

using testing::HasSubstr;
using testing::StartsWith;

static constexpr GameId kGemGame = GameId::Keelspar;
// Differs from LXQMetaGameBehavior only in this one answer. The static entry below registers it
// under kGemGame, so a test has to choose that game before it begins.
struct GemGame : LXQMetaGameBehavior {
  bool PiggyBankUsesGems() const override { return true; }
};
static const GameTypes::Entry gemGame(
    {.id = kGemGame, .metaGameBehavior = GameTypes::Make<MetaGameBehavior, GemGame>});

class PiggyTest : public EventsTest {
 protected:
  // Dereferences Instance, which is null when the event was not accepted, so a test must raise the
  // event first. Tests for a missing handler look at Instance itself.
  static PiggyBankHandler& piggy() { return *PiggyBankHandler::Instance; }
  static PiggyBankV2Handler& tiered() { return *PiggyBankV2Handler::Instance; }

  // In a level, with the first look at the piggy behind the player.
  void Meet(std::string_view event = "PiggyBank") {
    Do(Concat("event ", event));
    BeAsked();
    Dismiss();
  }
  // In a level, where no other request has taken the day.
  void BeAsked() {
    Prefs::DeleteKey("asked_on_visit");
    EnterLevel();
  }
  void Dismiss() {
    Tap("Card/Close");
    PassOtherWindows();
  }
  // Needs a bank that is already for sale, or nearly so in the tiered event, because it waits for
  // the Buy button.
  void OpenFromLevel() {
    Wait(0.5);
    Tap("EventButton/Face");
    Do("until Buy");
    Wait(0.5);
  }
  // The baseline of a lapsed buyer: a single purchase 14 days ago, so last price, total and
  // average are the same, and coins spent just now. Zero dollars leaves num_purchase at 0, which
  // makes a non-buyer.
  static void BoughtLongAgo(float dollars) {
    Player& player = *App::Player();
    player.num_purchase = dollars > 0;
    player.lastItemPrice = player.total_purchased = dollars;
    player.last_purchase = DateTimeCheat::UtcNow().AddDays(-14);
    player.properties->LastCoinSpent = DateTimeCheat::UtcNow();
  }
};

TEST_F(PiggyTest, TheLastPurchaseAndTheLevelChooseTheOffer) {
  // The rows sit on both sides of the limits. At 3.98 dollars the player is Lapsed1, one cent more
  // makes Lapsed2, and 9 makes Lapsed3. Level 1124 is Low, 1125 to 1999 Mid and 2000 High, which
  // sets the target to 100, 230 or 450.
  const struct {
    float dollars;
    int level;
    const char* name;
    int target, coins, golden, discount;
  } cases[] = {{0, 1124, "Non-Buyer Low", 100, 720, 100, 67},
               {3.98f, 1125, "Lapsed1 Mid", 230, 720, 300, 33},
               {3.99f, 1999, "Lapsed2 Mid", 230, 2900, 700, 40},
               {8.99f, 2000, "Lapsed2 High", 450, 2900, 1200, 40},
               {9, 28, "Lapsed3 Low", 100, 9400, 1000, 50}};
  Begin(28);
  Meet();
  for (const auto& expected : cases) {
    BoughtLongAgo(expected.dollars);
    App::Player()->SetLevel(expected.level);
    // The offer is chosen when a cycle is set up, so a changed player shows only after this.
    piggy().HackReInit();
    EXPECT_EQ(piggy().PackageName, expected.name);
    EXPECT_EQ(piggy().goldCurrencyTarget, expected.target) << expected.name;
    EXPECT_EQ(piggy().CoinReward, Decimal(expected.coins)) << expected.name;
    EXPECT_EQ(piggy().GoldReward, expected.golden) << expected.name;
    EXPECT_EQ(piggy().Discount, expected.discount) << expected.name;
  }

  // The knob replaces the built-in offer for non-buyers, and the discount is read although it
  // comes as text.
  Do(R"(knob word_gameplay.pb_iap {"non": {"c": 800, "d_pc": "25", "g": {"l": 1}, "s": 2}})");
  BoughtLongAgo(0);
  piggy().HackReInit();
  EXPECT_EQ(piggy().CoinReward, Decimal(800));
  EXPECT_EQ(piggy().GoldReward, 2);
  EXPECT_EQ(piggy().Discount, 25);
}

TEST_F(PiggyTest, ABuyerGetsOneOnlyWhenLapsedAndShortOfCoins) {
  Begin(28);
  Meet();
  // Restores the baseline before it applies one change, so the cases do not add up. The credits
  // are not part of that baseline, which is why the case that raises them comes last.
  const auto offered = [](auto change) {
    BoughtLongAgo(1);
    change(*App::Player());
    piggy().HackReInit();
    return piggy().isTriggered;
  };
  EXPECT_TRUE(offered([](Player&) {}));
  // One day later means 13 days since the purchase, which is not yet lapsed.
  EXPECT_FALSE(offered([](Player& p) { p.last_purchase = p.last_purchase.AddDays(1); }));
  // Here the last coins were spent 14 days ago, so he is not short of them.
  EXPECT_FALSE(offered([](Player& p) { p.properties->LastCoinSpent = p.last_purchase; }));
  Do(R"(player {"credits": 3500})");
  EXPECT_FALSE(offered([](Player&) {}));
}

TEST_F(PiggyTest, ReadsBothFormsOfItsDataAndStaysAwayWhenTheyAreBroken) {
  Begin(28);
  // The short form gives the target as text, which is read as 300. The list and the word stand
  // where numbers belong, so the defaults 399 and 240 remain.
  Meet(R"(PiggyBank {"econ": {"st_ob": "300", "s_c": [1], "b_e_m": "x"}})");
  EXPECT_EQ(piggy().goldCurrencyTarget, 300);
  EXPECT_EQ(piggy().playerSpendLow, 399);
  EXPECT_EQ(piggy().bundleDurationMinutes, 240);
  // None of these may leave a handler behind: a damaged level table, a limit of 29 for a player at
  // 28, and targets of zero, which would be full from the start.
  for (const char* data :
       {R"(PiggyBank {"economy": {"levels": {"low": 5}}})", R"(PiggyBank {"econ": {"ul": 29}})",
        R"(PiggyBank {"economy": {"objective_golden": {"low": 0, "mid": 0, "high": 0}}})"}) {
    Do(Concat("event ", data));
    EXPECT_FALSE(PiggyBankHandler::Instance) << data;
  }
  Do(R"(event PiggyBankV2 {"event_duration_days": "long"})");
  EXPECT_FALSE(PiggyBankV2Handler::Instance);
}

TEST_F(PiggyTest, GoldenCurrencyWaitsUntilItIsSeenFallingIn) {
  Begin(28);
  Meet();
  // This is only pending: the button still says 0/100 after the restart, until a granted reward
  // opens the window that shows it falling in.
  events().OnAppleAwarded(60);
  ComeBack();
  EXPECT_EQ(Text("Events/Event"), "PIGGY BANK 0/100");

  events().OnDailyChallengeRewardGranted();
  // At 0.6 seconds the window is up but the meter has not moved. After another 1.1 it has arrived
  // at 60.
  Wait(0.6);
  EXPECT_EQ(Text("Filling/Meter"), "0/100");
  Wait(1.1);
  EXPECT_EQ(Text("Filling/Meter"), "60/100");
  Do("gone PiggyBankPopup");

  // 60 and 60 would make 120, but the target caps the gain at 100 and the window turns into the
  // offer.
  events().OnAppleAwarded(60);
  events().OnBonusGameGoldCurrencyRewardGranted();
  Do("until Buy");
  EXPECT_EQ(piggy().GoldCurrencyGained, 100);
  EXPECT_EQ(Text("Buy"), "OPEN $0.99");
  // Only the beginning is compared, because the last digit of the time left depends on how long
  // the test took.
  EXPECT_THAT(Text("Card/Time"), StartsWith("Deal ends in 11:5"));
  // A full bank takes nothing more, not even as pending.
  events().OnAppleAwarded(5);
  EXPECT_EQ(piggy().GoldCurrencyPending, 0);
}

TEST_F(PiggyTest, WhoClosesItEarlyIsToldOnlyWhatIsNewTheNextTime) {
  Begin(28);
  Meet();
  events().OnAppleAwarded(60);
  events().OnDailyChallengeRewardGranted();
  // Early enough to close the window while the meter still stands at its old value. The 60 must
  // count as gained all the same, so that the next window starts from 60/100 and announces only
  // the new 10.
  Wait(0.6);
  Dismiss();

  events().OnAppleAwarded(10);
  events().OnDailyChallengeRewardGranted();
  Wait(0.6);
  EXPECT_EQ(Text("Into/Gain"), "+10");
  EXPECT_EQ(Text("Filling/Meter"), "60/100");
}

TEST_F(PiggyTest, AFullOneExpiresAlsoWithItsWindowOpenAndThenRests) {
  Begin(28);
  Meet(R"(PiggyBank {"economy": {"feature_cool_days": 1}})");
  piggy().HackSetBundleReady();
  OpenFromLevel();
  // The deal runs out under the open window. It stays in sight with the time at zero, and a tap on
  // Buy must not reach the store.
  Do("clock +5h");
  Wait(1.1);
  EXPECT_EQ(Text("Card/Time"), "Deal ends in 00:00");
  Does("tap Buy");
  Wait(1);
  EXPECT_EQ(App::Player()->num_purchase, 0);
  EXPECT_FALSE(WordGameEventsController::EventsEnabled());

  ComeBack();
  EXPECT_TRUE(piggy().EventEnded);
  // The economy above sets a rest of one day, after which an empty bank introduces itself again.
  Do("clock +1d");
  ComeBack();
  EnterLevel();
  EXPECT_TRUE(piggy().IsToBeIntroduced());
  EXPECT_EQ(piggy().GoldCurrencyGained, 0);
}

TEST_F(PiggyTest, AFullOnePromisesNoMoreTimeThanItsRunHas) {
  Begin(28);
  // The run ends after 3600 seconds and has two hours of grace, three hours together. Two of them
  // pass before the bank is full, so the deal may promise about one hour, and the reminder has to
  // come before that.
  Do(R"(server POST /local/events {"type": "PiggyBank", "end": 3600, "grace_hours": 2})");
  Fetch();
  BeAsked();
  Dismiss();
  Do("clock +2h");
  piggy().HackSetBundleReady();
  EXPECT_NEAR((piggy().GetTimeEnd() - DateTimeCheat::UtcNow()).totalHours(), 1, 0.1);
  EXPECT_LT(Reminder("PB_REMINDER"), piggy().GetTimeEnd());
}

TEST_F(PiggyTest, OneThatExpiredWhileTheGameWasClosedRestsToo) {
  Begin(28);
  Meet();
  piggy().HackSetBundleReady();
  ComeBack();
  piggy().OnAppleAwarded(1);
  // Longer than the deal, which with these data starts just under twelve hours.
  Do("clock +13h");
  ComeBack();
  EXPECT_TRUE(piggy().EventEnded);
}

TEST_F(PiggyTest, ADamagedCycleOrThatOfAnEarlierRunStartsAfresh) {
  Begin(28);
  Meet();
  piggy().HackSetBundleAlmostReady();
  piggy().OnAppleAwarded(1);
  // A new run on the server. What the earlier one had gained or left pending must not be carried
  // over, so the sum of both is checked.
  Do(R"(server POST /local/events {"type": "PiggyBank"})");
  ComeBack();
  EnterLevel();
  EXPECT_EQ(piggy().GoldCurrencyGained + piggy().GoldCurrencyPending, 0);

  // One value of the wrong kind discards the whole record, including the trigger that could be
  // read. The bank then starts over with the usual 720 coins for a non-buyer.
  Prefs::SetString("pbEventData", R"({"pbCoinReward": "much", "pbIsTriggered": true})");
  ComeBack();
  EnterLevel();
  EXPECT_TRUE(piggy().IsToBeIntroduced());
  EXPECT_EQ(piggy().CoinReward, Decimal(720));
  EXPECT_TRUE(Logged("it does not fit :: key: \"pbCoinReward\""));
}

TEST_F(PiggyTest, WithoutNetworkOrPaymentItSaysSoAndComesBack) {
  Begin(28);
  Meet();
  piggy().HackSetBundleReady();
  // An empty DateTime means that no reminder is planned. A full bank plans one, and the purchase
  // at the end takes it back.
  EXPECT_NE(Reminder("PB_REMINDER"), DateTime());
  const Decimal before = Coins();
  OpenFromLevel();
  // Each trouble has to show its own message and then return to the offer, so that he can try
  // again without opening the bank anew.
  const std::pair<const char*, const char*> troubles[] = {{"offline on", "INTERNET REQUIRED"},
                                                          {"pay decline", "PURCHASE FAILED"}};
  for (const auto& [command, title] : troubles) {
    Do(command);
    Tap("Buy");
    Do("until WGMessagePopup");
    EXPECT_THAT(Text("WGMessagePopup"), HasSubstr(title));
    Do("offline off");
    Tap("\"OK\"");
    Do("until Buy");
  }
  EXPECT_TRUE(Logged("Failed purchase"));
  // Unlike a declined payment, a cancelled one shows no message and leaves the coins as they were.
  Do("pay cancel");
  Tap("Buy");
  Wait(1);
  EXPECT_FALSE(Sees("WGMessagePopup")) << "he has changed his mind";
  EXPECT_EQ(Coins(), before);

  Do("pay buy");
  Tap("Buy");
  // A second tap right after the first, which may find no button any more. One purchase, one
  // tracked line and 720 coins prove that it does not pay twice.
  Does("tap Buy");
  Do("gone PiggyBankPopup");
  EXPECT_EQ(Coins(), before + 720);
  EXPECT_EQ(App::Player()->num_purchase, 1);
  EXPECT_EQ(Lines("tracked purchase_piggy_nonbuyer").size(), 1u);
  EXPECT_EQ(Reminder("PB_REMINDER"), DateTime());
}

TEST_F(PiggyTest, APurchaseThatArrivesAtTheNextStartEndsItToo) {
  Begin(28);
  Meet();
  piggy().HackSetBundleReady();
  const Decimal before = Coins();
  OpenFromLevel();
  // The store keeps the answer back, so the purchase looks failed now and is delivered after the
  // restart.
  Do("pay hold");
  Tap("Buy");
  Do("until WGMessagePopup");
  EXPECT_TRUE(Logged("Failed purchase"));
  ComeBack();
  EXPECT_TRUE(Until([&] { return Coins() == before + 720; }));
  // The fresh purchase alone would also prevent a new offer. Ignoring its date shows that the
  // cycle itself has ended.
  PiggyBankHandler::HackIgnoreLastPurchaseDate();
  piggy().HackReInit();
  EXPECT_TRUE(piggy().EventEnded) << "it rests";
}

// ---- the tiered one ----

TEST_F(PiggyTest, TheAveragePurchaseChoosesTheTierAndUnboughtOnesWalkDown) {
  Begin(28);
  Meet("PiggyBankV2");
  // Sets up a new cycle without waiting for the rest after the last one and tells which tier it
  // got. Each call leaves the former bank unbought.
  const auto next = [] {
    PiggyBankV2Handler::HackResetFeatureCooldown();
    tiered().HackReInit();
    return tiered().packageTier;
  };
  // A player without purchases gets tier 1 at 29 days and tier 0 at 31. For buyers the average
  // decides: 14.98 dollars gives tier 4 and one cent more tier 5.
  const struct {
    float dollars;
    int daysOld, tier;
  } cases[] = {{0, 29, 1},    {0, 31, 0},     {0.99f, 31, 2},
               {3.99f, 1, 3}, {14.98f, 1, 4}, {14.99f, 1, 5}};
  for (const auto& expected : cases) {
    // Without this the walk down from the previous case would choose the tier instead of the
    // purchases.
    Prefs::DeleteKey("pbv2NextPiggyTier");
    BoughtLongAgo(expected.dollars);
    App::Player()->created_at = DateTimeCheat::UtcNow().AddDays(-expected.daysOld);
    EXPECT_EQ(next(), expected.tier) << expected.dollars;
  }
  // The last case ended at tier 5. Each unbought bank lowers the next by one, and tier 1 is the
  // floor.
  for (const int tier : {4, 3, 2, 1, 1}) EXPECT_EQ(next(), tier);
}

TEST_F(PiggyTest, TheTieredOneSellsWhatItHoldsAndLeavesTheOtherAlone) {
  Begin(28);
  Meet();
  Do("event PiggyBankV2");
  Wait(1);
  EXPECT_FALSE(Sees("PiggyBankV2Popup")) << "the other one has had the day";
  tiered().OnAppleAwarded(100);
  tiered().OnDailyChallengeRewardGranted();
  Wait(1);
  EXPECT_FALSE(Sees("PiggyBankV2Popup")) << "it has yet to introduce itself";
  // BeAsked clears only the mark for the visit. The introduction also waits for its turn among the
  // start requests, so that has to be forgotten too.
  Prefs::DeleteKey("start_requests");
  BeAsked();
  Do("until Sale/New");
  Dismiss();
  tiered().OnDailyChallengeRewardGranted();
  Do("until Filling");
  Do("gone PiggyBankV2Popup");
  tiered().OnAppleAwarded(9);

  const Decimal before = Coins();
  // The tiered bank can be bought before it is full: Sale/Max is missing, yet it sells the 674 it
  // holds. A bought one leaves no tier to walk down from.
  OpenFromLevel();
  EXPECT_EQ(Text("Sale/Bank/Amount"), "674");
  EXPECT_FALSE(Sees("Sale/Max"));
  Do("pay buy");
  Tap("Buy");
  Do("gone PiggyBankV2Popup");
  EXPECT_EQ(Coins(), before + 674);
  EXPECT_TRUE(tiered().EventEnded);
  EXPECT_FALSE(Prefs::HasKey("pbv2NextPiggyTier"));
  EXPECT_FALSE(piggy().EventEnded);
}

TEST_F(PiggyTest, APurchaseThatTheStoreHeldBackLeavesThePiggyOfTheNextRun) {
  Begin(28);
  Meet();
  piggy().HackSetBundleReady();
  const Decimal before = Coins();
  OpenFromLevel();
  Do("pay pending");
  Tap("Buy");
  Do("until WGMessagePopup");
  Tap("\"OK\"");
  // The payment is still pending when the first run is long over. Once it settles, the coins of
  // the old offer arrive, while the full bank of the new run stays for sale.
  Do("clock +15d");
  Meet();
  piggy().HackSetBundleReady();
  Do("pay settle");
  EXPECT_TRUE(Until([&] { return Coins() == before + 720; }));
  EXPECT_TRUE(piggy().IsRewardReadyToCollect());
  EXPECT_FALSE(piggy().EventCompleted());
}

TEST_F(PiggyTest, IntroducesItselfInTurnWithOtherRequests) {
  Begin(28);
  Meet();
  Do("event PiggyBankV2");
  const auto introduced = [&] {
    ComeBack();
    BeAsked();
    return Sees("PiggyBankV2Popup");
  };
  EXPECT_FALSE(introduced()) << "the other one has just been";
  Prefs::DeleteKey("start_requests");
  EXPECT_TRUE(introduced());
  EXPECT_FALSE(introduced());
}

TEST_F(PiggyTest, AnOfferThatNobodySawBeginsNoPause) {
  Begin(28);
  Meet();
  piggy().HackSetBundleReady();
  // The open menu keeps the offer from appearing, and an offer not shown must not start the pause.
  // The next finished level after a return therefore shows it, and only then does the one after
  // stay quiet.
  MetaGame().OpenPauseMenu();
  events().OnLevelComplete(1);
  Wait(2);
  EXPECT_FALSE(Sees("PiggyBankPopup"));
  GoTo(SceneType::Lobby);
  EnterLevel();
  events().OnLevelComplete(1);
  Do("until Buy");
  Dismiss();
  events().OnLevelComplete(1);
  Wait(2);
  EXPECT_FALSE(Sees("PiggyBankPopup"));
}

TEST_F(PiggyTest, InAQuizGameItComesOnceTheRewardsHaveFlown) {
  // In this game the end of the level alone does not open the offer. It waits for the notice that
  // the reward animation has finished.
  Choose(kGemGame);
  Begin(28);
  Do(R"(knob word_gameplay.pb_iap {"non": {"c": 8}})");
  Meet();
  piggy().HackSetBundleReady();
  events().OnLevelComplete(1);
  Wait(2);
  EXPECT_FALSE(Sees("PiggyBankPopup"));
  events().OnLevelCompleteRewardAnimFinished();
  Do("until Buy");
}

TEST_F(PiggyTest, ItsRowHasABarWhileATieredRunOnlyLingers) {
  Begin(28);
  Do(R"(server POST /local/events {"type": "PiggyBankV2", "start": -900, "end": -600})");
  Meet();
  // The tiered run ended ten minutes ago but its handler must still be there, or the button would
  // have no second event to list.
  ASSERT_TRUE(PiggyBankV2Handler::Instance);
  piggy().HackSetBundleAlmostReady();
  Wait(0.5);
  Tap("EventButton/Face");
  Do("until Rows/PiggyBank");
  // Almost ready is 99 of a target of 100.
  EXPECT_FLOAT_EQ(Scenes::FindAll<EventListItemContentPiggyBank>().at(0)->slider->value(), 0.99f);
}

TEST_F(PiggyTest, AFullTieredOneGreetsInTheLobbyOnceAndClosesWithItsCycle) {
  Begin(28);
  Meet("PiggyBankV2");
  tiered().HackSetBundleReady();
  GoTo(SceneType::Lobby);
  // Coming back after more than half an hour brings the full bank up in the lobby. The same
  // absence a second time must not.
  Do("leave +31m");
  Do("until Sale/Max");
  Wait(2);  // the three days begin as it comes in sight
  EXPECT_EQ(Text("Sale/Bank/Amount"), "1,435");
  EXPECT_THAT(Text("Card/Time"), testing::MatchesRegex("Deal ends in 2d 23h [0-9]+m"));
  Dismiss();
  Do("leave +31m");
  PassOtherWindows();
  EXPECT_FALSE(Sees("PiggyBankV2Popup"));

  Tap("Events/Event");
  Do("until Buy");
  // Runs past the three days while the window is open, which has to close by itself.
  Do("clock +3d");
  Do("gone PiggyBankV2Popup");
  ComeBack();
  EXPECT_TRUE(tiered().EventEnded) << "it rests";
}

// ---- from outside ----

using PlayedPiggyTest = PlayedEventTest;

TEST_F(PlayedPiggyTest, IsFilledByLevelsAndBoughtOnceThoughTheGameIsKilled) {
  Meet("PiggyBank", 28);
  Do({"knob word_gameplay.ac_l -1", "leave +3d"});  // it is for sale
  // Each round takes one action: it waits while the window fills, else tries to close something,
  // else starts a level, else solves it. The limit of 80 keeps a bank that never fills from
  // hanging the test, and the wait below then fails it.
  for (int step = 0; step < 80 && !Sees("Sale/Buy"); ++step) {
    if (!Sees("Filling") && !Does("on") && !Does("tap Play")) Does("solve");
    Does("wait 2");
  }
  Do({"until Sale/Buy"});

  Start();
  const int before = game->Number("Coins");
  Do({"until Events/Event", "wait 1", "tap Events/Event", "until Buy", "wait 1", "pay buy",
      "tap Buy", "gone Card/Close", "idle", "wait 1", "idle"});
  // Starting again right after the purchase shows whether it was kept: 720 coins once, and no bank
  // left to open.
  Start();
  Do({"wait 2"});
  EXPECT_EQ(game->Number("Coins"), before + 720);
  EXPECT_FALSE(Does("tap Events/Event"));
}

TEST(PiggyRecords, KeepTheirForm) {
  // Pins the keys and value forms of the saved progress. A renamed key would lose the bank of a
  // player who updates the game.
  ExpectOwnKept<PiggyBankHandler>(
      R"({"pbCurrencyGained":7,"pbCurrencyPending":3,"pbCurrencyTarget":230,)"
      R"("pbExpireTime":"2027-03-10T10:00:00Z","pbPackageID":"id_piggy_bank_tier1",)"
      R"("pbCoinReward":1500,"pbGoldReward":40,"pbPackageName":"Lapsed2 Mid",)"
      R"("pbIsTriggered":true})");
  ExpectOwnKept<PiggyBankV2Handler>(
      R"({"pbv2CurrencyGained":7,"pbv2CurrencyPending":3,"pbv2ExpireTime":"2027-03-10T10:00:00Z",)"
      R"("pbv2PackageTier":2,"pbv2IsTriggered":true})");
}
