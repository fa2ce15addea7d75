/*
 * Checks tournaments from the server's block to the prize in the balance. The manager takes a
 * block, keeps the running tournament and the last result apart, and ShowTournamentResults offers
 * that result until it is collected. Tests either hand over made-up blocks or let the local server
 * run a tournament and poll it with the clock moved on. Server blocks count tiers and ranks from
 * 1, the game's own fields from 0, with tier 0 at the top and 19 at the bottom.
 */
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Prefs.h"
#include "social/tournaments/TournamentsEconomy.h"
#include "social/tournaments/TournamentsManager.h"
#include "social/tournaments/TournamentsResultsPopup.h"
#include "tests/events/frame/KeptRecord.h"
#include "tests/social/contests/ContestTest.h"

using Economy = TournamentsEconomy;

class TournamentsTest : public ContestTest {
 protected:
  static TournamentsManager& manager() { return *TournamentsManager::Instance(); }
  // The player stands second, with his score as text, and must still come out as rank 1, score 4
  // and, from priority 3, tier 2.
  static Json Block() {
    return JsonOf(R"({"enabled": true, "tier_priority": 3, "ends_at": "2040-03-08T00:00:00Z",
        "rankings": [{"name": "Ada", "score": 9, "avatar_id": 1}, {"score": "4", "is_me": true}]})");
  }
  static Json WithResult(int tier, int rank) {
    return Block().Set("last_tier_priority", tier).Set("last_rank", rank).Set("last_score", 77);
  }
  // The tournament comes along with the player's club profile, so asking for that anew fetches
  // both.
  void Poll() {
    Do("clock +51s");
    Clubs::DAO()->UpdateMyProfileInfo(true);
    Do("idle");
  }
};

TEST_F(TournamentsTest, PrizesAndMovesFollowTierAndRank) {
  // At the ends nobody moves further: tier 0 has no way up, even for rank 1, and tier 19 none
  // down, even for rank 49. Between them, rank 30 falls from tier 18 and rank 0 climbs from tier
  // 12.
  const struct {
    int tier, rank, coins, food, cards;
    bool up, down;
  } cases[] = {{0, 1, 250, 4, 7, false, false}, {4, 9, 10, 0, 0, true, false},
               {7, 10, 5, 0, 0, false, false},  {12, 0, 25, 1, 4, true, false},
               {19, 1, 0, 0, 2, true, false},   {18, 30, 0, 0, 0, false, true},
               {19, 49, 0, 0, 0, false, false}, {17, 4, 1, 0, 0, true, false}};
  for (const auto& c : cases) {
    const Economy::Prize prize = Economy::PrizeOfRank(c.tier, c.rank);
    EXPECT_EQ(std::tuple(prize.coins, prize.gemsOrPetFood, prize.cards,
                         Economy::MovesUp(c.tier, c.rank), Economy::MovesDown(c.tier, c.rank)),
              std::tuple(c.coins, c.food, c.cards, c.up, c.down))
        << c.tier << " " << c.rank;
  }
}

TEST_F(TournamentsTest, ABlockCountsOnlyWithThePlayerInIt) {
  Start();
  manager().OnTournamentDataResponse(Block());
  ASSERT_TRUE(TournamentsManager::Running());
  EXPECT_EQ(TournamentsManager::Running()->tierIndex, 2);
  EXPECT_EQ(TournamentsManager::Running()->myRank, 1);
  EXPECT_EQ(TournamentsManager::Running()->myScore, 4);
  for (const Json& block : {Block().Set("rankings", 3), Block().Set("tier_priority", "x"),
                            Block().Set("enabled", false)}) {
    // A good block goes first, so that the bad one has a running tournament to clear away.
    manager().OnTournamentDataResponse(Block());
    manager().OnTournamentDataResponse(block);
    EXPECT_FALSE(TournamentsManager::Running()) << block.Write();
  }
  // Rank 51 becomes 50, while the highest valid rank is 49.
  manager().OnTournamentDataResponse(WithResult(1, 51));
  EXPECT_FALSE(manager().ShowTournamentResults());
  EXPECT_TRUE(Logged("bad rank! 50 is not in range."));
  EXPECT_TRUE(Logged("bad rank:\n"));
}

