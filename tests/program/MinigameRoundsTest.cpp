// The levels of every mini-game as its frame plays them: what comes of a win, a loss, a pause and a
// departure is the same in all.

#include "app/AppConfigs.h"
#include "app/player/Prefs.h"
#include "minigames/frame/Round.h"
#include "minigames/frame/hud/MinigamePause.h"
#include "tests/minigames/frame/MinigameTest.h"

using namespace KVQ::Minigames;

class MinigameRoundsTest : public MinigameTest {
 protected:
  static Round& Level() { return *Round::Current(); }
  static bool TakesMoves() { return Round::Current() && Level().TakesMoves(); }
  static int Number() { return Session().currentPlayerLevel; }

  // Beyond its lessons.
  void PlayBy(const MiniGame& game) {
    Prefs::SetString(game.id, R"({"checkpoint": 5})");
    Bootstrapper::Instance()->HandleDeeplinkIntoMinigame(game.deeplinkIndex);
    ASSERT_TRUE(
        Until([&game] { return MinigameManager::CurrentMinigameId() == game.id && TakesMoves(); }));
  }

  void WinOne() {
    const int before = Number();
    Level().Won(1);
    Do("key Back");
    EXPECT_FALSE(IsHeld()) << "quitting now would lose the level";
    EXPECT_EQ(Number(), before);
    ASSERT_TRUE(Until(TakesMoves));
    EXPECT_EQ(Number(), before + 1);
  }

  // Down to the offer to continue, which is taken.
  void LoseAll() {
    const int before = Number();
    Level().Lost(1);
    Do("key Back");
    Wait(2);
    EXPECT_TRUE(Level().decided() && !Sees("UseCoins")) << "a pause holds the result";
    Tap("Resume");
    ASSERT_TRUE(Until([] { return TakesMoves() || IsHeld(); }));
    for (int lives = 0; !IsHeld(); ++lives) {
      ASSERT_LT(lives, 5);
      Level().Lost();
    }
    Tap("UseCoins");
    ASSERT_TRUE(Until(TakesMoves));
    EXPECT_EQ(Number(), before);
  }

  void ReachACheckpoint() {
    const int next = Session().GetNextCheckpointLevel();
    Session().currentPlayerLevel = Session().GetCurrentRank().rankLevel + next - 1;
    Level().Won(1);
    const std::string id = MinigameManager::CurrentMinigameId();
    EXPECT_EQ(MinigameManager::LoadMiniGameData(id).checkpointLevel, next);
  }
};

// A link leads from the moment of one game's result into the next game.
TEST_F(MinigameRoundsTest, AreTheSameInEachGame) {
  OpenList();
  App::Player()->SetCredits(10000);
  for (const MiniGame& game : App::Configuration()->minigamesConfig->minigames) {
    if (!game.enabled) continue;
    SCOPED_TRACE(game.id);
    ASSERT_NO_FATAL_FAILURE(PlayBy(game));
    for (const bool held : {true, false}) {
      Do("key Back");
      EXPECT_EQ(IsHeld(), held);
    }
    ASSERT_NO_FATAL_FAILURE(WinOne());
    ASSERT_NO_FATAL_FAILURE(LoseAll());
    ReachACheckpoint();
  }
  Session().HandleHomeClicked(false);
  EXPECT_TRUE(ListComes());
}

// In each game that spells a word. The hints alone win it.
TEST_F(MinigameRoundsTest, TheLetterThatHeHasFoundIsShownLastAndNotSold) {
  OpenList();
  int sellers = 0;
  for (const MiniGame& game : App::Configuration()->minigamesConfig->minigames) {
    if (!game.enabled) continue;
    SCOPED_TRACE(game.id);
    ASSERT_NO_FATAL_FAILURE(PlayBy(game));
    App::Player()->SetCredits(10000);
    const int before = Number();
    Decimal coins;
    Does("solve 1");
    if (!Sees("Place0") || !Does("solve help")) continue;
    ++sellers;
    for (Wait(1); Number() == before && !Level().decided(); Wait(1)) {
      ASSERT_EQ(Text("Place0"), "");
      coins = App::Player()->credits();
      Do("solve help");
    }
    EXPECT_EQ(App::Player()->credits(), coins);
  }
  EXPECT_GT(sellers, 0);
}
