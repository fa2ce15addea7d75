/*
 * Tests the season pass, from the table that turns played levels into tiers to the popup that
 * sells the pass and hands out rewards. Levels count from the player's level at the start of the
 * season; UpdateProgress turns them into a tier, and ClaimAward pays each tier once per column,
 * the second column only with the pass. Many tests kill the game, move the clock or change what
 * the server holds, because claims, pass and receipts must come through all of that. The handler,
 * the player and the provider of pet cards are global and shared by the fixture's tests.
 */
#include "app/due/Receipts.h"
#include "app/due/Winnings.h"
#include "app/player/Prefs.h"
#include "common/Localization.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "common/meters/TweenCoinsText.h"
#include "economy/catalogue/StoreConfig.h"
#include "engine/data/Clock.h"
#include "engine/data/Random.h"
#include "events/season/SeasonPassEventHandler.h"
#include "events/season/SeasonPassEventPopup.h"
#include "events/season/SeasonPassTierUI.h"
#include "tests/events/frame/EventsTest.h"
#include "tests/events/frame/KeptRecord.h"
#include "tests/events/frame/PlayedEventTest.h"
#include "words/hints/HintPrice.h"

#include <set>

using Handler = SeasonPassEventHandler;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Pair;
using testing::UnorderedElementsAre;
using enum SeasonItem;

class SeasonPassTest : public EventsTest {
 protected:
  // Tests put the address of their own pets into the global provider. Resetting it here gives the
  // next test a game without pets again.
  ~SeasonPassTest() override { PetCardRewards::Provider().answer = nullptr; }

  // At level 24, with a season of which so many levels are played.
  void Meet(int levels = 0) {
    // The season must begin before the level is raised, because it notes the level it starts at.
    // Meet(18) starts at 24 and ends at 42, which makes 18 played levels and tier 3.
    Begin(24);
    Do("event SeasonPass");
    Do(Concat(R"(player {"level": )", 24 + levels, "}"));
    season().UpdateProgress();
  }
  static Handler& season() { return *Handler::Instance; }
  static Decimal Balance() { return App::Player()->credits(); }

  void Open() {
    Tap("Events/Event");
    Do("until SeasonPassEventPopup");
    Wait(2.5);
  }
  void TapBuy() {
    Tap("ShowPass");
    Wait(0.5);
    Tap("Offer/Buy");
  }
  // As it comes along with the save.
  static void BuyElsewhere(std::string_view token, std::string_view season) {
    PurchaseModel pass = *PurchaseModel::Of(Handler::SEASON_PLUAS_PASS_ID);
    pass.Sku = StoreConfig::Current().GetSku(pass.id).value();
    Receipts::ComeFrom(Json().Set(token, pass.Encode()));
    SettledIds("season_passes_paid").Add(Concat("receipt ", token));
    SettledIds("seasons_with_pass").Add(season);
  }
  void PutOnServer(std::string_view progress) {
    // The device gets time to finish its own sending first, so that the progress put here is the
    // last the server hears. The idling afterwards lets the update arrive.
    Wait(1);
    Do("idle");
    feed().PutUpdate(season().myEvent->id, JsonOf(progress));
    Do("idle");
  }
};

TEST(SeasonPassEconTest, LevelsMakeTiers) {
  const SeasonPassEcon econ;
  // The first ten tiers take 6 levels each, the next ten 12 and the last ten 20, which makes 60,
  // 180 and 380 in all. One level short stays on the tier below, and beyond 380 the tier stays at
  // 30.
  for (const auto& [levels, tier] : std::initializer_list<std::pair<int, int>>{{0, 0},
                                                                               {59, 9},
                                                                               {60, 10},
                                                                               {71, 10},
                                                                               {72, 11},
                                                                               {180, 20},
                                                                               {379, 29},
                                                                               {380, 30},
                                                                               {999, 30}})
    EXPECT_EQ(econ.TierAfter(levels), tier) << levels;
  EXPECT_EQ(econ.TotalLevelsForTier(3), 18);
  EXPECT_EQ(econ.LevelsForTier(11), 12);
}

