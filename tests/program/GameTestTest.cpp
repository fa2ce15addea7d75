// What all other tests rely on: the fixture starts the real game, plays it, and forgets it.

#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "engine/data/Clock.h"
#include "tests/support/GameTest.h"

#include <gtest/gtest-spi.h>

using GameTestTest = GameTest;

// A level won before Restart has to be found again after it, together with the choice of game.
// Reading "Level 2" once the level scene opens proves that the win itself was kept, not just the
// chosen game.
TEST_F(GameTestTest, PlaysALevelOfEachWordGameAndKeepsIt) {
  for (const GameId game : {GameId::Lexomire, GameId::Pocketril}) {
    Choose(game);
    Start();
    Tap("Play");
    Do("until LevelName");
    Wait(2);
    Do("solve");
    Do("until Continue");
    Restart();
    EXPECT_EQ(App::Game(), game);
    Enter(SceneType::Game);
    Wait(1);
    EXPECT_EQ(Text("LevelName/Level"), "Level 2");
    EXPECT_FALSE(Sees("Play"));
  }
}

TEST_F(GameTestTest, AKillKeepsOnlyWhatWasSaved) {
  Start();
  App::Player()->SetLevel(7);
  // Set by plain assignment and not saved before Kill, so it has to come back empty, while the
  // level set one line above returns as 7.
  App::Player()->email = "never@saved";
  Kill();
  EXPECT_EQ(App::Player()->level(), 7);
  EXPECT_EQ(App::Player()->email, "");
}

TEST_F(GameTestTest, TheServerKnowsThePlayer) {
  App::Player()->SetLevel(7);
  StartServer();
  Start();
  // The id is a single space until the server has given one, so a test for "" would pass at once.
  // The path below is built from it, hence the ASSERT and the wait before it.
  ASSERT_TRUE(Until([] { return App::Player()->id != " "; }));
  Enter(SceneType::Game);
  const std::string path = "/api/users/" + App::Player()->id;
  EXPECT_TRUE(Until([&] { return server().LastBody(path)["user"]["level"].Int() == 7; }));
}

TEST_F(GameTestTest, TheClockGoesWithTheFrames) {
  const DateTime before = Clock::utcNow();
  Wait(10);
  EXPECT_NEAR((Clock::utcNow() - before).totalSeconds(), 10, 0.01);
}

TEST(GameTestErrors, FailATestUnlessItAskedForThem) {
  struct Erring : GameTest {
    void TestBody() override {
      Log::Error("The foreseen one");
      EXPECT_TRUE(Logged("foreseen"));
      Log::Error("A surprise");
    }
  };
  // The macro wants exactly one failure. The temporary dies within the statement, so what its
  // destructor reports is still caught, and "The foreseen one" must be missing from the text
  // because Logged asked for it.
  EXPECT_NONFATAL_FAILURE(Erring().TestBody(), "Errors in the log:\nA surprise");
}
