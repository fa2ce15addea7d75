/*
 * Checks the stored and received records of the daily challenge without playing: the economy from
 * the server, the last played level in the preferences, and the choice and pictures of zoo tiles.
 * Exact texts and names are compared, because saves already written must stay readable.
 */
#include "app/player/Prefs.h"
#include "engine/data/DateTime.h"
#include "features/daily/DailyChallengeProgress.h"
#include "features/daily/zoo/DailyChallengeZooTilesConfig.h"
#include "features/daily/zoo/ZooTile.h"
#include "tests/support/GameTest.h"

#include <algorithm>
#include <set>

using DailyRecordsTest = GameTest;

TEST_F(DailyRecordsTest, AnEconomyIsReadWholeOrNotAtAll) {
  // Numbers may arrive as text, even with a thousands comma. What is absent stays unset and does
  // not spoil the rest.
  const auto economy = DailyChallengeEconomy::Read(JsonOf(R"({"required_weekly_stars": "14",
      "star_tiers": [{"max": 10, "prob": {"6": 0.5, "5": "0.4"}}, {"max": "1,000", "prob": {}}]})"));
  ASSERT_TRUE(economy);
  EXPECT_EQ(economy->RequiredWeeklyStars, 14);
  EXPECT_FALSE(economy->ChallengeDefinition);
  // A tier includes its maximum: 10 belongs to the first, 11 to the second. Beyond the last
  // maximum the last tier holds.
  for (const auto& [stars, tier] : {std::pair{10, 10}, {11, 1000}, {5000, 1000}})
    EXPECT_EQ(economy->StarTiers->For(stars)->MaximumIndex, tier);
  // The chances are summed in order: below 0.5 gives 6, from there on 5. They add up to 0.9, so a
  // roll of 1 passes the sum and falls to the last entry.
  for (const auto& [roll, letters] : {std::pair{0.49f, 6}, {0.5f, 5}, {1.f, 5}})
    EXPECT_EQ(economy->StarTiers->Tiers[0].LettersFor(roll), letters);

  // One wrong part refuses the whole economy, so no half-read mixture of old and new comes into
  // use.
  for (const char* bad : {"[]", R"({"required_monthly_stars": "many"})", R"({"star_tiers": {}})",
                          R"({"star_tiers": [{"max": 1}]})", R"({"star_tiers": [{"prob": {}}]})",
                          R"({"challenge_definition": {"letters_word_count": {"4": 5}}})",
                          R"({"retry_costs": {"current_day": -50}})"})
    EXPECT_FALSE(DailyChallengeEconomy::Read(JsonOf(bad))) << bad;
}

TEST_F(DailyRecordsTest, TheLastPlayedLevelKeepsItsStoredForm) {
  DailyChallengeLastPlayedLevel(7, true, "C|A|T", 2, 0.5f, true, true).Save();
  // The second record must not overwrite the first, whose stored text is compared below. Progress
  // and done are kept as text, the day and stars as numbers.
  DailyChallengeLastPlayedLevel(3, false, "D|O|G", 0, 0, false, false).Save();
  EXPECT_EQ(Prefs::GetString("DC_last_played_lvl"),
            R"({"day":7,"isMorning":true,"levelId":"C|A|T","stars":2,"progress":"0.5",)"
            R"("done":"True"})");
  const auto read = DailyChallengeLastPlayedLevel::Kept(false);
  EXPECT_TRUE(read.isMorning && read.done);
  EXPECT_EQ(read.progress, 0.5f);
}

TEST_F(DailyRecordsTest, TheMonthsTileIsNewAndNotLastMonths) {
  std::vector<const ZooTile*> owned;
  // Refers to the list of owned tiles, so the changes made to it below affect the next offer.
  const auto offered = [&](int year, int month, const char* last) {
    return ZooTilePool::ForMonth({year, month, 1}, owned, last)->name;
  };
  EXPECT_EQ(offered(2020, 3, ""), "Beaver");
  EXPECT_EQ(offered(2021, 4, "Rat"), "Monkey");
  EXPECT_EQ(offered(2027, 3, "Monkey"), "Rabbit");
  owned = {ZooTilePool::Monthly("Rabbit")};
  EXPECT_EQ(offered(2019, 12, ""), "Ant");

  owned.clear();
  // The loop goes by reference because the list keeps addresses, which have to point into the pool
  // itself.
  for (const ZooTile& tile : ZooTilePool::MonthlyZooTiles)
    if (tile.name != "Fox") owned.push_back(&tile);
  // Last month's tile is normally skipped, but it is taken when no other is left.
  EXPECT_EQ(offered(2027, 3, "Fox"), "Fox") << "the only one that is missing";
}

TEST_F(DailyRecordsTest, EveryAnimalHasItsOwnPictures) {
  using enum DailyChallengeZooTileType;
  std::set<std::string> pictures;
  const auto add = [&](const ZooTile& tile) {
    for (const auto size : {SMALL, LARGE})
      if (const SpriteRef picture = DailyChallengeZooTilesConfig::GetSprite(size, tile.name))
        pictures.insert(Sprites::NameOf(picture));
  };
  std::ranges::for_each(ZooTilePool::LifetimeZooTiles, add);
  std::ranges::for_each(ZooTilePool::MonthlyZooTiles, add);
  // 41 tiles in two sizes make 82 names. A missing picture is not added and a shared one merges in
  // the set, so either makes the count too small.
  EXPECT_EQ(pictures.size(), 2u * 41);
}