TEST_F(TournamentsTest, AResultIsPaidOnceThroughPollsPassesAndKills) {
  Start();
  const int coins = Coins(), food = App::Player()->food();
  const auto hearAgain = [&] {
    for (int polls = 0; polls < 10; ++polls) manager().OnTournamentDataResponse(WithResult(1, 2));
    return manager().ShowTournamentResults();
  };
  EXPECT_TRUE(hearAgain());
  EXPECT_TRUE(hearAgain());
  Tap("TournamentsResultsPopup/Card/Body/Collect");
  // The restart falls into the collecting, so the result shows again, but its 250 coins and 4 food
  // come once.
  Wait(0.3);
  Restart();
  EXPECT_TRUE(hearAgain());
  Tap("TournamentsResultsPopup/Card/Body/Collect");
  Do("gone TournamentsResultsPopup");
  EXPECT_FALSE(Prefs::HasKey("lst_tnmt"));
  Restart();
  EXPECT_FALSE(hearAgain());
  EXPECT_EQ(Coins(), coins + 250);
  EXPECT_EQ(App::Player()->food(), food + 4);

  // The same place in the next tournament is another result.
  const auto hearNext = [&](int rank) {
    // Collects whatever is still open, then brings a result of a tournament that ended two days
    // later, so that ends_at tells the two apart.
    manager().HandleTournamentResultsCollected();
    manager().OnTournamentDataResponse(WithResult(1, rank).Set("ends_at", "2040-03-10T00:00:00Z"));
    return manager().ShowTournamentResults();
  };
  EXPECT_TRUE(hearNext(2));
  // The balance holds the prize as soon as the result is shown, before anyone taps Collect.
  EXPECT_EQ(Coins(), coins + 500);
  // A better one in the same: a clock that was ahead had ended it before.
  EXPECT_TRUE(hearNext(1));
  // First place for the same ends_at replaces third-party counting of the second: its prize stands
  // instead of that tournament's 250, not on top of it.
  EXPECT_EQ(Coins(), coins + 250 + Economy::PrizeOfRank(0, 0).coins);
  EXPECT_GT(Coins(), coins + 500);
  EXPECT_FALSE(hearAgain()) << "the first is the last one again";
}

TEST_F(TournamentsTest, TheResultTellsHowManyCardsLieInTheBox) {
  Start();
  auto* const result = MetaGame().ShowPanelryMonolith<TournamentsResultsPopup>();
  const auto cards = GiftRewardType::COLLECTABLE_CARD;
  result->ShowResults(0, 0, {{cards, 2, "PERSIA"}, {cards, 3, "PEPPER"}}, 0, 5);
  Do("until Won/Cards/Label");
  EXPECT_EQ(Text("Won/Cards/Label"), "+5");
}

TEST_F(TournamentsTest, NobodyHearsOfATournamentFirstByAPlaceThatWonNothing) {
  Arrive(52);
  PassOtherWindows();
  manager().OnTournamentDataResponse(WithResult(19, 50));
  EXPECT_FALSE(manager().ShowTournamentResults());
  // A last place wins nothing, and as the player has not yet seen a tournament, the result is
  // dropped and not kept for later.
  EXPECT_FALSE(manager().LastTournamentInfo());
  Do("leave +1h");
  Do("until TournamentsPopup");
  manager().OnTournamentDataResponse(WithResult(19, 49));
  EXPECT_TRUE(manager().ShowTournamentResults());
}

TEST_F(TournamentsTest, AResultThatWonNothingIsReadOnceAndThatIsNoDeed) {
  for (const char* end : {"key Back", "tap Body/Continue"}) {
    StartOver();
    Start();
    // Without this the empty result would be dropped and there would be no window to close.
    TournamentsManager::SetKnown();
    manager().OnTournamentDataResponse(WithResult(19, 50));
    ASSERT_TRUE(manager().ShowTournamentResults());
    Do("until Body/Continue");
    Wait(1);
    const int deeds = Prefs::GetInt("save_deeds");
    Do(end);
    Do("gone TournamentsResultsPopup");
    EXPECT_EQ(Prefs::GetInt("save_deeds"), deeds) << end;
    EXPECT_FALSE(manager().ShowTournamentResults()) << end;
  }
}