TEST_F(SeasonPassTest, WhoPlaysThreeLevelsADayGetsHalfwayUp) {
  const SeasonPassEcon econ = SeasonPassEcon::Load(true);
  EXPECT_EQ(econ.tiers.size(), 31u);
  // Three levels a day over 28 days are 84. The default steps would give only tier 12 for that, 60
  // levels for ten tiers and 24 for two more, so the loaded table has to climb faster.
  EXPECT_GE(econ.TierAfter(3 * 28), 14);
}

TEST(SeasonPassRowTest, PicturesGrowWithTheAmount) {
  using Row = SeasonPassTierUI;
  const struct {
    SeasonItem item;
    int amount;
    bool isPass;
    // Neighbouring amounts mark where a picture changes: 225 coins get the next one, and so do 126
    // apples. Two cards look different in the pass column than in the free one.
    Row::RewardIcons icon;
  } cases[] = {{SeasonItem::Coins, 99, false, Row::coin_1},
               {SeasonItem::Coins, 224, false, Row::coin_3},
               {SeasonItem::Coins, 225, false, Row::coin_4},
               {Cards, 2, false, Row::petCard_1},
               {Cards, 2, true, Row::petCard_2},
               {GoldenCurrency, 125, true, Row::apple_1},
               {GoldenCurrency, 126, true, Row::apple_2},
               {TreasureChest, 2, true, Row::chest_silver}};
  for (const auto& c : cases) EXPECT_EQ(Row::GetTierIcon(c.item, c.amount, c.isPass), c.icon);
}

TEST(SeasonPassProgressionTest, ClaimsTravelAsBitsAndAreNeverTakenBack) {
  SeasonPassProgression progress;
  // Tier 31 does not exist and is dropped. Tiers 0, 1 and 30 set their bits, which gives 2 to the
  // power of 30, plus 3.
  for (const int tier : {0, 1, 30, 31}) progress.Collect(tier, false);
  EXPECT_EQ(progress.EncodeProgression(false), (1 << 30) + 3);
  EXPECT_EQ(progress.EncodeProgression(true), 0);
  // Decoding adds to what is already claimed: 4 brings tier 2 and the long number tier 3, while
  // its bit 40 is ignored. Text and negative numbers change nothing, though -1 would have every
  // bit set.
  for (const char* bits : {"4", "1099511627784", "none", "-1"})  // the second: bits 40 and 3
    progress.DecodeProgression(false, bits);
  EXPECT_THAT(progress.freeAwardsCollected, UnorderedElementsAre(0, 1, 2, 3, 30));
}

TEST_F(SeasonPassTest, OnlyWhatIsReachedAndNotYetClaimedIsPaid) {
  Meet(6);
  const Decimal before = Balance();
  EXPECT_THAT(season().ClaimAward(0, false), ElementsAre(Pair(SeasonItem::Coins, 50)));
  // In turn: claimed already, no pass, not reached yet, and a tier off either end of the table.
  // None of them may pay, so the balance moves by the first 50 alone.
  for (const auto& [tier, isPass] :
       {std::pair(0, false), {0, true}, {2, false}, {-1, false}, {31, false}})
    EXPECT_TRUE(season().ClaimAward(tier, isPass).empty()) << tier;
  EXPECT_EQ(Balance(), before + 50);
  EXPECT_THAT(Do("tracked"), HasSubstr("Season Event Free Reward"));
}

TEST_F(SeasonPassTest, GoesOnWhenAWrongClockHadHandedOverItsPrizes) {
  Meet(18);
  season().progression.hasPass = true;
  season().UpdateProgress();
  Frame();
  const GameEventV2& run = *season().myEvent;
  // Hands over the prizes of this run under the name it is known by, as if the season had ended,
  // and does so while it is still running.
  ASSERT_TRUE(Winnings::Give(Concat("SeasonPass ", run.id, " ", run.serverTimestamp)));
  ComeBack();
  ASSERT_TRUE(Handler::Instance);
  EXPECT_TRUE(season().progression.hasPass);
  EXPECT_TRUE(season().Owes().things.empty()) << "he has it";
  Do(R"(player {"level": 60})");
  season().UpdateProgress();
  // The player is now 36 levels into the season instead of 18, so the tiers reached since the
  // handover are owed. A restart must come to the same list, neither longer nor shorter.
  const WonPrize more = season().Owes();
  EXPECT_FALSE(more.things.empty());
  ComeBack();
  EXPECT_EQ(season().Owes(), more);
}

