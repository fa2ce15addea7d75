/*
 * Checks how the economy's values follow the knobs that a server sends, and what they fall back to
 * when a knob is broken or withdrawn. Read stores a whole group in KnobsModel and lets the economy
 * read it again, so each call replaces what the one before had sent. Features and managers have
 * tables of their own, which are followed in the same reading. The last test measures pack sizes
 * through a hook for the packs on sale and restores it.
 */
#include "app/App.h"
#include "app/AppConfigs.h"
#include "app/econ/FeatureEcon.h"
#include "app/econ/GameEcon.h"
#include "app/player/CKeystash.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "app/support/KnobsModel.h"
#include "engine/data/Log.h"
#include "tests/support/GameTest.h"

class GameEconTest : public GameTest {
 protected:
  // As the server would send them; "eul" only makes enough of them.
  static GameEcon& Read(std::string_view knobs) {
    // The group is replaced and not added to: a knob that an earlier call sent and this one lacks
    // counts as withdrawn.
    Json group = Json::Parse(knobs).value();
    group.Set("eul", 6).Set("nutul", 3);
    KnobsModel::Set("word_gameplay", group);
    App::getGameEcon()->ReadFromKnobs();
    return *App::getGameEcon();
  }
};

TEST_F(GameEconTest, GatesOpenFromALevelOrUpToOne) {
  // Both gates include the level itself. -1 means opposite things: it closes the first gate and
  // takes the limit off the second.
  EXPECT_TRUE(GameEcon::IsEnabledAndLevelMet(5, 5));
  EXPECT_FALSE(GameEcon::IsEnabledAndLevelMet(4, 5));
  EXPECT_FALSE(GameEcon::IsEnabledAndLevelMet(5, -1));
  EXPECT_TRUE(GameEcon::IsEnabledAndLevelNotExeeded(70, 70));
  EXPECT_FALSE(GameEcon::IsEnabledAndLevelNotExeeded(71, 70));
  EXPECT_TRUE(GameEcon::IsEnabledAndLevelNotExeeded(500, -1));
}

TEST_F(GameEconTest, StartsFromTheConfiguration) {
  App::Configuration()->econConfig->HintCost = 90;
  GameEcon& econ = *App::getGameEcon();
  EXPECT_EQ(econ.HintCost, Decimal(90));
  // Half of the picker's usual 240. A discount of 0 percent gives 0 below, and not the full price.
  EXPECT_EQ(econ.HintPickerCostDiscounted(), Decimal(120));
  econ.hintDiscountSizePercent = 0;
  EXPECT_EQ(econ.HintPickerCostDiscounted(), Decimal(0));

  // 0 stands for no target yet, which gives 10.
  Prefs::extraTarget = 0;
  EXPECT_EQ(econ.ExtraWordsTarget(), 10);
  Prefs::extraTarget = 37;
  EXPECT_EQ(econ.ExtraWordsTarget(), 37);
}

TEST_F(GameEconTest, FollowsTheKnobs) {
  const GameEcon& econ = Read(R"({
      "hint_cost": 75.5, "hint_tutorial_level": "9", "ios_na_am": 300, "android_na_am": 500,
      "s_p": {"en": false, "t": 48, "wd": 2}, "erw_v2": {"hpc": {"1tb": 8}},
      "cat": {"sld": "250"}, "mg_ulk_lvls": {"quiz": 4}})");
  EXPECT_EQ(econ.HintCost, Decimal("75.5"));
  EXPECT_EQ(econ.hintTutorialLevel, 9);
  EXPECT_EQ(econ.hintTutorialLevelV2, 9);
  // Both knobs are for the same value, and with both sent the Android one wins over the 300.
  EXPECT_EQ(econ.NoAdsStarterPackCoinAmount, 500);
  EXPECT_FALSE(econ.starterPackEnabled);
  // The two times have different units: hours here, days for the delay.
  EXPECT_EQ(econ.starterPackTimeSpan, TimeSpan::FromHours(48));
  EXPECT_EQ(econ.starterPackWaterfalDelay, TimeSpan::FromDays(2));
  EXPECT_EQ(econ.extraReqHintsPerCh_BuyFirst, 8);
  EXPECT_EQ(econ.categoryShowLevelsDisplay, "250");
  EXPECT_EQ(econ.minigameUnlockLevels["quiz"].Int(), 4);
}

