/*
 * Samples a thousand generated tracks for a way through, then plays the snake game itself. The
 * played tests steer by drags, let time pass and read the snake's place and its remaining
 * segments. Most of the collision tests begin with HeadForAWrongWord, which leaves only words on
 * the track and puts the snake below one that hurts. Segments serve as lives, so a word's length
 * against the snake's length decides what each of them expects.
 */
#include "engine/data/Random.h"
#include "engine/scene/World.h"
#include "engine/ui/graphics/Label.h"
#include "minigames/blocksnake/BlockSnakeController.h"
#include "minigames/blocksnake/BlockSnakeLevelStreamer.h"
#include "minigames/blocksnake/BlockSnakeManager.h"
#include "minigames/blocksnake/BlockSnakeUIController.h"
#include "tests/minigames/blocksnake/Solvable.h"
#include "tests/minigames/frame/PlayedMinigame.h"
#include "tests/minigames/frame/SpellingTest.h"

using namespace KVQ::Minigames::SnackBlock;
using enum SnakeGridSpaceType;

TEST(SnakeTrackTest, EveryTrackHasAWayThrough) {
  for (int made = 0; made < 1000; ++made) {
    // Runs through 0 to 11 sections; a track asked for with none still has to hold one row of
    // words.
    const int sections = made % 12;
    const Track track = MakeTrack(sections, false);
    ASSERT_EQ(std::ranges::count_if(track, IsWordRow), std::max(sections, 1));
    ASSERT_TRUE(IsSolvable(track));
    for (size_t y = 1; y + 1 < track.size(); ++y) {
      const Row &row = track[y], &below = track[y - 1];
      ASSERT_LT(std::ranges::count(row, obstacle), kColumns);
      // Above a row with obstacles or words there may be no words, and an obstacle only where the
      // row below has one in the same lane. Obstacles can thus carry on upwards from such a row
      // but not begin there, which leaves the snake a row in which to change lanes.
      const bool hemmedIn = std::ranges::count(below, obstacle) || IsWordRow(below);
      ASSERT_FALSE(hemmedIn && IsWordRow(row));
      for (int x = 0; x < kColumns; ++x)
        ASSERT_FALSE(hemmedIn && row[x] == obstacle && below[x] != obstacle);
      if (!IsWordRow(row)) continue;
      ASSERT_EQ(std::ranges::count(row, wordBlockadeValid), 1);
    }
  }
}

class BlockSnakeTest : public MinigameTest {
 protected:
  static BlockSnakeManager& Game() { return *BlockSnakeManager::Instance(); }
  static BlockSnakeController& Snake() { return *Game().mySnake; }
  static auto Blocks() { return Game().streamer->object()->GetAllBelow<BlockSnakeBlock>(); }

  // A first game with nothing but words on the track, and the snake in the lane of a wrong one.
  BlockSnakeBlock& HeadForAWrongWord(std::string_view word) {
    Play("BlockSnake");
    for (const BlockSnakeBlock* const block : Blocks()) block->object()->SetActive(block->IsWord());
    // Relies on one of the first two blocks being a wrong word: if the first does no harm, the
    // second is taken.
    BlockSnakeBlock& wrong = *(Blocks()[0]->Hurts() ? Blocks()[0] : Blocks()[1]);
    wrong.wordText->SetText(word);
    const float share = wrong.object()->position().x / 1080;
    Game().uiCont->DragInput_HandleDragAction(share);
    Snake().HandleHorizInput(share);
    App::Player()->SetCredits(25);
    return wrong;
  }
};

TEST_F(BlockSnakeTest, FromTheLessonToACheckpointAndHome) {
  Play("BlockSnake");
  Wait(2);
  EXPECT_TRUE(Sees("Lesson"));
  EXPECT_EQ(Snake().place().y, 0);
  for (int row = 0; row < 5; ++row) Do("solve");
  const int length = Snake().livesRemaining();
  EXPECT_EQ(Snake().LivesUsed(), 0);
  Tap("Continue");
  EXPECT_EQ(Text("TopBar/Level"), "LVL 6");
  EXPECT_EQ(Snake().livesRemaining(), length);
  const Vec2 end = Snake().myTails.back()->position() / kUnit;
  // The tail's end may lie at most 0.47 units per segment from the head, 1.41 for three segments.
  // It is an upper bound, so a snake in a bend passes too.
  EXPECT_LT(end.DistanceTo(Snake().place()), 0.47f * float(length));

  Tap("Pause");
  const Vec2 place = Snake().place();
  Wait(3);
  EXPECT_EQ(Snake().place(), place);
  Session().HandleHomeClicked(false);
  ASSERT_TRUE(ListComes());
  EXPECT_EQ(Time::fixedStep(), 0.02f);
}