// The server's clock was wrong, too.
TEST_F(SeasonPassTest, GoesOnWhenTheNextOneHadBegun) {
  Begin(60);
  Do("event calendar");
  ComeBack();
  // Each change of the clock is followed by a restart, so the season is worked out afresh from
  // what is stored.
  const auto setClock = [this](DateTime time) {
    Do("clock " + ToText(time));
    ComeBack();
  };
  const DateTime now = Clock::utcNow();
  const int running = season().myEvent->id;
  season().progression.hasPass = true;
  Do(R"(player {"level": 66})");
  season().UpdateProgress();
  const std::string prize = season().run;
  // The first time the next season begins, the prize of this one is still to be given. The second
  // time it has been given already, and Give must refuse it.
  for (const bool isOwed : {true, false}) {
    setClock(now.AddDays(30));
    EXPECT_NE(season().myEvent->id, running);
    EXPECT_FALSE(season().progression.hasPass);
    EXPECT_EQ(Winnings::Give(prize), isOwed);
    setClock(now);
    EXPECT_EQ(season().myEvent->id, running);
    EXPECT_TRUE(season().progression.hasPass);
    // The season goes on from the level it first began at. Had it started anew it would say 66,
    // and the six levels played would be lost.
    EXPECT_EQ(season().progression.initLevel, 60);
    EXPECT_TRUE(season().Owes().things.empty()) << "he has it";
  }
}

TEST_F(SeasonPassTest, AChestGivesCoinsApplesAndCardsOneAfterAnother) {
  // A local struct can't reach ordinary variables of its function, so these are static. They would
  // keep their values if the test were repeated, hence the reset below.
  static int cardsGiven;
  static bool cardsShown;
  static const struct : PetCardRewards {
    std::string GetRandomPet() const override { return "Rex"; }
    void RewardPetCards(int amount, std::string_view, std::string_view, std::string_view,
                        const Json&) const override {
      cardsGiven += amount;
    }
    void Show(const Cards&, SceneObject&, Action) const override { cardsShown = true; }
    PetCardCounter* MakeCounter(SceneObject&) const override { return nullptr; }
  } pets;
  cardsGiven = 0, cardsShown = false;
  PetCardRewards::Provider().answer = []() -> const PetCardRewards* { return &pets; };
  Meet(120);
  const Decimal before = Balance();
  const int apples = App::Player()->stars();
  Open();
  Tap("Tier20/Content/Free/Icon");
  EXPECT_EQ(Text("Tooltip"), "x180 Coins\nx2 Cards\nx80 Golden Apples");
  Tap("Tier20/Content/Free/Claim");
  // Coins, apples and cards are booked at once by the tap. Only the showing takes its time, with
  // the cards coming after the rest.
  EXPECT_EQ(Balance(), before + 180);
  EXPECT_EQ(App::Player()->stars(), apples + 80);
  EXPECT_EQ(cardsGiven, 2);
  Wait(1);
  EXPECT_FALSE(cardsShown);
  EXPECT_TRUE(Until([] { return cardsShown; }));
}

TEST_F(SeasonPassTest, ItsCardsAreOfTheSamePetsOnEachDevice) {
  static std::string drawn;
  static const struct : PetCardRewards {
    // Out of a million names, two equal draws by chance are next to impossible. If both claims
    // name the same pets, the draw depends on the season and the tier and not on the moment.
    std::string GetRandomPet() const override { return ToText(Random().Below(1'000'000)); }
    void RewardPetCards(int, std::string_view pet, std::string_view, std::string_view,
                        const Json&) const override {
      drawn += Concat(pet, " ");
    }
    void Show(const Cards&, SceneObject&, Action) const override {}
    PetCardCounter* MakeCounter(SceneObject&) const override { return nullptr; }
  } pets;
  PetCardRewards::Provider().answer = []() -> const PetCardRewards* { return &pets; };
  Meet(180);
  const auto claim = [] {
    season().progression.freeAwardsCollected.clear();  // the other one has not heard of it
    season().ClaimAward(20, false);
    // Returns the pets drawn by this claim and empties the text for the next one.
    return std::exchange(drawn, {});
  };
  const std::string here = claim();
  EXPECT_NE(here, "");
  EXPECT_EQ(claim(), here);
}

