/*
 * Checks the word drop game: the lesson, the growing stack of scoops, lives, pauses and the speed
 * of the fall. The fixture reaches the holder and the falling scoops through the game manager, so
 * the game must be open first. Falling can be empty between drops, and tests wait for a scoop
 * before they take the first one.
 */
#include "minigames/worddrop/IceCreamController.h"
#include "minigames/worddrop/WordDropController.h"
#include "minigames/worddrop/WordDropUIController.h"
#include "tests/minigames/frame/PlayedMinigame.h"
#include "tests/minigames/frame/SpellingTest.h"

using namespace KVQ::Minigames::WordDrop;

class WordDropTest : public MinigameTest {
 protected:
  static WordDropManager& Game() { return *WordDropManager::Instance(); }
  static IceCreamController& Holder() { return *Game().iceCreamController; }
  static auto Falling() { return Game().wordDropController->dropHolder->children(); }
};

TEST_F(WordDropTest, TheLessonThenScoopsUpToACheckpoint) {
  Play("WordDrop");
  EXPECT_TRUE(Sees("Catch"));
  for (int scoop = 0; scoop < 5; ++scoop) Do("solve");
  EXPECT_FALSE(Sees("Catch") || Sees("Dodge"));
  Tap("Continue");
  EXPECT_EQ(Text("TopBar/Level"), "LVL 6");
  EXPECT_EQ(Game().PlayerLives(), 3);
  ASSERT_EQ(Holder().myTails.size(), 5u);
  const Vec2 cone = Holder().coneObject->worldPosition() - Holder().object()->worldPosition();
  // Five scoops of 96 put the cone 480 below the holder, give or take 60.
  EXPECT_NEAR(cone.y, -5 * 96, 60);

  // A catch while the stack breaks up stays.
  Game().HandleFail();
  Wait(0.3);
  // The old stack is still breaking up at this moment, and its end must take away the five old
  // scoops but not this new one.
  Holder().AddTail("NEW", nullptr);
  Wait(1);
  EXPECT_EQ(Holder().myTails.size(), 1u);
}

TEST_F(WordDropTest, WhoLetsTheWrongWordOfTheLessonFallIsNotHitByIt) {
  for (int visit = 0; visit < 8; ++visit) {
    Play("WordDrop");
    Do("solve 1");
    ASSERT_TRUE(Until([] { return Sees("Dodge"); }));
    ASSERT_TRUE(Until([] { return !Sees("Dodge"); }));
    EXPECT_EQ(Game().PlayerLives(), 3);
    Restart();
  }
}

TEST_F(WordDropTest, NothingFallsUnderAPauseAndAContinueClearsTheAir) {
  Play("WordDrop");
  ASSERT_TRUE(Until([] { return !Falling().empty(); }));
  Tap("Pause");
  const float height = Falling()[0]->worldPosition().y;
  Wait(10);
  // The heights are compared exactly, so even a tiny move under the pause fails.
  EXPECT_EQ(Falling()[0]->worldPosition().y, height);
  Tap("Resume");

  for (int life = 0; life < 4; ++life) Game().HandleFail();
  App::Player()->SetCredits(25);
  Tap("UseCoins");
  Wait(1);
  EXPECT_TRUE(Falling().empty());
  EXPECT_EQ(Game().PlayerLives(), 3);
  EXPECT_FALSE(Game().IsPaused());
}

TEST_F(WordDropTest, ARightWordMissedCostsALife) {
  Play("WordDrop");
  ASSERT_TRUE(Until([] { return !Falling().empty(); }));
  // The holder moves to the side away from the scoop, so that it cannot catch it.
  Holder().HandleHorizInput(Falling()[0]->position().x < 0 ? 2.f : -2.f);
  Wait(6);
  EXPECT_EQ(Game().PlayerLives(), 2);
  EXPECT_EQ(Game().PlayerScoops(), 0);
}

TEST_F(WordDropTest, ScoopsFallTheSameAtThirtyFramesASecond) {
  Play("WordDrop");
  WordDropFTUXManager::Instance()->EndFTUX();
  // Without the holder no scoop is caught, and heights depend on the fall alone.
  Holder().object()->SetActive(false);
  const auto play = [](int rate) {
    Game().wordDropController->RemoveScoops();
    Game().wordDropController->ResetDrops();
    std::vector<float> heights;
    // The same seed gives both runs the same drops, so only the frame rate differs.
    Random().Seed(2);
    WaitAt(rate, 0.2);  // no look at the very moment when one comes or goes
    for (int second = 0; second < 10; ++second) {
      WaitAt(rate, 1);
      for (const SceneObject* const scoop : Falling()) heights.push_back(scoop->position().y);
    }
    return heights;
  };
  const std::vector<float> atSixty = play(60);
  // Two empty lists would match as well, so there must be enough heights to compare.
  ASSERT_GT(atSixty.size(), 5u);
  EXPECT_THAT(play(30), testing::Pointwise(testing::FloatNear(0.5f), atSixty));
}

TEST(WordDropPlayed, ToACheckpointThatSurvivesAKill) {
  PlayToACheckpoint("WordDrop", "Wafer", {"Pause", "Resume", "Pause", "Quit"});
}
