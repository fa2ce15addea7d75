#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/CurrencyController.h"
#include "economy/golden/GoldenHooks.h"
#include "tests/games/forest/ForestTest.h"
#include "words/board/LineWord.h"
#include "words/board/WordRegion.h"
#include "words/streak/WordStreak.h"

class ForestLevelTest : public ForestTest {
 protected:
  ~ForestLevelTest() override { GoldenHooks::Get().ticketPoints.answer = nullptr; }

  static WordRegion& Board() { return *WordRegion::instance(); }
  static int Letters() {
    int letters = 0;
    for (const LineWord* const line : Board().lines) letters += line->numLetters;
    return letters;
  }
  static void Find(size_t line) { Board().CheckAnswer(Board().lines.at(line)->answer); }
  static void FindAll() {
    for (size_t line = 0; line < Board().lines.size(); ++line) Find(line);
  }
};

TEST_F(ForestLevelTest, EachLetterPaysOnceThroughHintsAndKills) {
  Arrive(SceneType::Game, 5);
  Board().HintClick(true, Board().lines[0], nullptr, false);
  EXPECT_EQ(Me().starsLevelBalance(), 1);
  Frame();
  Restart();
  Enter(SceneType::Game);
  Wait(2);
  Board().HintClick(true, Board().lines[1], nullptr, false);
  EXPECT_EQ(Me().starsLevelBalance(), 2);
  Find(0);
  Wait(2);
  EXPECT_EQ(Text("LevelAcorns"), ToText(Board().lines[0]->numLetters + 1));
  EXPECT_EQ(Me().acorns(), 10);
}

TEST_F(ForestLevelTest, TheStreakPaysWhatThePanelShowsEvenAfterAKillAtTheLastWord) {
  GoldenHooks::Get().ticketPoints.answer = [] { return 2.5f; };
  Arrive(SceneType::Game, 5);
  const int letters = Letters(), factor = static_cast<int>(Board().lines.size()) + 1;
  Prefs::SetString("pp_gvq_ltr_rs", R"({"DailyChallenges":{"OAK":[0]}})");
  Enter(SceneType::Game);
  Wait(2);
  FindAll();
  Wait(0.7);
  EXPECT_EQ(Text("Streak"), Concat(factor, "X"));
  Restart();
  GoldenHooks::Get().ticketPoints.answer = [] { return 2.5f; };
  Enter(SceneType::Game);
  ASSERT_TRUE(Until([] { return Sees("Sum/Times"); }));
  EXPECT_EQ(Text("Sum/Times"), Concat("x", factor));
  ASSERT_TRUE(Until([] { return Sees("Continue"); }));
  EXPECT_EQ(Text("Total"), ToText(letters * factor));
  EXPECT_EQ(Me().acorns(), 10 + letters * factor);
  EXPECT_EQ(Prefs::GetString("pp_gvq_ltr_rs"), R"({"DailyChallenges":{"OAK":[0]}})");
}

TEST_F(ForestLevelTest, ABrokenStreakIsBoughtBackAsItWas) {
  GoldenHooks::Get().ticketPoints.answer = [] { return 2.f; };
  Arrive(SceneType::Game, 5);
  Econ().ss_enabled = true;
  Find(0);
  Find(1);
  Board().CheckAnswer("QQQ");
  EXPECT_EQ(WordStreak::CurrentStreak(), 0);
  const Decimal coins = CurrencyController::GetBalance();
  Wait(1);
  Tap("SaveStreak");
  Wait(1);
  EXPECT_EQ(Text("Streak"), "3X");
  EXPECT_EQ(CurrencyController::GetBalance(), coins - 30);
  EXPECT_FALSE(Sees("SaveStreak"));
}

TEST_F(ForestLevelTest, AChaptersRewardComesBeforeTheForest) {
  Arrive(SceneType::Game, 4);
  FindAll();
  ASSERT_TRUE(Until([] { return Sees("Continue"); }));
  EXPECT_EQ(Text("Continue"), "COLLECT");
  Wait(2);
  Tap("GrowForest");
  ASSERT_TRUE(Until([] { return Sees("ChapterClear"); }));
  EXPECT_TRUE(GetPast([this](const std::string& command) { return Does(command); }, "tap Grow"));
}

TEST_F(ForestLevelTest, ALockedForestLeadsToTheLevel) {
  Me().SetLevel(4);
  Start();
  MetaGame().LoadScene(SceneType::Special, true);
  EXPECT_TRUE(Until([] { return MetaGame().getActiveSceneType() == SceneType::Game; }));
  EXPECT_FALSE(Sees("ToForest"));
}

TEST_F(ForestLevelTest, ADailyChallengePaysItsOwnAcornsOnceAndLeavesTheOpenLevelAlone) {
  StartServer();
  WithoutDailyWindows(server());
  Arrive(SceneType::Game, 7);
  Find(0);
  const int open = Me().starsLevelBalance();
  const auto does = [this](const std::string& command) { return Does(command); };
  Enter(SceneType::Lobby);
  Do("idle");
  ASSERT_TRUE(GetPast(does, "tap DailyChallenge"));
  Tap("Start");
  ASSERT_TRUE(Until([] { return Sees("StarBar"); }));
  Wait(2);
  const int earned = Letters() * static_cast<int>(Board().lines.size());
  for (size_t word = 0; word < Board().lines.size(); ++word) {
    Board().CheckAnswer(Trim(Do("marked")));
    Wait(1);
  }
  ASSERT_TRUE(Until([] { return Sees("WGDailyChallengeLevelComplete"); }));
  Wait(2);
  Tap("\"CONTINUE\"");
  ASSERT_TRUE(Until([] { return Sees("Days"); }));
  EXPECT_EQ(Me().acorns(), 10 + earned);
  EXPECT_EQ(Me().starsLevelBalanceNormal, open);
  EXPECT_TRUE(Sees("Week/Bar"));
}

TEST_F(ForestLevelTest, ThePanelComesBackFromTheStore) {
  StartServer();
  Arrive(SceneType::Game, 5);
  FindAll();
  ASSERT_TRUE(Until([] { return Sees("Continue"); }));
  Wait(2);
  Tap("Top/Coins/Store");
  Wait(3);
  EXPECT_FALSE(Sees("Continue"));
  Do("key Back");
  ASSERT_TRUE(GetPast([this](const std::string& command) { return Does(command); }, "solve 1"));
  EXPECT_EQ(Me().level(), 6);
}
