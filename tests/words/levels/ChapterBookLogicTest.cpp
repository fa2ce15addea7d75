/*
 * Checks the arithmetic that turns a level number into book, chapter and place within the chapter,
 * and back again. There are two layouts, chosen by newGenerator, and the later books of the old
 * one take their sizes from the server. The last test follows the player through the end of a book
 * and counts how often the hook is told.
 */
#include "app/Features.h"
#include "app/econ/GameEcon.h"
#include "app/support/KnobsModel.h"
#include "engine/data/Json.h"
#include "tests/words/levels/WordGame.h"
#include "words/levels/ChapterBookLogic.h"
#include "words/levels/LXQChapterManager.h"
#include "words/levels/LevelHooks.h"

using Logic = ChapterBookLogic;

namespace {
// One row of expectations. Places within a chapter count from 1.
struct Place {
  bool newGenerator;
  int level, book, chapter, cumulativeChapter, within, perChapter, firstOfBook;
};
const Feature library(kWordGames, "library");
int booksFinished = 0;
const Step counted(kAllGames, LevelHooks::Get().bookFinished, 0, [] { ++booksFinished; });
}  // namespace

using ChapterBookLogicTest = WordGame;

// Level 144 as an example: book 3 begins at 81 and has four chapters of 16, so its fourth begins
// at 129 and 144 is the sixteenth level there. Level 2000 likewise ends book 32, which begins at
// 1937.
TEST_F(ChapterBookLogicTest, PlacesOfLevels) {
  const Place places[] = {
      {false, 1, 1, 1, 1, 1, 5, 1},
      {false, 30, 2, 3, 6, 5, 10, 16},
      {false, 155, 5, 5, 20, 10, 10, 106},
      {false, 156, 6, 1, 21, 1, 10, 156},
      {false, 205, 6, 5, 25, 10, 10, 156},
      {false, 206, 7, 1, 26, 1, 10, 206},
      {true, 4, 1, 1, 1, 4, 4, 1},
      {true, 20, 1, 4, 4, 8, 8, 1},
      {true, 21, 2, 1, 5, 1, 12, 21},
      {true, 81, 3, 1, 9, 1, 16, 81},
      {true, 144, 3, 4, 12, 16, 16, 81},
      {true, 145, 4, 1, 13, 1, 16, 145},
      {true, 2000, 32, 4, 128, 16, 16, 1937},
  };
  for (const Place& place : places) {
    SCOPED_TRACE(place.level);
    newGenerator = place.newGenerator;
    const int level = place.level;
    EXPECT_EQ(Logic::GetCurrentBook(level), place.book);
    EXPECT_EQ(Logic::GetCurrentChapter(level), place.chapter);
    EXPECT_EQ(Logic::GetCurrentCumulativeChapter(level), place.cumulativeChapter);
    EXPECT_EQ(Logic::GetLevelWithinChapter(level), place.within);
    EXPECT_EQ(Logic::GetLevelsPerChapter(level), place.perChapter);
    EXPECT_EQ(Logic::GetFirstLevelOfBook(level), place.firstOfBook);
    // Level 30 is the fifth of ten, so its chapter ends at 30 - 5 + 10 = 35.
    EXPECT_EQ(Logic::GetLastLevelOfChapter(level), level - place.within + place.perChapter);
    EXPECT_EQ(Logic::GetLevelsPerChapter(place.book, place.chapter), place.perChapter);
    // The way back counts the levels of a chapter from 0, hence the - 1.
    EXPECT_EQ(
        Logic::GetCumulativeLevelFromBookAndChapter(place.book, place.chapter, place.within - 1),
        level);
    // Both are asked with the level just reached, so they are true on the first level after the
    // end, and also on level 1.
    EXPECT_EQ(Logic::ShowChapterComplete(level), place.within == 1);
    EXPECT_EQ(Logic::ShowBookComplete(level), level == place.firstOfBook);
    App::Player()->SetLevel(level);
    EXPECT_EQ(Logic::GetLevelWithinChapter(), place.within);
  }
}

TEST_F(ChapterBookLogicTest, CountsOfBooks) {
  newGenerator = false;
  EXPECT_EQ(Logic::GetFirstLevelOfSecondBook(), 16);
  EXPECT_EQ(Logic::GetChaptersFromBook(1), 3);
  EXPECT_EQ(Logic::GetChaptersFromBook(12), 5);
  EXPECT_TRUE(Logic::ShowBookIntro(17));
  newGenerator = true;
  EXPECT_EQ(Logic::GetFirstLevelOfSecondBook(), 21);
  EXPECT_EQ(Logic::GetChaptersFromBook(12), 4);
}

// Levels up to 155 keep their chapters of ten. From 156 on, chapters of 20 end first at 175, and
// four of them make 80 levels, so the next book begins at 236.
TEST_F(ChapterBookLogicTest, LaterBooksFollowTheServer) {
  newGenerator = false;
  const auto read = [](std::string_view library) {
    KnobsModel::Set("word_gameplay", Json().Set("eul", 6).Set("tl", Json::Parse(library).value()));
    App::getGameEcon()->ReadFromKnobs();
  };
  read(R"({"ch_p_bk": 4, "lvl_p_ch": 20})");
  EXPECT_EQ(Logic::GetLevelsPerChapter(155), 10);
  EXPECT_EQ(Logic::GetLastLevelOfChapter(156), 175);
  EXPECT_EQ(Logic::GetFirstLevelOfBook(236), 236);
  // Neither zero nor a text is taken as a size: 236 still begins a book, so the values read before
  // remain.
  read(R"({"ch_p_bk": 0, "lvl_p_ch": "x"})");
  EXPECT_EQ(Logic::GetFirstLevelOfBook(236), 236);
}

TEST_F(ChapterBookLogicTest, AFinishedBookIsTold) {
  SceneObject::Make("logic")->Add<ChapterBookLogic>();
  // The counter belongs to the whole run, so it starts again here. Of three levels around 21,
  // where the second book begins, only one may report a finished book.
  booksFinished = 0;
  for (const int level : {20, 21, 22}) {
    App::Player()->SetLevel(level);
    LXQChapterManager::Instance()->LevelWasCompleted();
  }
  EXPECT_EQ(booksFinished, 1);
}
