/*
 * Plays the arrow wheel with the angle set by the test, so that the word that is hit does not
 * depend on the spin. ShootAt fires one arrow, and the tests then compare hearts, stuck arrows,
 * speed and the current word set. Others look at the borders of the regions, at different frame
 * rates and at how word sets are drawn from their file.
 */
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "engine/scene/World.h"
#include "engine/ui/graphics/Label.h"
#include "minigames/arrows/ArrowWheelDisc.h"
#include "minigames/arrows/ArrowWheelGameManager.h"
#include "minigames/arrows/ArrowWheelLogic.h"
#include "minigames/arrows/ArrowWheelUIController.h"
#include "minigames/frame/MinigameManager.h"
#include "tests/minigames/frame/MinigameTest.h"
#include "tests/minigames/frame/PlayedMinigame.h"

#include <set>

namespace KVQ::Minigames::ArrowWheel {
using testing::HasSubstr;

class ArrowWheelTest : public MinigameTest {
 protected:
  void Open() {
    Play("ArrowWheel");
    Wait(0.5);
  }

  static ArrowWheelGameManager& game() { return *ArrowWheelGameManager::Instance(); }
  static ArrowWheelLogic& field() { return *ArrowWheelLogic::Instance(); }
  static SceneObject& wheel() { return *field().Wheel->object(); }
  static size_t stuck() { return field().StuckArrowsContainer->children().size(); }

