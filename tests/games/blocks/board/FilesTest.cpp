/*
 * Covers what the block puzzle reads and writes: a level's text, the chapter files with their
 * copies in the data folder, and the loop layouts. The tests work on the parsers and managers
 * directly, without entering a scene. The chapter test writes its own resources first, since the
 * parser copies and loads them when it is first asked for. The loop test runs over each loop
 * layout of the shipped definitions and ends with one that is broken on purpose.
 */
#include "engine/data/Files.h"
#include "engine/play/Options.h"
#include "games/blocks/board/GridLayoutDefinitions.h"
#include "games/blocks/board/LoopMechanicManager.h"
#include "games/blocks/levelfile/TKQDataParser.h"
#include "tests/games/blocks/board/BoardTest.h"

#include <set>

namespace Tessarock {

using BlockFilesTest = BoardTest;

TEST_F(BlockFilesTest, ALevelIsReadByNamesOrNumbersAndWrittenInNumbers) {
  // The input mixes names and numbers for the same kinds of values, has a key that no level knows,
  // and gives block data for just one of its two cells.
  const auto level = Level::Parse(R"({"gameMode": "Zen", "levelId": -10, "other": 1,
      "goals": [{"goalType": "RemoveBlocks", "targetValue": 5, "goalColorValue": 4}],
      "gridLayout": {"columnCount": 2, "gridData": [1, 65],
                     "extraGridData": [{"cellId": 1, "loopNextCell": 1}],
                     "gridBlockData": [{"fillColorType": "Color2"}]},
      "colorsRemoved": ["Color6", 3], "additionalMechanics": [{"mt": "Loops", "md": {"a": 7}}]})");
  // Slot 1 is set while the list is still empty, so it grows to its three slots, and the others
  // get zeros.
  level->SetUsableShapeData(1, 2, Color4);
  // Slots run from 0 to 2, so this call changes nothing.
  level->SetUsableShapeData(3, 9, Color4);
  // Both sides are parsed before they are compared, so spacing does not matter. Names have become
  // numbers, the unknown key is gone, and the second cell has got an empty block.
  EXPECT_EQ(JsonOf(level->ToString()), JsonOf(R"({"gameMode": 1, "levelId": -10,
      "goals": [{"goalType": 3, "targetValue": 5, "currentValue": 0, "goalColorValue": 4}],
      "gridLayout": {"columnCount": 2, "gridData": [1, 65],
                     "extraGridData": [{"cellId": 1, "loopNextCell": 1}],
                     "gridBlockData": [{"fillColorType": 3, "breaksRequired": 0},
                                       {"fillColorType": 0, "breaksRequired": 0}]},
      "colorsRemoved": [7, 3],
      "usableShapeIds": [{"shapeId": 0, "shapeColor": 0}, {"shapeId": 2, "shapeColor": 5},
                         {"shapeId": 0, "shapeColor": 0}],
      "additionalMechanics": [{"mt": 301, "md": {"a": 7}}]})"));
}

TEST_F(BlockFilesTest, ChaptersSurviveDamagedForeignAndStaleCopies) {
  HideContent();
  WriteResource("game/Timberlyn/Levels/A.json",
                R"({"cid": 1, "levels": [{"lid": 2}, {"lid": 1}]})");
  WriteResource("game/Timberlyn/Levels/B.json", R"({"cid": 2, "levels": [{"lid": 3}]})");
  WriteResource("game/Timberlyn/Levels/T.json", R"({"cid": 0, "levels": [{"lid": 9}]})");
  const std::string folder = Options::current().gameData() + "/chapters/";
  Files::MakeFolder(folder);
  // A copy that has no resource of its own. It has to be gone once the parser has made its copies.
  Files::Write(folder + "Old.txt", R"({"cid": 3, "levels": [{"lid": 4}]})");
  // The first call makes the parser and with it the copies, so all files above have to exist by
  // now.
  TKQDataParser& parser = *TKQDataParser::Instance();
  EXPECT_EQ(Files::List(folder), (Rows{"A.txt", "B.txt", "T.txt"}));
  // Level 1 comes second in the file and is still the chapter's first level, so the order in the
  // file does not decide.
  EXPECT_EQ(parser.GetPredefinedChapterDataFromLevel(2)->FirstLevel().levelId, 1);
  // The chapter with the id 0 is the tutorial.
  EXPECT_TRUE(parser.TutorialChapter());

  // One copy is damaged and one file is no chapter at all. Loading again has to get past both.
  Files::Write(folder + "B.txt", "{");
  Files::Write(folder + "Notes.txt", "milk");
  parser.LoadData();
  EXPECT_TRUE(Logged("Not a chapter"));
  EXPECT_EQ(Files::Read(folder + "B.txt"), "{") << "they are copied once for each version";
  // Two levels of A and one of B: B still counts though its copy is broken, and the tutorial's
  // level is left out.
  EXPECT_EQ(parser.TotalPredefinedLevels(), 3);
  EXPECT_EQ(parser.TotalPredefinedChapters(), 2);
}

TEST_F(BlockFilesTest, LoopsAreClosedAndTheirSeedDecidesTheirDirection) {
  LoopMechanicManager& loops = *LoopMechanicManager::Instance();
  const auto definitions = GridLayoutDefinitions::Load();
  ASSERT_FALSE(definitions.LoopLayouts().empty());
  for (const GridLayout& drawn : definitions.LoopLayouts()) {
    // Collects where the first cell leads under each seed.
    std::set<int> ways;
    for (int seed = 0; seed < 8; ++seed) {
      const LevelMechanicMetadata mechanic{MechanicType::Loops, Json().Set("dir_randseed", seed)};
      // The same seed has to give the same result on two fresh copies of the layout.
      GridLayout one = drawn, again = drawn;
      loops.SetupLoops(one, mechanic);
      loops.SetupLoops(again, mechanic);
      EXPECT_EQ(one, again);
      ways.insert(one.extraGridData[0].loopNextCell);
      // Setting up a layout that already has its direction must work too. LoopList then has to
      // hold each cell of the layout on some loop.
      loops.SetupLoops(one, mechanic);
      size_t onLoops = 0;
      for (const auto& path : loops.LoopList()) onLoops += path.size();
      EXPECT_EQ(onLoops, drawn.extraGridData.size());
    }
    // Over the eight seeds the first cell leads to two different neighbours, so both directions do
    // come up.
    EXPECT_EQ(ways.size(), 2u);
  }
  // Cell 0 leads to 1, but 1 and 2 lead just to each other. Nothing comes back to 0, so this is no
  // closed loop and the list stays empty.
  GridLayout tail{3, {1, 1, 1}, {{0, 1}, {1, 2}, {2, 1}}};
  loops.SetupLoops(tail, {});
  EXPECT_TRUE(loops.LoopList().empty());
}

}  // namespace Tessarock
