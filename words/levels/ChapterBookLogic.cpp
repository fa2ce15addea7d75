/*
 * Works out where a level stands from tables of chapter lengths. BookAt picks the table of a book
 * by the generator in use, PlaceOf walks these tables from level 1, and the public lookups by
 * level draw on its result. No place is cached, so each call follows the generator and knobs of
 * that moment. The instance listens to LXQChapterManager and runs the bookFinished hook when the
 * player's new level opens a book.
 */
#include "words/levels/ChapterBookLogic.h"

#include "app/App.h"
#include "app/SceneManagers.h"
#include "app/behavior/GameplayBehavior.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/FeatureEcon.h"
#include "app/player/Player.h"
#include "words/levels/LXQChapterManager.h"
#include "words/levels/LevelHooks.h"

#include <algorithm>
#include <numeric>

static const GameManager<ChapterBookLogic> chapterBookLogicManager(kWordGames, "ChapterBookLogic",
                                                                   20);

namespace {

using Book = std::vector<int>;  // how many levels each chapter has

// Of the first generator, all books after the early ones.
struct LaterBookEcon : FeatureEcon<LaterBookEcon> {
  int chapters = 5, levelsPerChapter = 10;
};
// PlaceOf divides by the levels of a later book, so neither number may come down to 0.
const FeatureKnobs laterBookKnobs([]() -> KnobTable {
  constexpr int kMost = 1000;
  LaterBookEcon& econ = LaterBookEcon::Get();
  return {{"tl.ch_p_bk", econ.chapters, 1, kMost},
          {"tl.lvl_p_ch", econ.levelsPerChapter, 1, kMost}};
});

// All callers share this one vector, which each call refills from the knobs: 5 and 10 give five
// chapters of 10.
const Book& LaterBook() {
  static Book book;
  const LaterBookEcon& econ = LaterBookEcon::Get();
  book.assign(static_cast<size_t>(econ.chapters), econ.levelsPerChapter);
  return book;
}

// Past these PlaceOf passes several books in one step, so neither list in BookAt may hold more
// than this many.
constexpr int kMostEarlyBooks = 5;  // of either generator; all books after them are alike

const Book& BookAt(int book) {
  static const std::vector<Book> first = {
      {5, 5, 5}, {5, 5, 10}, {5, 5, 10, 10}, {5, 5, 10, 10, 10}, {10, 10, 10, 10, 10}};
  static const std::vector<Book> second = {{4, 4, 4, 8}, {12, 16, 16, 16}};
  static const Book laterOfSecond(4, 16);
  const bool isSecond = Gameplay().UseNewLevelGen();
  const std::vector<Book>& early = isSecond ? second : first;
  // Books count from 1; anything lower is taken as book 1.
  const auto place = static_cast<size_t>(std::max(book, 1) - 1);
  return place < early.size() ? early[place] : isSecond ? laterOfSecond : LaterBook();
}

int LevelsOf(const Book& book) {
  return std::accumulate(book.begin(), book.end(), 0);
}

struct Place {
  int book = 1;
  int firstOfBook = 1;
  int chapter = 1;
  int firstOfChapter = 1;
  int levelsInChapter = 0;
  int chaptersBefore = 0;  // in earlier books
};

// First passes whole books until the level lies inside place.book, then chapters within that book.
Place PlaceOf(int level) {
  if (level < 1) level = std::max(App::Player()->level(), 1);
  Place place;
  while (level - place.firstOfBook >= LevelsOf(BookAt(place.book))) {
    const Book& book = BookAt(place.book);
    // Early books differ in length and are passed one at a time; later ones are equal, so a
    // division passes them together. With the first generator and default knobs, level 300 reaches
    // book 6 at level 156, 144 / 50 passes 2 more books, and book 8 starts at 256.
    const int passed =
        place.book > kMostEarlyBooks ? (level - place.firstOfBook) / LevelsOf(book) : 1;
    place.firstOfBook += passed * LevelsOf(book);
    place.chaptersBefore += passed * static_cast<int>(book.size());
    place.book += passed;
  }
  place.firstOfChapter = place.firstOfBook;
  for (const int levels : BookAt(place.book)) {
    place.levelsInChapter = levels;
    // The level is known to lie in this book, so the loop ends here and chapter stays within the
    // book. Level 300 passes four chapters of 10 from 256 and lands in chapter 5, which starts at
    // 296.
    if (level < place.firstOfChapter + levels) break;
    place.firstOfChapter += levels;
    ++place.chapter;
  }
  return place;
}

}  // namespace