TEST_F(SeasonPassTest, TheCounterOnlyRisesForPrizesClaimedInQuickSuccession) {
  Meet(380);
  season().progression.hasPass = true;
  Open();
  // The three taps follow each other without a wait, so their coin animations overlap. Each must
  // count on from where the counter stands and not from an older balance.
  for (const char* prize : {"Tier29/Content/Free", "Tier29/Content/Plus", "Tier30/Content/Free"})
    Tap(Concat(prize, "/Claim"));
  const auto* const popup = Scenes::FindAll<SeasonPassEventPopup>().at(0);
  Decimal shown;
  for (int i = 0; i < 100; ++i) {
    Wait(0.1);
    // Stores the new reading and returns the previous one, so each tenth of a second is compared
    // with the one before. Ten seconds are enough to arrive at the full balance.
    const Decimal before =
        std::exchange(shown, popup->coinsAnimControl->statViewTextTween->CurrentTextValue());
    ASSERT_GE(shown, before);
  }
  EXPECT_EQ(shown, Balance());
}

TEST_F(SeasonPassTest, WithoutPetsNoRewardIsLostAndClaimingAllCompletesTheSeason) {
  Meet(400);
  EXPECT_EQ(season().GetGameButtonText(), "10/10");
  season().progression.hasPass = true;
  // The fixture has no pets here, so a tier of cards must give something else instead of nothing.
  // The pass stays active up to the last tier and ends only when both columns are claimed.
  for (int tier = 0; tier <= 30; ++tier) {
    EXPECT_TRUE(Handler::IsPlusPassActive());
    for (const bool isPass : {false, true}) EXPECT_FALSE(season().ClaimAward(tier, isPass).empty());
  }
  EXPECT_TRUE(season().EventCompleted());
  EXPECT_FALSE(Handler::IsPlusPassActive());
}

TEST_F(SeasonPassTest, ThePassOpensItsColumnAndLowersHintsUntilTheEnd) {
  Meet();
  EnterLevel();
  // Both prices are read before the purchase, to measure the discount of 5 and 25 against them.
  const Decimal hint = HintPrice::Of(HintKind::Regular).price.amount;
  const Decimal picker = HintPrice::Of(HintKind::Picker).price.amount;
  Tap("EventButton/Face");
  Do("until ShowPass");
  EXPECT_FALSE(Sees("Plus/Claim"));
  Do("pay buy");
  TapBuy();
  Do("until Tier0/Content/Plus/Claim");
  EXPECT_TRUE(Sees("PassActive"));
  EXPECT_EQ(Text("HintButton/Price"), ToText(hint - 5));
  EXPECT_EQ(HintPrice::Of(HintKind::Picker).price.amount, picker - 25);
  EXPECT_TRUE(Sees("HintButton/Pass"));

  // The season is over by now, yet the popup is still open. The hint costs its old price again and
  // the pass can't be bought any more, but a reward already reached can still be claimed.
  Do("clock +29d");
  Wait(2);
  EXPECT_EQ(Text("HintButton/Price"), ToText(hint));
  Tap("Tier0/Content/Plus/Claim");  // still, but there is no more to buy
  EXPECT_TRUE(season().progression.IsCollected(0, true));
  EXPECT_FALSE(Sees("ShowPass"));
  Do("key Back");
  Do("gone SeasonPassEventPopup");
  // The next season starts without the pass, which was good for one season only.
  Do("event SeasonPass");
  EXPECT_FALSE(season().progression.hasPass);
}

TEST_F(SeasonPassTest, WhenNothingIsBoughtItSaysWhyAndComesBack) {
  Meet();
  Open();
  for (const auto& [command, title] : {std::pair("pay decline", "PURCHASE FAILED"),
                                       {"pay pending", "ALMOST YOURS"},
                                       {"offline on", "INTERNET REQUIRED"}}) {
    Do(command);
    TapBuy();
    Do(Concat("until \"", title, "\""));
    Tap("\"OK\"");
    Do("until ShowPass");
    EXPECT_FALSE(season().progression.hasPass);
  }
  EXPECT_TRUE(Logged("Failed purchase"));
}

