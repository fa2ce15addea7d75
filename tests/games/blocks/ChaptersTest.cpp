/*
 * Walks the player through level numbers and checks what the level manager builds for them.
 * LevelAt() sets the level and fetches a copy of it, and Chapter() then gives the chapter that
 * level belongs to, so the order of the two calls matters. The first tests read the first 20
 * levels and then 500 generated ones. The later tests reload a stored chapter through Prefs, or
 * build single levels straight from a hand-made LevelRef.
 */
#include "games/blocks/board/GridLayoutDefinitions.h"
#include "games/blocks/levels/ChapterGenerator.h"
#include "games/blocks/tutorials/TKQFtuxData.h"
#include "tests/games/blocks/TimberlynTest.h"

#include <set>

namespace Tessarock {

using Node = GridLayout::NodeType;

class BlocksChaptersTest : public TimberlynTest {
 protected:
  static Level LevelAt(int level) {
    Me().SetLevel(level);
    return *LevelManager::Instance()->GetGameLevel(GameMode::Challenge);
  }
  static const ChapterRef& Chapter() { return LevelManager::Instance()->CurrentChapter(); }
};

TEST_F(BlocksChaptersTest, TheFirstTwoChaptersTeachOneThingAtATime) {
  std::set<Goal::GoalType> known;
  for (int id = 1; id <= 20; ++id) {
    const Level level = LevelAt(id);
    const LevelRef& ref = *LevelManager::Instance()->FindLevel(id);
    // Counts what is new to the player here: one if a powerup is taught, plus one for each goal
    // type not met before. A level that taught the bomb and brought a new goal type would count 2
    // and fail.
    int news = id == Econ().powerupTrashTutorialLevel || id == Econ().powerupBombTutorialLevel ||
               id == Econ().powerupFillTutorialLevel;
    for (const Goal& goal : level.goals) news += known.insert(goal.goalType).second;
    EXPECT_LE(news, 1) << id;
    EXPECT_EQ(Chapter().chapterId, id <= 10 ? 1 : 2);
    EXPECT_EQ(level.goals.size(), ref.goals.size()) << id;
    // A layout id of 0 means the level has no stones or loops, so there is nothing to check
    // against the board.
    for (const auto& [flag, overlay] :
         {std::pair(Node::Stone, ref.stoneLayoutId), std::pair(Node::Loop, ref.loopLayoutId)})
      EXPECT_TRUE(!overlay ||
                  ChapterGenerator::CheckEntireRowColumnCompatible(ref.layoutId, overlay, flag))
          << id;
  }
  EXPECT_EQ(known.size(), 5u);
}

TEST_F(BlocksChaptersTest, GeneratedChaptersKeepTheirRules) {
  // One less than the number of layouts, because layout 1 is left out of the boards gathered
  // below.
  const auto bagSize = Econ().gridLayoutDefinitions().NormalLayouts().size() - 1;
  std::vector<int> boards;
  for (int id = 21; id <= 520; ++id) {
    const Level level = LevelAt(id);
    const LevelRef& ref = *LevelManager::Instance()->FindLevel(id);
    // Ten levels make a chapter: 21 to 30 give 3, and 31 gives 4.
    ASSERT_EQ(Chapter().chapterId, (id - 1) / 10 + 1);
    EXPECT_EQ(std::ranges::count(Chapter().levels, 1, &LevelRef::layoutId), 3);
    EXPECT_TRUE(Goal::IsGoalGridObjective(ref.goals.at(0).goalType));
    // A goal type may come twice in a level, but then with different colours.
    std::set<std::pair<Goal::GoalType, BlockColorType>> kinds;
    for (const Goal& goal : level.goals) {
      EXPECT_GT(goal.left(), 0) << id;
      EXPECT_TRUE(kinds.insert({goal.goalType, goal.goalColorValue}).second) << id;
    }
    EXPECT_FALSE(kinds.empty());
    if (ref.layoutId > 1 && id <= 40) boards.push_back(ref.layoutId);
    const std::vector<int> themes = ChapterGenerator::RecentThemes();
    // Two remembered themes must differ, except that -1 may follow itself.
    EXPECT_TRUE(themes.size() == 1 ||
                (themes.size() == 2 && (themes[0] != themes[1] || themes[0] == -1)));
  }
  // With more boards than layouts to draw from, repeats could not be avoided and the next check
  // would mean nothing.
  ASSERT_LE(boards.size(), bagSize);
  EXPECT_EQ(std::set(boards.begin(), boards.end()).size(), boards.size());
}

TEST_F(BlocksChaptersTest, AStoredChapterIsKeptUnlessItCannotBePlayed) {
  LevelAt(23);
  // This is a copy, so the reload below cannot change what it is compared with.
  ChapterRef stored = Chapter();
  LevelManager::Instance()->LoadChapterData();
  EXPECT_EQ(Chapter(), stored);

  stored.levels[2].layoutId = 999;
  Prefs::SetString(LevelManager::PREFKEY_CHAPTER_DATA, stored.ToString());
  // The pool of unused layouts gets bad ids too, so a chapter rebuilt from it as it stands would
  // fail below.
  Prefs::SetString(ChapterGenerator::PREFKEY_UNUSED_NORMAL_LAYOUTS, "[998,999]");
  LevelManager::Instance()->LoadChapterData();
  for (const LevelRef& level : Chapter().levels) EXPECT_LT(level.layoutId, 900);
}

TEST_F(BlocksChaptersTest, ALevelNeverStartsWithItsGoalsMet) {
  LevelRef ref;
  ref.layoutId = 1;
  // Clearing 0 columns would be met from the start. Two goals go in, and the one that comes out
  // must have something left to do.
  ref.goals = {{Goal::GoalType::ClearStones, 4}, {Goal::GoalType::ClearColumns, 0}};
  const Level level = LevelManager::CreateLevel(ref);
  ASSERT_EQ(level.goals.size(), 1u);
  EXPECT_GT(level.goals[0].left(), 0);
}

TEST_F(BlocksChaptersTest, ACuratedBoardHasRoomForItsOnePieceOnly) {
  LevelRef ref;
  ref.layoutId = 1;
  ref.levelId = 3;
  const Level level = TKQFtuxData::CreateFtuxLevel(ref);
  std::vector<int> open;
  for (int node = 0; node < 81; ++node)
    if (level.gridLayout.gridBlockData.at(size_t(node)) == BlockData()) open.push_back(node);
  // On a board nine cells wide these are columns 3 and 4 of rows 3 and 4, a square of two by two.
  // The middle slot holds shape 9, the square that fills it.
  EXPECT_EQ(open, (std::vector{30, 31, 39, 40}));
  EXPECT_EQ(level.usableShapeIds.at(1).shapeId, 9);
}

}  // namespace Tessarock
