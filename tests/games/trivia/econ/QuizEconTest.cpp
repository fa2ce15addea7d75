/*
 * Checks the numbers behind a quiz: its length by bucket and level, the price of a raised entry,
 * and the values read from the server's knobs. Bad knobs are served before the start, and each
 * must leave its own default alone while its neighbours are still read. Starting lives are also
 * followed through a second reading and a restart, as neither may grant or cut them.
 */
#include "app/player/Player.h"
#include "games/trivia/bank/QZRDataParser.h"
#include "tests/support/GameTest.h"

namespace {

class QuizEconTest : public GameTest {
 protected:
  QuizEconTest() : GameTest(GameId::Quizline) {}
  static QZREcon& econ() { return QZREcon::Get(); }
};

TEST_F(QuizEconTest, QuizzesGrowWithTheLevelByBucket) {
  Start();
  const struct {
    const char* bucket;
    // Bucket A grows from 4 to 5 between levels 50 and 51, while B has 5 at level 21 already. A
    // player without a bucket still gets a length.
    int level, length;
  } cases[] = {{"A", 1, 4}, {"A", 50, 4}, {"A", 51, 5}, {"B", 21, 5}, {"", 100, 6}, {"B", 501, 7}};
  for (const auto& [bucket, level, length] : cases) {
    App::Player()->playerBucket = bucket;
    App::Player()->SetLevel(level);
    EXPECT_EQ(QZRDataParser::Instance()->GetQuizLength(), length) << bucket << level;
  }
}

TEST_F(QuizEconTest, ARaisedEntryCostsMoreOnceItIsUnlocked) {
  // The 9 is no factor: the entry costs 100 while locked and 400, not 900, from level 10.
  econ().SetCurrentMultiplier(9);
  EXPECT_EQ(econ().dynamicQuizEntryCost(), 100);
  App::Player()->SetLevel(10);
  EXPECT_EQ(econ().dynamicQuizEntryCost(), 400);
  // An unlock level of -1 switches raised entries off, though level and multiplier stay as they
  // were.
  econ().variableEntryUnlock = -1;
  EXPECT_EQ(econ().dynamicQuizEntryCost(), 100);
}

TEST_F(QuizEconTest, ABrokenKnobCostsOnlyItself) {
  StartServer().Ask("POST", "/games/Quizline/local/knobs", R"({"word_gameplay": {
      "vell": "abc", "lc_c": -5, "qcpc": 0.05, "e_c": {"crw": [50, 25], "gc": 7}, "elc": 60,
      "vpc": {"qsc": [100, 0, 300, 400]}, "qotd": {"rew": {"g": 9}, "b_rew": {"c": "x", "g": 1}},
      "rv_el": {"max_el": 0, "s_l": 3}}})");
  Start();
  Do("idle");
  EXPECT_TRUE(Logged("not getting prob data correctly") && Logged("less than 0.1"));
  EXPECT_EQ(econ().veryEasyLevelLimit, 15);
  EXPECT_EQ(econ().playLastCategoryCost, 30);
  EXPECT_EQ(econ().quizRewardConstant, 0.5f);
  EXPECT_EQ(econ().askExpertGemCost, 7);
  EXPECT_EQ(econ().extraLifeCost, 60);
  // The 0 in the list is refused on its own, so the second price stays 200.
  EXPECT_EQ(econ().variableEntryCost[1], 200);
  EXPECT_EQ(econ().qotdEcon.normalReward.rewardType, QZRReward::GEM);
  EXPECT_EQ(econ().qotdEcon.bonusReward.rewardAmount, 20);
  EXPECT_EQ(econ().maxExtraLives, 1);

  // Of three starting lives two are extra, and using one leaves 1. Reading the knobs again must
  // not bring it back to 2.
  QZRDataParser::Progress().UseFreeLife({});
  econ().ReadFromKnobs();
  EXPECT_EQ(QZRDataParser::Progress().extraFreeLives, 1) << "the starting lives come once";
}

TEST_F(QuizEconTest, MoreStartingLivesThanHeMayEarnOutliveAKill) {
  StartServer().Ask("POST", "/games/Quizline/local/knobs",
                    R"({"word_gameplay": {"rv_el": {"s_l": 6}}})");
  Start();
  Do("idle");
  // The first of the six starting lives is not an extra one, which leaves 5.
  ASSERT_EQ(QZRDataParser::Progress().extraFreeLives, 5);
  App::Player()->SetLevel(2);
  App::Player()->SaveState();
  Restart();
  EXPECT_EQ(QZRDataParser::Progress().extraFreeLives, 5);
}

}  // namespace