TEST_F(GameEconTest, WhatTheServerWithdrawsHasItsShippedValueAgain) {
  // Returns a copy of the rewards, so the shipped ones can still be compared after the tiers have
  // been replaced.
  const auto gift = [] {
    const auto& gifts = App::getGameEcon()->GiftRewardCoinRewardTiers();
    return gifts.at(GiftRewardSource::DailyBonusRegular).at(0).rewards;
  };
  const std::vector<int> shippedGift = gift();
  Read(R"({"hint_cost": 75, "ios_na_am": 300, "android_na_am": 500, "s_p": {"lvl": 9, "t": 48},
           "mg_ulk_lvls": {"quiz": 4}, "dly_bn_v2": {"cbt": [{"cb": 0, "cr": [9]}], "rv": [4]}})");
  EXPECT_EQ(gift(), std::vector{9});
  GameEcon& econ = Read(R"({"hint_cost": "dear", "ios_na_am": 300, "s_p": {"lvl": 9}})");
  // A knob that is sent but does not fit keeps the value it had last, 75, and not the shipped 120.
  EXPECT_EQ(econ.HintCost, Decimal(75)) << "it is still sent, though wrongly";
  EXPECT_EQ(econ.NoAdsStarterPackCoinAmount, 300) << "the other knob of the same value";
  EXPECT_EQ(econ.starterPackLevel, 9);
  // Its group is still sent, but without "t", so this one value goes back to 24 hours.
  EXPECT_EQ(econ.starterPackTimeSpan, TimeSpan::FromHours(24));
  EXPECT_TRUE(econ.minigameUnlockLevels.empty());
  EXPECT_TRUE(econ.dailyBonusTiers.empty() && econ.dailyBonusVideoRewards.empty());
  EXPECT_EQ(gift(), shippedGift);

  econ.starterPackLevel = 30;  // whoever else has changed it: that goes with the knob
  econ.hintTutorialLevel = 8;  // without a knob the value is not ours
  Read("{}");
  EXPECT_EQ(econ.HintCost, Decimal(120));
  EXPECT_EQ(econ.NoAdsStarterPackCoinAmount, 400);
  EXPECT_EQ(econ.starterPackLevel, 24);
  EXPECT_EQ(econ.hintTutorialLevel, 8);
}

TEST_F(GameEconTest, ABrokenKnobChangesNothing) {
  const GameEcon& econ = Read(R"({
      "hint_cost": "abc", "initial_gems": 14.5, "hp_c": null, "mh_c": {"a": 1}, "d_s": "x",
      "cat": {"sld": ["1"]}, "s_p": {"en": "yes", "t": "x"}, "mg_ulk_lvls": {},
      "dly_bn_v2": {"cbt": [{"cb": "0"}]}, "l_u_l": 12})");
  EXPECT_EQ(econ.HintCost, Decimal(120));
  // A fraction is no error for a whole number: 14.5 is cut to 14.
  EXPECT_EQ(econ.InitialPlayerGems, 14);
  EXPECT_EQ(econ.HintPickerCost, Decimal(240));
  EXPECT_EQ(econ.HintMEGACost, Decimal(650));
  EXPECT_EQ(econ.difficultySettingPromptLevel, 105);
  EXPECT_EQ(econ.categoryShowLevelsDisplay, "100");
  EXPECT_TRUE(econ.starterPackEnabled);
  EXPECT_EQ(econ.starterPackTimeSpan, TimeSpan::FromHours(24));
  EXPECT_TRUE(econ.dailyBonusTiers.empty());
  EXPECT_EQ(econ.leaguesUnlockLevel, 12);  // the sound ones still count
  EXPECT_TRUE(Logged("The knob hint_cost does not fit: \"abc\""));
}