  // Five words share the circle, 72 degrees each, so 72 * n aims at the middle of word n. 0 aims
  // at the odd word. The wait covers the arrow's flight.
  void ShootAt(float angle) {
    field().Wheel->StopSpinning();
    wheel().SetRotation(angle);
    Tap("TapArea");
    Wait(0.45);
  }
};

TEST(ArrowWheelRegions, BeginAtTheirLowerEdge) {
  // Regions are centred on multiples of 72 and own their lower edge: 36 already belongs to region
  // 1, and 108 to region 2. Angles wrap, so -36.1 lies in region 4 and 359 in region 0.
  for (const auto& [angle, region] : {std::pair{-36.f, 0},
                                      {35.9f, 0},
                                      {36, 1},
                                      {108, 2},
                                      {180, 3},
                                      {-180, 3},
                                      {-108, 4},
                                      {-36.1f, 4},
                                      {359, 0}})
    EXPECT_EQ(ArrowWheelLogic::RegionAt(angle), region) << angle;
}

TEST_F(ArrowWheelTest, FourGoodWordsWinAndEachSpeedsTheWheelUp) {
  Open();
  EXPECT_THAT(ArrowWheelGameManager::CurrentLevelInfo(), HasSubstr("<b>8.000</b>"));
  const int set = game().currentLevel;
  for (int word = 1; word <= 3; ++word) {
    ShootAt(72.f * word);
    const Vec2 label = field().Wheel->WordTexts[word]->object()->worldPosition();
    EXPECT_LT(label.y, wheel().worldPosition().y - 180) << "the word that was hit is the lowest";
    EXPECT_TRUE(Sees("Check"));
    Wait(0.5);
  }
  // 97 degrees still lies in region 1, which reaches from 36 to 108, but clear of the arrow stuck
  // at 72.
  ShootAt(72 + 25);  // once more counts nothing
  // Three words at a quarter each; the repeated hit adds nothing.
  EXPECT_EQ(field().SpeedMultiplier(), 1.75f);
  EXPECT_FALSE(Sees("Hint"));
  // The same place as 288, the middle of word 4 and the last one missing.
  ShootAt(-72);
  Wait(0.6);
  EXPECT_EQ(MinigameManager::Instance()->currentPlayerLevel, 1);
  EXPECT_NE(game().currentLevel, set);
  EXPECT_EQ(game().Hearts, 3);
  // The next set starts with a bare wheel at its first speed, while the hearts carry over.
  EXPECT_EQ(stuck(), 0u);
  EXPECT_EQ(field().SpeedMultiplier(), 1);
  EXPECT_NEAR(game().LevelRotation(), 7.973, 0.001);
}

TEST_F(ArrowWheelTest, AStuckArrowBreaksOthersAfterASecondAndTheOddWordEndsTheSet) {
  Open();
  const int set = game().currentLevel;
  ShootAt(72);
  // Less than a second after the first, so both arrows stay and no heart is lost.
  ShootAt(72);
  EXPECT_EQ(stuck(), 2u);
  Wait(1);
  // Now the stuck arrows are old enough to break the one that meets them, so their number stays at
  // two.
  ShootAt(72);
  Wait(1);
  EXPECT_EQ(stuck(), 2u);
  EXPECT_EQ(game().Hearts, 2) << "one heart, though it met two arrows";
  EXPECT_EQ(game().currentLevel, set);

  ShootAt(0);
  EXPECT_TRUE(Sees("Cross"));
  Wait(0.6);
  EXPECT_EQ(game().Hearts, 1);
  EXPECT_NE(game().currentLevel, set);

  // Takes the last heart; the coins given next pay for going on.
  ShootAt(0);
  App::Player()->SetCredits(25);
  Tap("UseCoins");
  ASSERT_TRUE(Until([] { return game().IsPlaying(); }));
  EXPECT_EQ(game().Hearts, 3);
  Json facts;
  MinigameManager::Instance()->OnInjectTracking(facts);
  // Three hearts were lost before the continue, which does not set the count back.
  EXPECT_EQ(facts["Total Lives Used"].Int(), 3);

  ShootAt(0);
  for (const char* button : {"Pause", "Quit", "Restart"}) Tap(button);
  ASSERT_TRUE(Until([] { return game().IsPlaying() && !IsHeld(); }));
  EXPECT_EQ(game().Hearts, 3);
  EXPECT_TRUE(Sees("Hint"));
  MinigameManager::Instance()->OnInjectTracking(facts);
  // Unlike a continue, a restart begins the count again.
  EXPECT_EQ(facts["Total Lives Used"].Int(), 0);
}

TEST_F(ArrowWheelTest, ItPlaysTheSameAtThirtyFramesASecond) {
  Open();
  // Fires three arrows at a turning wheel and returns its angle followed by those of the arrows.
  // Any difference in timing between the frame rates would show in these angles.
  const auto play = [](int rate) {
    game().StartNewLevelFreshLives();
    wheel().SetRotation(-50);
    for (const double pause : {0.5, 1.2, 1.0}) {
      field().FireArrow();
      WaitAt(rate, pause);
    }
    std::vector<float> angles{wheel().rotation()};
    for (const SceneObject* const arrow : field().StuckArrowsContainer->children())
      angles.push_back(arrow->rotation());
    return angles;
  };
  const std::vector<float> atSixty = play(60);
  // The wheel and three stuck arrows; a broken one would make the comparison meaningless.
  ASSERT_EQ(atSixty.size(), 4u);
  EXPECT_THAT(play(30), testing::Pointwise(testing::FloatNear(0.01f), atSixty));
}

TEST_F(ArrowWheelTest, NothingMovesUnderThePause) {
  Open();
  // Within the odd word's region, so the arrow costs a heart when it lands. The pause catches it
  // in flight.
  wheel().SetRotation(20);
  Tap("TapArea");
  Tap("Pause");
  Frame();
  const float angle = wheel().rotation();
  Wait(3);
  EXPECT_EQ(wheel().rotation(), angle);
  EXPECT_EQ(game().Hearts, 3);
  Tap("Resume");
  Wait(0.45);
  EXPECT_EQ(game().Hearts, 2) << "the arrow flies on";
}

TEST_F(ArrowWheelTest, ASetComesBackOnlyAfterAHundredOthers) {
  Open();
  ASSERT_GT(game().Levels().size(), 300u);
  for (const std::string& line : game().Levels()) EXPECT_EQ(Split(line, ",").size(), 5u) << line;
  std::set<int> drawn;
  for (int i = 0; i < 101; ++i) drawn.insert(game().GetRandomLevel());
  EXPECT_EQ(drawn.size(), 101u);
  EXPECT_FALSE(drawn.contains(0));
  // The list of used sets is cut at 100, so a set is free again after that many others.
  EXPECT_EQ(JsonOf(Prefs::GetString("arrow_wheel_used_levels")).size(), 100u);
}

TEST_F(ArrowWheelTest, AShortFileFreesItsOldestSet) {
  WriteResource("minigames/arrows/word_sets.txt", "head\r\nA,B,C,D,E\r\n\r\nF,G,H,I,J");
  Open();
  const int first = game().currentLevel;
  // Head and blank line do not count, which leaves sets 1 and 2. The other one is therefore 3 -
  // first.
  EXPECT_EQ(game().GetRandomLevel(), 3 - first);
  // Both have been used by now, and the one used longest ago comes back.
  EXPECT_EQ(game().GetRandomLevel(), first);
}

TEST_F(ArrowWheelTest, BrokenSetsLeadHome) {
  // The comma at the end makes a sixth, empty word, and a set must have five.
  WriteResource("minigames/arrows/word_sets.txt", "head\nA,B,C,D,E,");
  OpenList();
  Tap("Games/ArrowWheel");
  Tap("\"HOME\"");
  EXPECT_TRUE(Logged("LevelWords.Length:6"));
  EXPECT_TRUE(ListComes());
  // Leaving the broken game has to leave the usual physics step behind.
  EXPECT_FLOAT_EQ(Time::fixedStep(), 0.02f);
}

TEST(ArrowWheelPlayed, ACheckpointOutlivesAKill) {
  PlayToACheckpoint("ArrowWheel", "TapArea");
}

}  // namespace KVQ::Minigames::ArrowWheel