TEST_F(SeasonPassTest, ASeasonThatHasBeenEndedMeanwhileIsNotSold) {
  Meet();
  Open();
  // The season ends on the server while the popup is open on the device. Buying has to ask the
  // server first, so that no payment is even begun.
  Do("server POST /local/calendar {\"running\": false}");
  Do("pay buy");
  TapBuy();
  Do("until \"OFFER ENDED\"");
  Tap("\"OK\"");
  Do("until Play");
  EXPECT_TRUE(Lines("pay").empty());
  EXPECT_FALSE(Sees("Events/Event"));
}

TEST_F(SeasonPassTest, APassPaidBeforeAKillArrivesOnceTheSeasonIsThere) {
  Meet();
  Open();
  // The payment hangs, so the purchase counts as failed for now. After the kill the pass must
  // still come by itself, without a second tap on Buy.
  Do("pay hold");
  TapBuy();
  Do("until WGMessagePopup");
  EXPECT_TRUE(Logged("Failed purchase"));
  ComeBack();
  EXPECT_TRUE(Until(Handler::IsPlusPassActive));
}

TEST_F(SeasonPassTest, APassOfAnotherDeviceCountsForItsSeasonAlone) {
  Meet();
  for (const std::string& had :
       {std::string("an earlier one"), std::string("one that has not begun here"),
        season().OnceInRun()}) {
    EXPECT_FALSE(season().progression.hasPass) << had;
    BuyElsewhere(had, had);
    ComeBack();
    // Waits until the receipt has been taken in, since otherwise the check in the next round could
    // pass merely by being early.
    EXPECT_TRUE(Until([&] { return Receipts::Has(had); })) << had;
  }
  EXPECT_TRUE(season().progression.hasPass);
}

TEST_F(SeasonPassTest, OfTwoPassesForOneSeasonOneIsForTheNext) {
  Meet();
  for (const char* token : {"of the tablet", "of the phone"})
    BuyElsewhere(token, season().OnceInRun());
  ComeBack();
  EXPECT_TRUE(season().progression.hasPass);
  // Both receipts name this season, which needs only one. The other opens the season after it, and
  // the one after that has to go without, with no receipt left over.
  for (const bool isPaid : {true, false}) {
    Do("clock +29d");
    Do("event SeasonPass");
    Wait(3);
    EXPECT_EQ(season().progression.hasPass, isPaid);
  }
  EXPECT_TRUE(Receipts::Due().empty());
}

TEST_F(SeasonPassTest, ItsNameIsTranslatedWhereTheTextsKnowIt) {
  Meet();
  EXPECT_EQ(season().uniqueSeasonName(), "AUTUMN TRAILS");
  Localization::instance()->SetCurrentLanguage("de");
  EXPECT_EQ(season().uniqueSeasonName(), "HERBSTPFADE");
  // German is still set here. A name that the texts don't know appears as it came, in capitals.
  for (const auto& [name, shown] : {std::pair{"Deep Snow", "DEEP SNOW"}, {"", "SAISON"}}) {
    // Ends the running season first, so that the next one starts with the name given to it.
    Do("event none");
    Do(Concat(R"(event SeasonPass {"economy": {"s_name": ")", name, R"("}})"));
    EXPECT_EQ(season().uniqueSeasonName(), shown);
  }
}

TEST_F(SeasonPassTest, EachOfAYearHasANameAPictureAndAColourOfItsOwn) {
  // Thirteen seasons of 28 days make 364 days. In two languages that must give 26 names, so none
  // may come twice, not even across the languages.
  constexpr size_t kRuns = 13;
  Begin(24);
  Do("event calendar");
  std::set<std::string> names, pictures, colors;
  for (size_t run = 0; run < kRuns; ++run) {
    for (const char* language : {"en", "de"}) {
      Localization::instance()->SetCurrentLanguage(language);
      names.insert(season().uniqueSeasonName());
    }
    pictures.insert(Sprites::NameOf(season().GetEventIcon()));
    colors.insert(season().GetEventColor());
    const int last = season().myEvent->id;
    Do("clock +28d");
    // The new season doesn't come in the same moment as the clock, and without this wait the old
    // one would be counted twice.
    EXPECT_TRUE(Until([&] { return Handler::Instance && season().myEvent->id != last; }));
  }
  EXPECT_EQ(names.size(), 2 * kRuns);
  EXPECT_EQ(pictures.size(), kRuns);
  EXPECT_EQ(colors.size(), kRuns);
}