TEST_F(TournamentsTest, WhoEarnsMovesUpAndWhoIdlesMovesDown) {
  Arrive(52);
  Poll();
  ASSERT_TRUE(TournamentsManager::Running());
  if (manager().ShowTournamentResults()) manager().HandleTournamentResultsCollected();
  PassOtherWindows();
  EXPECT_EQ(TournamentsManager::Running()->tournamentPlayers.size(), 50u);
  Earn(9000);
  // Sends the earned points on before the poll, or the server would still rank him without them.
  Clubs::FlushGCContributions();
  Do("idle");
  Poll();
  EXPECT_EQ(TournamentsManager::Running()->myRank, 0);
  Do("leave");
  EXPECT_GE(Reminder("TOURNAMENTS_ENDED"), TournamentsManager::Running()->endTime);

  Do("clock +9d");
  Poll();
  // First place has brought him up to tier 18; two days without earning then put him last, at rank
  // 49, and down in 19.
  EXPECT_EQ(TournamentsManager::Running()->tierIndex, 18);
  ASSERT_TRUE(manager().LastTournamentInfo());
  EXPECT_EQ(manager().LastTournamentInfo()->myScore, 9000);
  manager().HandleTournamentResultsCollected();
  TournamentsManager::SetKnown();
  Do("clock +2d");
  Poll();
  EXPECT_EQ(manager().LastTournamentInfo()->myRank, 49);
  EXPECT_EQ(TournamentsManager::Running()->tierIndex, 19);
}

TEST_F(TournamentsTest, AResultThatComesWhileHeIsInTheLobbyIsShownThere) {
  Arrive(52);
  Poll();
  PassOtherWindows();
  ASSERT_TRUE(TournamentsManager::Running());
  for (const bool looksOn : {true, false}) {
    Do(R"(server POST /local/tournament {"tier": 6})");
    if (looksOn) {
      MetaGame().ShowWindow("TournamentsPopup");
      ASSERT_TRUE(Until([] { return Sees("TournamentsPopup"); }));
    }
    Do("clock +2d");
    // An open standings window notices the end by itself; without it the result comes with a poll.
    looksOn ? Wait(1) : Poll();
    Do("idle");
    ASSERT_TRUE(Until([] { return Sees("TournamentsResultsPopup"); })) << looksOn;
    Tap("Body/Continue");
    Do("gone TournamentsResultsPopup");
    EXPECT_FALSE(Sees("TournamentsPopup"));
    EXPECT_FALSE(manager().LastTournamentInfo());
  }
}

TEST_F(TournamentsTest, TheNextOneComesWhileTheStandingsAreOpenOverALevel) {
  Arrive(52);
  Poll();
  PassOtherWindows();
  EnterLevel();
  MetaGame().ShowWindow("TournamentsPopup");
  ASSERT_TRUE(Until([] { return Sees("TournamentsPopup"); }));
  Do("clock +2d");
  Wait(1);
  Do("idle");
  Wait(1);
  // A timer still above one second shows that the open window has gone over to the next
  // tournament.
  EXPECT_GT(Text("Timer"), "00:00:01");
}

using TournamentsPlayedTest = PlayedContestTest;

TEST_F(TournamentsPlayedTest, FromTheLobbyToAPrize) {
  Start();
  Do({"event none", R"(player {"level": 52})"});
  Run({"wait 60", "tap RailLeft/Tournament", "tap ShowPrizes", "until \"31-50\"",
       "tap Prizes/Sheet/Close", "tap TournamentsPopup/Card/Close"});
  const int coins = Coins();
  Do({R"(server POST /local/tournament {"tier": 6, "score": 5000})", "clock +2d", "wait 60"});
  Start();
  // Started anew 0.3 seconds into collecting, the game offers the result again, and the 100 coins
  // come once.
  Run({"until Promoted", "tap TournamentsResultsPopup/Card/Body/Collect", "wait 0.3"});
  Start();
  Run({"tap TournamentsResultsPopup/Card/Body/Collect", "gone TournamentsResultsPopup", "wait 60",
       "tap RailLeft/Tournament", "until \"PLATINUM II\""});
  EXPECT_EQ(Coins(), coins + 100);
}

TEST(TournamentRecord, KeepsItsForm) {
  // An unpaid record has neither paid nor cards, and they must stay absent, so that a record
  // stored without them keeps its text.
  const std::string unpaid = R"({"tierIndex":3,"endTime":"0001-01-01T00:00:00Z",)"
                             R"("tournamentPlayers":[],"me":null,"myRank":4,"myScore":210})";
  ExpectKept<TournamentResult>(unpaid);
  ExpectKept<TournamentResult>(
      Replace(unpaid, "210}", R"(210,"paid":true,"cards":[{"of":"HUSKY","count":2}]})"));
}