TEST_F(GameEconTest, AskingForAnotherGamesEconomyLeavesTheRunningOne) {
  struct OtherEcon : GameEcon {};
  const GameEcon& running = Read(R"({"hint_cost": 75, "hp_c": 90})");
  // The running economy is of another type, so the answer is null and a line in the log; nothing
  // new may be put in its place.
  EXPECT_EQ(App::GetGameSepeciticEcon<OtherEcon>(), nullptr);
  EXPECT_TRUE(Logged("type of GameEcon"));
  EXPECT_EQ(App::GetGameSepeciticEcon<GameEcon>(), &running);
  EXPECT_EQ(App::getGameEcon()->HintCost, Decimal(75));
}

TEST_F(GameEconTest, TooFewKnobsAreNone) {
  App::getGameEcon()->ReadFromKnobs();
  EXPECT_FALSE(Logged("Knobs Not Found")) << "none have come yet";
  // A single knob is too few to be a real group, so the hint keeps its 120 and the log says so.
  KnobsModel::Set("word_gameplay", Json::Parse(R"({"hint_cost": 1})").value());
  App::getGameEcon()->ReadFromKnobs();
  EXPECT_EQ(App::getGameEcon()->HintCost, Decimal(120));
  EXPECT_TRUE(Logged("Knobs Not Found"));
}

TEST_F(GameEconTest, SomeKnobsDependOnThePlayersSegment) {
  const char* knobs = R"({"fh_l": 1, "fh_l_segment": {"m": 2, "h": 3}})";
  App::Player()->properties->ads_segment = "unknown";
  // This segment gets the value under "m". The organic one gets the plain knob, and once something
  // has been purchased the value under "h" counts.
  EXPECT_EQ(Read(knobs).freeHintPopupLevel, 2);
  App::Player()->properties->ads_segment = "organic";
  EXPECT_EQ(Read(knobs).freeHintPopupLevel, 1);
  App::Player()->total_purchased = 5;
  EXPECT_EQ(Read(knobs).freeHintPopupLevel, 3);
}

TEST_F(GameEconTest, NewTiersJoinTheDailyBonusAndReplaceThoseOfGifts) {
  Read(R"({"dly_bn_v2": {"cbt": [{"cb": "0", "cr": [9, 8]}], "rv": [4, 5]}})");
  GameEcon& econ = Read(
      R"({"dly_bn_v2": {"cbt": [{"cb": "0", "cr": [1]}, {"cb": "50", "cr": [2]}], "rv": [4, 5]}})");
  EXPECT_EQ(econ.dailyBonusVideoRewards, (std::vector{4, 5}));
  ASSERT_EQ(econ.dailyBonusTiers.size(), 2u);
  // The tier at 0 was there already and keeps its rewards; only the one at 50 is new. The gifts
  // take over the second list as it was sent, so their first tier is 1.
  EXPECT_EQ(econ.dailyBonusTiers[0].rewards, (std::vector{9, 8}));
  EXPECT_EQ(econ.dailyBonusTiers[1].threshold, Decimal(50));
  const auto& gifts = econ.GiftRewardCoinRewardTiers()[GiftRewardSource::DailyBonusFTUX];
  ASSERT_EQ(gifts.size(), 2u);
  EXPECT_EQ(gifts[0].rewards, std::vector{1});
}

namespace {
// The three fields differ in what they accept: a number, a list that may be empty, and a list that
// must have something in it.
struct PetEcon : FeatureEcon<PetEcon> {
  float hours = 48;
  std::vector<int> hardLevels;
  FilledList<int> prizes = {25, 100};
};
// The table is tied to the fields themselves, and a dot in a name leads into a nested group.
const FeatureKnobs petKnobs([]() -> KnobTable {
  PetEcon& econ = PetEcon::Get();
  return {{"pets.f_dur_v2", econ.hours}, {"h_d_l", econ.hardLevels}, {"bgw.c", econ.prizes}};
});
}  // namespace

