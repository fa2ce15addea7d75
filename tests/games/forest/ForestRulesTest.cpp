/*
 * Checks the forest game's rules through its models, prefs and saves, mostly without touching the
 * screen: prices, payment, moving on, the join of two devices' saves, old records, raid amounts
 * and the reward icon. The tests about trees call Start, lay out a forest with the "forest"
 * command and its JSON, act on the singletons and read the result back. The raid server test has
 * an order of its own: it caches the server's values before Start and then needs a Restart. Tables
 * of cases run within one game, so a pass sets anew what it depends on.
 */
#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/JoinedSave.h"
#include "app/player/Prefs.h"
#include "app/player/WholePlayer.h"
#include "engine/play/Settings.h"
#include "engine/scene/Resources.h"
#include "engine/ui/graphics/Label.h"
#include "features/gifts/LXQGiftRewardManager.h"
#include "games/forest/model/GVQGameEconHelper.h"
#include "games/forest/wordchest/RewardIcons.h"
#include "tests/games/forest/ForestTest.h"

#include <algorithm>

using namespace Groveline;
using ForestRulesTest = ForestTest;

// The counts pin the following price too: in forest 2 with 3 trees, 549 acorns buy one stage at
// 270 and leave 279, which must not reach for a second. With a damaged tree the repair is what
// comes next, at 135, half of 270, and exactly 135 acorns are enough for it.
TEST_F(ForestRulesTest, PricesRiseAndDamageHalvesThem) {
  Start();
  const struct {
    const char* forest;
    int price, affordable;
  } cases[] = {
      {R"({"forest": 1, "acorns": 2})", 1, 1},
      {R"({"forest": 1, "acorns": 65})", 1, 10},
      {R"({"forest": 1, "trees": 5, "damaged": [0], "acorns": 1})", 2, 0},
      {R"({"forest": 2, "trees": 3, "acorns": 549})", 270, 1},
      {R"({"forest": 2, "trees": 4, "damaged": [1], "acorns": 135})", 135, 1},
  };
  for (const auto& [forest, price, affordable] : cases) {
    Do(Concat("forest ", forest));
    EXPECT_EQ(Forest().CurrentGrowthCost(), price) << forest;
    EXPECT_EQ(Forest().AffordableGrowthStages(), affordable) << forest;
  }
}

TEST_F(ForestRulesTest, AFullWeekAndMonthAreWorthMoreThanADay) {
  Start();
  Me().SetCredits(5000);
  const auto worth = [](GiftRewardSource source) {
    return LXQGiftRewardManager::Instance().GetCoinReward(source);
  };
  EXPECT_GE(worth(GiftRewardSource::DailyChallenge_WeeklyReward), 100);
  EXPECT_GE(worth(GiftRewardSource::DailyChallenge_MonthlyReward), 400);
}

TEST_F(ForestRulesTest, AChaptersGiftGrowsTwoTreesInAnyForest) {
  Start();
  // Acorns go back to 0 on each pass, so what can be afforded comes from that pass's gift alone.
  // The forest is set before GetRewards is asked, since the gift has to keep up with prices: the
  // first stage costs 1 acorn in forest 1, while one in forest 2 costs 270 after three trees.
  for (const int forest : {1, 3, 50}) {
    Do(Concat("forest {\"forest\": ", forest, ", \"trees\": 0, \"acorns\": 0}"));
    const LXQGiftRewardManager& gifts = LXQGiftRewardManager::Instance();
    gifts.CollectRewards(gifts.GetRewards(GiftRewardSource::ChapterReward),
                         GiftRewardSource::ChapterReward);
    EXPECT_GE(Forest().AffordableGrowthStages(), 2) << forest;
  }
}

TEST_F(ForestRulesTest, GrowingIsPaidAndRefusedWithoutAcorns) {
  Start();
  Do(R"(forest {"forest": 2, "trees": 6, "damaged": [1, 3], "acorns": 150})");
  // Repairs tree 3 for 140 and leaves 10 of the 150 acorns. The next call asks for tree 1, which
  // costs more than that, so it must change neither the acorns nor the tree.
  Forest().AddGrowth(3);
  Forest().AddGrowth(1);
  EXPECT_EQ(Me().acorns(), 10);
  EXPECT_EQ(Me().forestMapData.area[0][3].status, MapItem::kGrown);
  EXPECT_EQ(Me().forestMapData.area[0][1].status, MapItem::kDamaged);
  // Refused because the forest is neither full nor whole. Forest 50 is refused below although its
  // trees are grown, as no forest follows it.
  EXPECT_FALSE(Forest().ContinueNextForest());
  Do(R"(forest {"forest": 50, "trees": 20})");
  EXPECT_FALSE(Forest().ContinueNextForest());
}

