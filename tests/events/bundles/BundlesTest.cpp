/*
 * Drives the limited-time bundles through schedule, store, popup and saved state, with the clock
 * and the knobs set by text commands. Most tests begin a game, move the clock or change the
 * schedule, then read both the screen and the manager's own figures, so that the two must agree.
 * Two extra games are registered here, one with a board event and one on the older knobs, and
 * their dice and card rewards land in plain counters. The last tests use a game that is really
 * stopped and started, and pin the saved form of the status.
 */
#include "app/Features.h"
#include "app/GameTypes.h"
#include "app/Rewards.h"
#include "app/support/DateTimeCheat.h"
#include "economy/catalogue/PackagesManager.h"
#include "economy/counters/CounterHooks.h"
#include "economy/golden/VazezeZudozaZuvivir.h"
#include "events/bundles/LimitedTimeBundlesManager.h"
#include "events/frame/LiveEvent.h"
#include "events/frame/WordGameEventsController.h"
#include "tests/economy/store/ShopperTest.h"
#include "tests/events/frame/KeptRecord.h"
#include "tests/support/PlayedTest.h"
#include "tests/words/Kept.h"
#include "words/behaviours/LXQBehaviors.h"
#include "words/flow/FlowHooks.h"

using Bundles = LimitedTimeBundlesManager;
using testing::HasSubstr;

namespace {

constexpr std::string_view kPopup = "LimitedTimeBundlesPopup", kMedium = "id_bundles5";

// A game with the alphabet, pet cards and the board event.
struct FullGame : LXQMetaGameBehavior {
  bool CanAccessLimitedTimeBundles() const override { return true; }
};
// Differs from FullGame only in refusing the second version, which moves it to the separate lt_sb
// knob.
struct OldGame : FullGame {
  bool LTB_V2() const override { return false; }
};
// Registered at namespace scope, so both games exist before a test can choose one of them.
const GameTypes::Entry games[] = {
    GameTypes::Entry(
        {.id = GameId::Keelspar, .metaGameBehavior = GameTypes::Make<MetaGameBehavior, FullGame>}),
    GameTypes::Entry(
        {.id = GameId::Savorleaf, .metaGameBehavior = GameTypes::Make<MetaGameBehavior, OldGame>})};
constexpr Games kFull{GameId::Keelspar};

int dice, cards;
// Dice and cards from a purchase are added up here instead of going to real features, so a test
// can compare exact amounts.
const Rewards::Kind kinds[] = {
    {kFull,
     "dice_rolls",
     [](const Decimal& amount, const Rewards::Reason&) { dice += amount.ToInt(); },
     {}},
    {kFull,
     "pet_cards",
     [](const Decimal& amount, const Rewards::Reason&) { cards += amount.ToInt(); },
     {}}};
// The end at 18:00 is deliberate: it falls inside a day, which lets a test tell whole days from
// the event's own end.
struct BoardEvent : WGEventHandler {
  DateTime GetTimeStart() override { return {2027, 3, 4}; }
  DateTime GetTimeEnd() override { return {2027, 3, 9, 18}; }
};
const LiveEvent<BoardEvent> board(kFull, {.type = "SnakesAndLadders"});
const Answer diceBalance(kFull, CounterHooks::Get().diceRolls, [] { return dice; });
// Gives 0 while the board event has a handler and -1 otherwise, so the feature follows the event
// without a state of its own.
const Feature diceRolls(kFull, "diceRolls", [] {
  return WordGameEventsController::HandlerOf("SnakesAndLadders") ? 0 : -1;
});

const Feature alphabet(kFull, "alphabet");

class BundlesTest : public ShopperTest {
 protected:
  // The counters are globals and outlive a test, so each fixture clears them before its test runs.
  BundlesTest() : ShopperTest(GameId::Pocketril) { dice = cards = 0; }