TEST_F(GameEconTest, FeaturesFollowTheirOwnKnobs) {
  const PetEcon& econ = PetEcon::Get();
  Read(R"({"pets": {"f_dur_v2": 12}, "h_d_l": [7, "12"], "bgw": {"c": [30, 10]}})");
  EXPECT_EQ(econ.hours, 12);
  // A number sent as text is read as a number.
  EXPECT_EQ(econ.hardLevels, (std::vector{7, 12}));
  EXPECT_EQ(econ.prizes, (std::vector{30, 10}));

  Read(R"({"pets": {"f_dur_v2": "nan"}, "h_d_l": [3, "x"], "bgw": {"c": [10, "x", 30]}})");
  EXPECT_EQ(econ.hours, 12);
  // One bad item refuses the whole list; 3 alone must not get through.
  EXPECT_EQ(econ.hardLevels, (std::vector{7, 12}));
  EXPECT_EQ(econ.prizes, (std::vector{30, 10}));
  Read(R"({"h_d_l": [], "bgw": {"c": []}})");
  // An empty list is a proper value for a plain vector, while the filled one keeps its last items.
  EXPECT_TRUE(econ.hardLevels.empty());
  EXPECT_EQ(econ.prizes, (std::vector{30, 10})) << "never none";

  Read(R"({"bgw": {"c": [7]}})");
  EXPECT_EQ(econ.hours, 48) << "withdrawn";

  // Starting over brings back the shipped prizes, though the last knob had set them to 7.
  StartOver();
  EXPECT_EQ(econ.prizes, (std::vector{25, 100}));
}

namespace {
// A manager of the running scene, with a knob in a group of its own.
std::optional<int> interval;
const FeatureKnobs saleKnobs("sales", []() -> KnobTable {
  // Without its manager there is no value to tie the knob to, so the table is empty.
  if (!interval) return {};
  return {{"every", *interval}};
});
}  // namespace

TEST_F(GameEconTest, AManagerThatComesAnewHasTheKnobsInForce) {
  const auto follow = [](std::string_view knobs) {
    KnobsModel::Set("sales", Json::Parse(knobs).value());
    // Any reading makes all tables follow, even when the main group has nothing to say.
    Read("{}");
    return interval.value_or(0);
  };
  interval = 7;
  EXPECT_EQ(follow(R"({"every": 3})"), 3);
  interval.reset();
  // The knob changes while no manager is there to take it.
  follow(R"({"every": 4})");
  interval = 7;
  // The new manager begins with its own 7 and must not wait for the next reading to get the 4.
  saleKnobs.Follow();
  EXPECT_EQ(interval, 4);
  // Withdrawn, the knob gives back the 7 the manager came with.
  EXPECT_EQ(follow("{}"), 7);
  interval.reset();
}

TEST_F(GameEconTest, BasePacksAreTheDearestUpToAPrice) {
  const auto before = std::exchange(
      GameEcon::PacksOnSale, [](std::string_view kind) -> std::vector<GameEcon::PackOnSale> {
        if (kind == "gems") return {{1.99f, 5}};
        // Not sorted by price, so the choice cannot rest on the order of the list.
        return {{0.99f, 240}, {29.99f, 9000}, {1.99f, 500}, {99.99f, 40000}};
      });
  GameEcon& econ = *App::getGameEcon();
  EXPECT_EQ(econ.base099CreditPackSize(), Decimal(240));
  EXPECT_EQ(econ.base199CreditPackSize(), Decimal(500));
  // No pack costs 19.99, so the dearest one below counts: 500 for 1.99. For 49.99 it is the one at
  // 29.99, as 99.99 is too dear.
  EXPECT_EQ(econ.base1999CreditPackSize(), Decimal(500));
  EXPECT_EQ(econ.base4999CreditPackSize(), Decimal(9000));
  // The only gem pack costs 1.99, more than 0.99, so there is none to measure by.
  EXPECT_EQ(econ.base099GemPackSize(), Decimal(0));
  GameEcon::PacksOnSale = before;
}