int ChapterBookLogic::GetCurrentBook(int level) {
  return PlaceOf(level).book;
}
int ChapterBookLogic::GetFirstLevelOfBook(int level) {
  return PlaceOf(level).firstOfBook;
}
int ChapterBookLogic::GetChaptersPerBook(int level) {
  return GetChaptersFromBook(GetCurrentBook(level));
}
int ChapterBookLogic::GetCurrentChapter(int level) {
  return PlaceOf(level).chapter;
}
int ChapterBookLogic::GetCurrentCumulativeChapter(int level) {
  const Place place = PlaceOf(level);
  return place.chaptersBefore + place.chapter;
}
int ChapterBookLogic::GetFirstLevelOfChapter(int level) {
  return PlaceOf(level).firstOfChapter;
}
int ChapterBookLogic::GetLastLevelOfChapter(int level) {
  const Place place = PlaceOf(level);
  return place.firstOfChapter + place.levelsInChapter - 1;
}
int ChapterBookLogic::GetLevelsPerChapter(int level) {
  return PlaceOf(level).levelsInChapter;
}

static int OrPlayers(int level) {
  return level < 1 ? App::Player()->level() : level;
}

int ChapterBookLogic::GetLevelWithinChapter(int level) {
  return OrPlayers(level) - GetFirstLevelOfChapter(level) + 1;
}

int ChapterBookLogic::GetChaptersFromBook(int book) {
  return static_cast<int>(BookAt(book).size());
}

int ChapterBookLogic::GetLevelsPerChapter(int book, int chapter) {
  const Book& chapters = BookAt(book);
  const int last = static_cast<int>(chapters.size());
  // A chapter outside the book takes the length of the nearest one instead of reading past the
  // vector.
  return chapters[static_cast<size_t>(std::clamp(chapter, 1, last) - 1)];
}

int ChapterBookLogic::GetCumulativeLevelFromBookAndChapter(int book, int chapter,
                                                           int levelInChapterIndex) {
  // The way back from PlaceOf: with the first generator, book 2, chapter 3, index 0 gives 1 + 15 +
  // 5 + 5 = 26.
  int level = 1 + levelInChapterIndex;
  for (int before = 1; before < book; ++before) level += LevelsOf(BookAt(before));
  for (int before = 1; before < chapter; ++before) level += GetLevelsPerChapter(book, before);
  return level;
}

bool ChapterBookLogic::ShowChapterComplete(int level) {
  return OrPlayers(level) == GetFirstLevelOfChapter(level);
}
bool ChapterBookLogic::ShowBookComplete(int level) {
  // With the first generator book 1 has 15 levels, so this holds on level 16. It holds on level 1
  // too, which opens book 1.
  return OrPlayers(level) == GetFirstLevelOfBook(level);
}
bool ChapterBookLogic::ShowBookIntro(int level) {
  return OrPlayers(level) == GetFirstLevelOfBook(level) + 1;
}

void ChapterBookLogic::InitKestrelSingleton() {
  LXQChapterManager::Instance()->OnLevelCompleted.Add(this,
                                                      &ChapterBookLogic::HandleLevelCompleted);
}

void ChapterBookLogic::HandleLevelCompleted() {
  // The player's level is already the next one here, so ShowBookComplete needs no level.
  if (MetaGame().supportsLibrary() && ShowBookComplete()) LevelHooks::Get().bookFinished.Run();
}