  static Bundles& bundles() { return *Bundles::Instance(); }
  void Knobs(std::string_view knobs) { Do(Concat("knob word_gameplay.lt_sb_v2 ", knobs)); }
  static void Open(std::string_view window = kPopup) {
    MetaGame().ShowWindow(window);
    Wait(0.6);
  }
  // The game must be chosen before Begin, and the event can be started only in a running game.
  void BeginWithDice() {
    Choose(GameId::Keelspar);
    Begin(40);
    Do("event SnakesAndLadders {}");
  }
};

// The start is exclusive and the end inclusive: with 7 days from 1 December, midnight of the 1st
// is outside, midnight of the 8th is inside and one second later is outside. ToString drops the
// leading zero of the day, and purchase counts are saved under a key of this form.
TEST(LimitedTimeframeTest, BeginsAfterItsStartAndIncludesItsEnd) {
  const LimitedTimeframe frame("12/01/2026", "7");
  EXPECT_EQ(frame.ToString(), "12/1/2026-7d");
  EXPECT_FALSE(frame.IsWithinTimeFrame({2026, 12, 1}));
  EXPECT_TRUE(frame.IsWithinTimeFrame({2026, 12, 8}));
  EXPECT_FALSE(frame.IsWithinTimeFrame({2026, 12, 8, 0, 0, 1}));
}

// Five days on sale, then two off, counted from Wednesday 3 March 2027. 5 June 2041 is 5208 days
// later, exactly 744 weeks, so it opens a new offer, while the day before lies in the gap.
TEST_F(BundlesTest, TheShippedScheduleRepeatsForEver) {
  Begin();
  for (const auto& [day, onSale] : {std::pair{"2027-03-07", true},
                                    {"2027-03-08", false},
                                    {"2027-03-10", true},
                                    {"2041-06-04", false},
                                    {"2041-06-05", true}}) {
    Do(Concat("clock ", day, "T12:00:00Z"));
    Restart();
    Settle();
    EXPECT_EQ(Bundles::HaveBundlesToShow(), onSale) << day;
  }
}

// An unreadable value leaves the earlier one standing: "many" keeps the cap at 5. In the schedule
// the null and the unreadable date are passed over, and the third entry still counts: one day from
// 8 March ends on the 9th.
TEST_F(BundlesTest, KnobsReplaceTheScheduleAndKeepWhatTheyCannotSay) {
  Begin();
  Do("clock +4d");
  Knobs(
      R"({"sb_pc": "many", "sch": [null, {"d": "soon", "du": "2"}, {"d": "03/08/2027", "du": "1"}]})");
  EXPECT_TRUE(Logged("LimitedTimeframe failed to parse soon"));
  EXPECT_EQ(Bundles::GetCurrentOfferEndTime(), DateTime(2027, 3, 9));
  EXPECT_EQ(Bundles::GetAvailableBundles()[kMedium]["sb_pc"].Int(), 5);
}

// The countdown of just under 84 hours places the start of the test at noon on 4 March, with the
// offer ending at midnight on the 8th. With the cap at 2, the first purchase shows 1/2 and the
// held one uses up the rest, so the card leaves the store until the next week's frame.
TEST_F(BundlesTest, TheStoreSellsWhatTheCardShowsUpToTheCapOfEachFrame) {
  Begin();
  Knobs(R"({"sb_pc": 2})");
  const int coins = Coins(), gems = player().gems(), food = player().food();
  OpenStore();
  EXPECT_THAT(Text("bundles"), HasSubstr("GET 40% MORE FREE! 83:59:"));
  Buy("BuyBundle");
  Wait(4);
  EXPECT_THAT(Text("bundles"), HasSubstr("1,500 3 8 $14.99 Limited Purchase 1/2 $9.99"));
  EXPECT_EQ(std::tuple(Coins() - coins, player().gems() - gems, player().food() - food),
            std::tuple(1500, 3, 8));

  Buy("BuyBundle", "hold");  // it comes at the next start, with no card in sight
  StartAgain();
  EXPECT_EQ(Coins(), coins + 3000);
  OpenStore();
  EXPECT_FALSE(Sees("bundles"));
  Do("clock +7d");
  EXPECT_TRUE(Bundles::HaveBundlesToShow());
}

// Level 35 gets neither popup nor lobby entry, and level 36 gets the popup. The count of levels
// since then survives a restart, and a new frame sets the number of showings back to 0.
TEST_F(BundlesTest, ThePopupComesEveryTenLevelsAndEightTimesAnOffer) {
  Begin(35);
  EXPECT_FALSE(bundles().ShouldShowBundlesPopup() || Sees("BundlesEntry"));
  player().SetLevel(36);
  Enter(SceneType::Game);
  Wait(1);
  PassWindows(kPopup);
  ASSERT_TRUE(Sees(kPopup));
  Tap("Card/Close");
  PassWindows();
  VazezeZudozaZuvivir::Instance()->SetGoldenAppleFtuxShown();
  Do("solve");
  Wait(3);
  Restart();
  Settle();
  EXPECT_EQ(bundles().Status().LevelsSincePopupShown, 1);
  // One level is already counted, so nine more calls bring it to 10. The check inside the loop
  // runs at 1 to 9, where the popup must still stay away.
  for (int levels = 1; levels < 10; ++levels) {
    EXPECT_FALSE(bundles().ShouldShowBundlesPopup());
    bundles().OnLevelComplete();
  }
  EXPECT_TRUE(bundles().ShouldShowBundlesPopup());
  bundles().Status().TimesPopupShown = 8;
  EXPECT_FALSE(bundles().ShouldShowBundlesPopup());
  Do("clock +7d");
  EXPECT_EQ(bundles().Status().TimesPopupShown, 0);
}

// The old integer setting is carried over into the status and its key removed, so it cannot be
// read in twice. The broken purchase text is dropped, and the next count writes a fresh record
// under the current frame, 3 March plus 5 days.
TEST_F(BundlesTest, OldAndDamagedSavesCostOnlyThemselves) {
  Prefs::SetInt("ltb_popup_lvl", 7);
  Prefs::SetString("ltb_purchases", "[1");
  Begin();
  EXPECT_EQ(bundles().Status().LevelsSincePopupShown, 7);
  EXPECT_FALSE(Prefs::HasKey("ltb_popup_lvl"));
  Bundles::AddBundlePurchaseCountForTimeFrame(kMedium);
  EXPECT_EQ(Prefs::GetString("ltb_purchases"), R"({"3/3/2027-5d":{"id_bundles5":1}})");
}

TEST_F(BundlesTest, ThePopupOutlastsTroubleAndSellsOnce) {
  Begin(40);
  const int before = Coins();
  Tap("BundlesEntry");
  Wait(0.6);
  // Both rounds decline the payment, but offline the player is told about the connection instead.
  // The popup has to survive each message, since the next round taps the same button again.
  for (const auto& [offline, message] :
       {std::pair{"on", "INTERNET REQUIRED"}, {"off", "PURCHASE FAILED"}}) {
    Do(Concat("offline ", offline));
    Buy("BuyBundle", "decline");
    Wait(0.8);
    EXPECT_THAT(Text("WGMessagePopup"), HasSubstr(message));
    Tap("First");
    Wait(1);
  }
  Buy("BuyBundle");
  // The result is ignored because the button may already be gone. What matters is that no second
  // billing sheet opens and the coins rise by 1500 once.
  Does("tap BuyBundle");  // while the goods fly
  Do(Concat("gone ", kPopup));
  Settle();
  EXPECT_FALSE(Sees("BillingSheet"));
  EXPECT_EQ(Coins(), before + 1500);
}

// Four days on is noon of 8 March, after the end, so popup and entry go. Three more days reach 11
// March, inside the next offer, and another four pass its end on the 15th. The last tap follows
// without a wait, so the sale itself has to check the time.
TEST_F(BundlesTest, NothingIsSoldAfterTheEnd) {
  Begin(40);
  Open();
  Do("clock +4d");
  Wait(1.5);
  EXPECT_FALSE(Sees(kPopup) || Sees("BundlesEntry"));
  Do("clock +3d");
  OpenStore();
  Do("clock +4d");
  Buy("BuyBundle");
  EXPECT_FALSE(Sees("bundles"));
  EXPECT_EQ(player().num_purchase, 0);
}

TEST_F(BundlesTest, TheyLeaveTheOpenStoreAtTheEnd) {
  Begin(40);
  OpenStore();
  EXPECT_TRUE(Sees("BuyBundle"));
  Do("clock +4d");
  Wait(1.5);
  EXPECT_FALSE(Sees("BuyBundle") || Sees("LimitedTimeBundlesHeader"));
}

// Exactly one week later the same time remains, so the header must read as before. The last three
// characters are left out, as the seconds run on between the two readings.
TEST_F(BundlesTest, AStoreThatStaysOpenCountsDownTheNextOffer) {
  Begin(40);
  OpenStore();
  const std::string before = Text("LimitedTimeBundlesHeader");
  Do("clock +7d");
  Wait(1.5);
  EXPECT_TRUE(Sees("BuyBundle"));
  EXPECT_EQ(Text("LimitedTimeBundlesHeader").substr(0, before.size() - 3),
            before.substr(0, before.size() - 3));  // but for the seconds
}

// Thirty days from 1 March end on the 31st, about 636 hours away. The open store must pick up the
// new end by itself, and an empty schedule must take the bundles off its shelves.
TEST_F(BundlesTest, AnOpenStoreFollowsAnOfferWhoseEndIsMoved) {
  Begin(40);
  OpenStore();
  Knobs(R"({"sch": [{"d": "03/01/2027", "du": "30"}]})");
  Wait(1.5);
  const TimeSpan left = Bundles::GetCurrentOfferEndTime() - DateTimeCheat::Now();
  EXPECT_THAT(Text("LimitedTimeBundlesHeader"), HasSubstr(Concat(int(left.totalHours()), ":")));
  Knobs(R"({"sch": []})");
  Wait(1.5);
  EXPECT_FALSE(Sees("BuyBundle") || Sees("LimitedTimeBundlesHeader"));
}

// The bundles have about 84 hours left. Against a starter offer of 100 hours they take the place
// in the lobby, and against one of 24 hours they give it up.
TEST_F(BundlesTest, TheLobbyShowsTheOfferThatEndsSoonest) {
  Begin(37);
  player().SetLevel(38);
  Knobs(R"({"b_pul": 20})");
  Do(R"(knob word_gameplay.s_p {"lvl": 38, "t": 100})");
  Wait(0.5);
  EXPECT_TRUE(Sees("BundlesEntry") && !Sees("StarterEntry"));
  Do(R"(knob word_gameplay.s_p {"lvl": 38, "t": 24})");
  Wait(0.5);
  EXPECT_TRUE(Sees("StarterEntry") && !Sees("BundlesEntry"));
}

// On 8 March the weekly offer is over and the dice bundle alone remains. The event runs until
// 18:00 on the 9th, but the bundle ends at that day's midnight, so at noon it is no longer
// offered.
TEST_F(BundlesTest, TheDiceBundleFollowsTheWholeDaysOfTheBoardEvent) {
  BeginWithDice();
  Open();
  EXPECT_THAT(Text(kPopup), HasSubstr("SNAKES & LADDERS BUNDLE 240 40 1 3 $14.99 $9.99 40% MORE"));
  Tap("Card/Close");
  Do("clock 2027-03-08T12:00:00Z");
  EXPECT_EQ(Bundles::GetAvailableBundles().size(), 1u);
  EXPECT_EQ(Bundles::GetCurrentOfferEndTime(), DateTime(2027, 3, 9));
  Do("clock 2027-03-09T12:00:00Z");
  EXPECT_FALSE(Bundles::HaveBundlesToShow());
}

// The popup is due at ten levels, and buying the bundle in the dice store ends that. A declined
// payment leaves the store usable, as the second tap proves.
TEST_F(BundlesTest, TheDiceBundleIsSoldAmongTheDiceAndEndsThePopups) {
  BeginWithDice();
  bundles().Status().LevelsSincePopupShown = 10;
  EXPECT_TRUE(bundles().ShouldShowBundlesPopup());
  Open("WGStore_DicePacksPopup");
  Buy("BuyBundle", "decline");
  Wait(0.8);
  EXPECT_THAT(Text("WGMessagePopup"), HasSubstr("PURCHASE FAILED"));
  Tap("First");
  Wait(1);
  Buy("BuyBundle");
  Wait(5);
  EXPECT_EQ(std::pair(dice, cards), std::pair(40, 3));
  EXPECT_TRUE(Sees("WGStore_DicePacksPopup"));
  EXPECT_FALSE(bundles().ShouldShowBundlesPopup());
}

// The replaced roll returns the first letter of the rarity, repeated by its count, so the outcome
// is fixed. Two common and one rare give C, C, R, with the common ones first although the rare
// count was set first.
TEST_F(BundlesTest, WithTheAlphabetLettersAreDrawnAndTheStoreCloses) {
  Choose(GameId::Keelspar);
  Begin();
  const Kept kept{Bundles::RollLettersForRarity()};
  Bundles::RollLettersForRarity().answer = [](std::string_view rarity, int count) {
    return Bundles::Letters(static_cast<size_t>(count), std::string(rarity.substr(0, 1)));
  };
  PackagesManager::Amend(kMedium, "RARE", 1);
  PackagesManager::Amend(kMedium, "COMMON", 2);
  OpenStore();
  Buy("BuyBundle");
  Do("gone CloseStore");
  EXPECT_EQ(*Bundles::RollLetters(kMedium), (Bundles::Letters{"C", "C", "R"}));
}

// The cap of 9 in the newer knob has no effect here. The older knob's m_bc of 3 appears under
// sb_pc, the key shared by both versions, and lvls of 1 makes the popup due after a single level.
TEST_F(BundlesTest, TheFirstVersionHasKnobsOfItsOwn) {
  Choose(GameId::Savorleaf);
  Begin(10);
  Knobs(R"({"sb_pc": 9})");
  Do(R"(knob word_gameplay.lt_sb {"lvls": 1, "m_bc": 3})");
  EXPECT_EQ(Bundles::GetAvailableBundles()[kMedium]["sb_pc"].Int(), 3);
  EXPECT_FALSE(bundles().ShouldShowBundlesPopup());
  bundles().OnLevelComplete();
  EXPECT_TRUE(bundles().ShouldShowBundlesPopup());
}

using PlayedBundlesTest = PlayedTest;

// The payment is held when the game stops, so the goods can arrive only at a later start.
TEST_F(PlayedBundlesTest, ABundleThatWasPaidBeforeAKillComesOnceAndCounts) {
  WithoutDailyWindows(server());
  Start("--game Pocketril --clock 2027-03-04T12:00:00Z");
  Do({"until Play", "idle", R"(player {"level": 40, "credits": 100})", "until BundlesEntry"});
  Run({"wait 2", "tap BundlesEntry"});
  const int before = Coins();
  Do({"until BuyBundle", "wait 0.6", "pay hold", "tap BuyBundle", "idle", "wait 0.5", "idle",
      "wait 0.5", "errors"});
  // The first start delivers the purchase. The second shows that it is not delivered again, as the
  // coins stay at 1500 above the starting sum.
  for (int start = 0; start < 2; ++start) {
    Start("--game Pocketril");
    Do({"until Play", "idle", "wait 3", "idle"});
    EXPECT_EQ(Coins(), before + 1500);
  }
  Run({"tap StoreEntry", "until BuyBundle", "wait 0.5"});
  EXPECT_EQ(game->Text("Limit"), "Limited Purchase 1/5");
}

}  // namespace

// Players' saves hold these keys, so renaming one would lose what was stored under it.
TEST(BundlesRecord, KeepsItsForm) {
  ExpectKept<LimitedTimeBundlesStatus>(R"({"end":"2027-03-10T10:00:00Z","lvl":1,"shown":2})");
}
