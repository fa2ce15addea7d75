/*
 * Checks the clubs' records by feeding them JSON as a server would send it: merging guilds and
 * members, ranking, and taking over the economy. Three of the tests need no running game; the last
 * starts one, because knobs reach the economy through it.
 */
#include "social/clubs/Guild.h"
#include "social/clubs/LeaguesEconomy.h"
#include "tests/support/GameTest.h"

using namespace KVQ::Social;
using namespace KVQ::Social::Leagues;

using ClubRecordsTest = GameTest;

TEST_F(ClubRecordsTest, AMergeTakesEveryFieldAndKeepsWhatCameApart) {
  Guilds guilds;
  // Three of the four ids are numbers, yet only two guilds stay: the bad entry costs more than
  // itself.
  guilds.Update(JsonOf(R"([{"id": 9, "motto": "Hi"}, {"id": 2}, {"id": "x"}, {"id": 3}])"));
  ASSERT_EQ(guilds.size(), 2u);
  const GuildPtr guild = guilds.Values()[0];
  guild->MergeChat(JsonOf(R"(["Ann: hello"])"));
  guilds.Update(JsonOf(R"([{"id": 9, "points": 123456789, "points_multiplier": 1.5}])"));
  EXPECT_EQ(guilds.Values()[0], guild);
  // A field missing from the newer record is emptied, not kept; the chat stays because it came by
  // MergeChat.
  EXPECT_EQ(guild->Motto, "");
  EXPECT_EQ(guild->chat.size(), 1u);
  // 123456789 * 1.5 is 185185183.5, and the half is cut off.
  EXPECT_EQ(guild->LeaguePointsFinal(), 185185183);
}

TEST_F(ClubRecordsTest, MembersRankByPointsThenCoinsThenOrder) {
  Guild guild;
  guild.members.UpdateMembers(
      JsonOf(R"([{"id": 1, "points": 5}, {"id": 2, "points": 5, "coins": "50"},
                                         {"id": 3, "points": 5}, {"id": 4, "points": 6}])"));
  // 4 leads by points, 2 by its coins, which come as text, and 1 stands before 3 as listed; an
  // unknown id has rank 0.
  for (const auto& [id, rank] : {std::pair{4, 1}, {2, 2}, {1, 3}, {3, 4}, {7, 0}})
    EXPECT_EQ(guild.GetRankInGuildById(id), rank);

  GuildMembers newer;
  newer.UpdateMembers(JsonOf(R"([{"id": 8}, {"id": 3, "name": "Cem"}, {"id": 1}])"),
                      EncodableModel::TemplateModel::Server, 1);
  const ProfilePtr third = guild.members.Find(3);
  guild.MergeMembers(newer);
  // Member 3 stays the same object under a new name, so pointers to it remain good.
  EXPECT_THAT(guild.GetMembers(), testing::ElementsAre(third, newer.Find(8)));
  EXPECT_EQ(third->Name, "Cem");
}

TEST_F(ClubRecordsTest, TheEconomyTakesWhatIsSoundAndKeepsTheRest) {
  using Economy = LeaguesEconomy;
  // Refused are the definitions with "many" in them and the empty one, while the cooldown beside
  // the latter is still taken. Club sizes come in falling order and are expected sorted.
  Economy::UpdateFromServer(JsonOf(R"({
    "cost_of_club": "1.99",
    "requirement_opts": {"definition": [0, "many"]},
    "contribution_opts": {"definition": [], "cooldown_min": 90},
    "season_rewards": {"Gold II": {"1_2": "40", "3_5": "30", "6_11": "20", "12": "10"}},
    "club_members_coins": {"definition": [{"max_members": 30, "coin_support": 700},
                                          {"max_members": 5, "coin_support": 0}]}})"));
  EXPECT_EQ(Economy::CostToCreate, Decimal("1.99"));
  EXPECT_EQ(Economy::GetIndexOfRequirementOption(2500), 3);
  EXPECT_EQ(Economy::GetSupportOption(7), 250);
  EXPECT_EQ(Economy::AllowedDonationInterval, TimeSpan::FromMinutes(90));
  EXPECT_EQ(Economy::GetCurrentLevel(0).MaximumMembers, 5);
  EXPECT_EQ(&Economy::GetNextLevel(2), &Economy::GetCurrentLevel(2));
  EXPECT_EQ(Guild::ProgressThisLevel(9), 700);
  // Places count from 0 and the bands from 1: place 2 is third, so it falls into "3_5" and gets
  // 30.
  for (const auto& [place, prize] :
       {std::pair{1, 40}, {2, 30}, {4, 30}, {5, 20}, {10, 20}, {11, 10}})
    EXPECT_EQ(Economy::GetSeasonRewardForTier(GuildTier::Gold_II).GetRewardFromRank(place), prize);
  EXPECT_EQ(Economy::GetSeasonRewardForTier(99).GetCategory1Reward(), 0);
}

TEST_F(ClubRecordsTest, KnobsSetTheMultiplier) {
  StartServer();
  Start();
  Do(R"(knob gameplay.c_m {"c_s": 40, "m_io": [0.25, 0.5]})");
  // The 0 makes the whole list unusable, so the options from the first knob stay.
  Do(R"(knob gameplay.c_m {"c_s": 40, "m_io": [0.1, 0, 0.5]})");
  EXPECT_EQ(LeaguesEconomy::MultiplierCostScale, 40);
  EXPECT_THAT(LeaguesEconomy::MultiplierOptions,
              testing::ElementsAre(Decimal("0.25"), Decimal("0.5")));
}