// It begins once the list of forests has come in, and no touch changes the save by then.
TEST_F(ForestRulesTest, WhoGoesOnToTheNextForestHasDoneSomething) {
  Start();
  Do(R"(forest {"forest": 2, "trees": 20})");
  Frames(2);
  // The base is read two frames after the setup, so whatever the setup adds to the count is
  // already in it and going on must add exactly one.
  const int deeds = Prefs::GetInt("save_deeds");
  ASSERT_TRUE(Forest().ContinueNextForest());
  Frames(2);
  EXPECT_EQ(Prefs::GetInt("save_deeds"), deeds + 1);
}

// The tablet's copy has 3 trees and 900 acorns, and level 100 puts it ahead. Here 50 acorns come
// in and a tree is bought for 270, which leaves 680. The joined save must hold 950: the gain is
// kept, and the price of the tree that the tablet lacks comes back.
TEST_F(ForestRulesTest, TheAcornsOfTreesComeBackFromADeviceThatIsBehind) {
  Start();
  Do(R"(forest {"forest": 2, "trees": 3, "acorns": 900})");
  Frames(2);
  Json tablet = WholePlayer::Save();
  tablet.Edit("whole").Set("player_level", 100);
  Me().SetAcorns(Me().acorns() + 50);
  Forest().AddGrowth(-1);
  Frames(2);
  const Json joined = JoinedSave::Of(tablet, WholePlayer::Save(), MetaGame().BuildsWith());
  const auto acorns = [](const Json& save) { return save["whole"]["player_stars"].Int(); };
  EXPECT_EQ(acorns(joined), acorns(tablet) + 50);
}

// Each case goes on where the one before has ended: there he has got further in levels.
TEST_F(ForestRulesTest, WhoseTreesAnotherDeviceLacksIsTold) {
  Start();
  const struct {
    const char *what, *here, *there;
    bool isTold, regrowsHere = false;
  } cases[] = {
      {"trees", R"({"forest": 2, "trees": 5})", R"({"forest": 2, "trees": 3})", true},
      {"a forest", R"({"forest": 3, "trees": 0})", R"({"forest": 2, "trees": 9})", true},
      {"nothing", R"({"forest": 2, "trees": 5})", R"({"forest": 2, "trees": 5})", false},
      {"what rivals have cut down there", R"({"forest": 2, "trees": 5})",
       R"({"forest": 2, "trees": 5, "damaged": [1, 4]})", false},
      {"nothing, as he grew more there", R"({"forest": 2, "trees": 5})",
       R"({"forest": 3, "trees": 1})", false},
      {"what came from a third device", R"({"forest": 3, "trees": 1})",
       R"({"forest": 2, "trees": 5})", false},
      {"a tree that he has grown again", "{}", R"({"forest": 2, "trees": 5, "damaged": [1]})", true,
       true},
  };
  Do(R"(forest {"acorns": 9999})");
  Wait(2);
  for (const auto& [what, here, there, isTold, regrowsHere] : cases) {
    Do(Concat("forest ", there));
    Json tablet = WholePlayer::Save();
    // One level more puts the tablet ahead, whatever level the earlier cases have left here.
    tablet.Edit("whole").Set("player_level", Me().level() + 1);
    Do(Concat("forest ", here));
    // With "{}" the command leaves the forest from there in place, damage included, so tree 1 is
    // repaired on this device alone. The tablet's copy was taken before that and still has it
    // damaged, which makes it a loss to tell of.
    if (regrowsHere) GVQForestManager::Instance()->AddGrowth(1, {});
    Wait(2);
    const Json answer = Json()
                            .Set("user", Json().Set("id", Me().id))
                            .Set("save", Json().Set("name", "tablet").Set("copy", tablet.Write()));
    EXPECT_TRUE(WholePlayer::ComesBack(answer)) << what;
    WholePlayer::TellOrGoOn();
    // The two outcomes exclude each other: either the player is told and the join waits, or a new
    // start is awaited, which Restart then brings before the next case.
    EXPECT_EQ(WholePlayer::waits(), isTold) << what;
    EXPECT_EQ(Settings::awaitNewStart(), !isTold) << what;
    if (!isTold) Restart();
  }
}