TEST_F(SeasonPassTest, DeviceAndServerMakeUpForEachOther) {
  Meet(18);
  season().progression.hasPass = true;
  season().ClaimAward(0, false);
  // The server denies the pass, sends a level that is no number and knows of tier 2 alone, as bit
  // 2 is 4. The device keeps its pass and its tier 3, and the claims of both sides are joined to 0
  // and 2.
  PutOnServer(R"({"plus_pass": false, "s_level": "soon", "f_prog": 4})");
  ComeBack();
  EXPECT_TRUE(season().progression.hasPass);
  EXPECT_EQ(season().progression.currentTier, 3);
  EXPECT_THAT(season().progression.freeAwardsCollected, UnorderedElementsAre(0, 2));

  // Lets the device send the joined state before its own record is damaged. After that the
  // server's copy is all there is to restore from.
  Wait(1);
  Do("idle");
  Prefs::SetString(SeasonPassProgression::SeasonPassPrefKey, "{damaged");
  ComeBack();
  EXPECT_TRUE(season().progression.hasPass);
  EXPECT_EQ(season().progression.currentTier, 3);
  EXPECT_THAT(season().progression.freeAwardsCollected, UnorderedElementsAre(0, 2));
}

using SeasonPassPlayedTest = PlayedEventTest;

TEST_F(SeasonPassPlayedTest, TheSixthLevelBringsTheFirstTierWhichPaysOnce) {
  // Returns the coins as they are before the popup opens, so a reward paid just before a kill
  // shows up in the next call.
  const auto startAndOpen = [&] {
    Start();
    Do({"wait 1"});
    while (Does("on")) Do({"wait 1"});
    const int coins = game->Number("Coins");
    Do({"tap Events/Event", "until Tier1", "wait 1"});
    return coins;
  };
  Meet("SeasonPass", 15);
  // The season began at level 15, so five levels are done. The one played next is the sixth and
  // brings tier 1.
  Do({R"(player {"level": 20})"});
  PlayUntil("NextTier");
  Do({"until Tier1/Content/Free/Claim"});
  EXPECT_EQ(game->Text("Main/Timer"), "") << "not after a level";
  EXPECT_THAT(game->Do("tracked"), HasSubstr(R"("Season Event Reward Tier Complete":1)"));

  const int before = startAndOpen();
  Do({"tap Tier1/Content/Free/Claim"});
  // Killed at once, it has paid, or still offers to.
  if (startAndOpen() == before) Do({"tap Tier1/Content/Free/Claim", "wait 1"});
  // However the kill fell, the reward of 25 has been paid exactly once, and after yet another
  // start it can't be claimed again.
  EXPECT_EQ(startAndOpen(), before + 25);
  EXPECT_FALSE(Does("tap Tier1/Content/Free/Claim"));
}

TEST_F(SeasonPassPlayedTest, GreetsAPlayerAtTheLevelThatUnlocksEvents) {
  Start();
  // The level is raised while the game runs, and the event must appear without a restart.
  Do({R"(player {"level": 6})", "event calendar", "wait 1"});
  EXPECT_EQ(game->Text("Events/Event/Lines/Bar"), "0/30");
}

TEST(SeasonRecord, KeepsItsForm) {
  // Progress already stored on devices has these field names, which differ from those of the
  // members, such as currTier for currentTier. Renaming one would lose that value when an older
  // record is read.
  ExpectKept<SeasonPassProgression>(R"({"eventId":1,"initLevel":60,"currTier":1,"hasPass":true,)"
                                    R"("freeCollected":[0,1],"passCollected":[]})");
}