// The snake starts with three segments, so HORSE stops it with two letters left. The continue
// gives three new ones, HO takes two of them, and one is left when the level counts.
TEST_F(BlockSnakeTest, AWrongWordCostsASegmentForEachLetter) {
  const BlockSnakeBlock& wrong = HeadForAWrongWord("HORSE");
  ASSERT_TRUE(Until([] { return Snake().LivesUsed() == 1; }));
  Wait(0.3);
  EXPECT_EQ(Snake().LivesUsed(), 1);
  Tap("UseCoins");
  EXPECT_EQ(wrong.wordText->text(), "HO");
  Wait(2);
  EXPECT_EQ(Snake().livesRemaining(), 3);
  ASSERT_TRUE(Until([] { return Session().currentPlayerLevel == 1; }));
  EXPECT_EQ(Snake().livesRemaining(), 1);
}

// Three letters meet three segments, so word and snake run out together. Running out comes first:
// the level stays at 0 until the continue, which then costs none of its three new segments.
TEST_F(BlockSnakeTest, AWordWornDownWithTheLastSegmentCountsOnlyAfterAContinue) {
  HeadForAWrongWord("COW");
  ASSERT_TRUE(Until([] { return Sees("UseCoins"); }));
  EXPECT_EQ(Session().currentPlayerLevel, 0);
  Tap("UseCoins");
  ASSERT_TRUE(Until([] { return Session().currentPlayerLevel == 1; }));
  EXPECT_EQ(Snake().livesRemaining(), 3);
}

TEST_F(BlockSnakeTest, NoDragIsFastEnoughToGetThroughAHedge) {
  HeadForAWrongWord("COW");
  Snake().HandleHorizInput(-2);
  Wait(0.1);
  // The hedge is put at the snake's own height while it is at the far left, so the drag to the
  // right has to cross it sideways.
  SceneObject::Copy(Game().streamer->blockerObject, Game().streamer->object())
      ->SetPosition({0, Snake().place().y * kUnit});
  Snake().HandleHorizInput(2);
  Wait(0.1);
  // The snake stops with its edge against the hedge's left side at -0.75, and touching it from the
  // side costs nothing.
  EXPECT_NEAR(Snake().place().x, -0.75f - Snake().snakeRadius, 0.02f);
  EXPECT_EQ(Snake().LivesUsed(), 0);
}

TEST_F(BlockSnakeTest, ItPlaysTheSameAtThirtyFramesASecond) {
  Play("BlockSnake");
  // Enough segments to outlast the eight seconds of the course, words included.
  Snake().startingLifes = 30;
  const auto play = [](int rate) {
    // Seed, level and drags are the same for both runs, so only the frame rate can make the
    // courses differ. They are compared exactly, floats included.
    Random().Seed(4);
    Session().currentPlayerLevel = 1;
    Game().StartGame(true);
    Game().uiCont->DragInput_HandleDragAction(0);
    std::vector<std::tuple<float, float, int, int>> course;
    for (const float drag : {0.1f, -0.4f, 0.2f, 0.5f, -0.3f, -0.2f, 0.4f, -0.1f}) {
      Snake().HandleHorizInput(drag);
      WaitAt(rate, 1);
      course.emplace_back(Snake().place().x, Snake().place().y, Snake().LivesUsed(),
                          Snake().livesRemaining());
    }
    return course;
  };
  const auto atSixty = play(60);
  // Without a loss on the way the comparison would say nothing about collisions.
  EXPECT_GT(Snake().LivesUsed(), 0);
  EXPECT_EQ(play(30), atSixty);
}

TEST(BlockSnakePlayed, ToACheckpointThatSurvivesAKill) {
  PlayToACheckpoint("BlockSnake", "TopBar/Pause", {"GiveUp", "Home"});
}