// Version 0 counted forests from 0, so a stored 2 loads as forest 3, while in version 1 a stored 4
// stays 4. The map data can't be parsed, so the trees have to come from the growth count, as with
// 7 in the first case.
TEST_F(ForestRulesTest, OldRecordsAreCarriedOverAndDamagedOnesKeepTheirForest) {
  const struct {
    int version, stored, growth, forest, trees;
  } cases[] = {{0, 2, 7, 3, 7}, {0, 0, 0, 1, 0}, {1, 4, 0, 4, 0}};
  for (const auto& [version, stored, growth, forest, trees] : cases) {
    // Saving comes first, so that no save falls between writing the old keys and loading them.
    Me().SaveState();
    Prefs::SetInt("gvq_forest_ver", version);
    Prefs::SetInt("gvq_curr_forest", stored);
    Prefs::SetInt("gvq_curr_growth", growth);
    Prefs::SetString("gvq_frst_mapdata", "{broken");
    Me().Load();
    EXPECT_EQ(Me().currentForestID, forest);
    EXPECT_EQ(Me().forestMapData.CurrentForestGrowth(true), trees);
    EXPECT_EQ(Me().ForestVersion, 1);
  }
}

TEST_F(ForestRulesTest, TheRaidServersEconomyHoldsFromTheNextStart) {
  // The value comes as the text "6" and has to arrive as a number. The word streak isn't in this
  // JSON, and its unlock level must be 1.
  Econ().CacheServerJsonKnobs(JsonOf(R"({"mystery_chest_forest_level_unlock": "6"})"));
  Start();
  Restart();
  EXPECT_EQ(Econ().mysteryChestUnlockLevel, 6);
  EXPECT_EQ(Econ().wordStreakUnlockLevel, 1);
}

// In both pinned ranges the upper end is three times the lower, and the draws for 3 keep that
// ratio with 30 and 90.
TEST_F(ForestRulesTest, RaidsFindWhatTheirForestAllows) {
  EXPECT_EQ(GVQGameEconHelper::GetRaidEligibleAcornsMinMax(0), (AcornRange{18, 54}));
  EXPECT_EQ(GVQGameEconHelper::GetRaidEligibleAcornsMinMax(60), (AcornRange{594, 1782}));
  for (int draw = 0; draw < 50; ++draw) {
    const int acorns = GVQGameEconHelper::GetRandomRaidEligibleAcorns(3);
    EXPECT_TRUE(acorns >= 30 && acorns <= 90 && acorns % 6 == 0) << acorns;
  }
  std::vector<int> prizes = GVQGameEconHelper::GeneratePickerOptionsFromEligibleAcorns(100);
  // Sorting leaves the order of the options open. Of 100 acorns the options offer 16, 16 and 64,
  // together 96, beside an empty one.
  std::ranges::sort(prizes);
  EXPECT_EQ(prizes, (std::vector{0, 16, 16, 64}));
}

TEST_F(ForestRulesTest, ARewardIconAddsUpTheMultipliersThatArrive) {
  auto& icon = *Resources::Make<GVQWordChestItemIcon>("games/forest/RewardIcon", root_);
  icon.Initialize({GVQRewardType::Acorn, 19});
  icon.multiplierAnimQueue = {{GVQRewardType::AcornMultiplier, 1},
                              {GVQRewardType::AcornMultiplier, 2}};
  // Each notification takes one multiplier from the queue and adds it. After the first the sum is
  // 1 and no factor is shown; after the second it is 1 + 2, hence x3.
  for (const char* const label : {"+19", "+19 x3"}) {
    NotificationCenter::DefaultCenter()->PostNotification(
        nullptr, "OnAcornMultiplierTrailParticleCompleted");
    EXPECT_EQ(icon.iconLabel->text(), label);
  }
}
