#pragma once
// Levels come in chapters, and chapters in books. This tells every screen where a level stands:
// how far a chapter goes, whether a book was just finished. The two level generators lay out their
// chapters differently; the one in use counts. Its one instance grants a book of the library for
// each book finished.

#include "app/KestrelSingleton.h"

class ChapterBookLogic : public KestrelSingleton<ChapterBookLogic> {
 public:
  // All counted from 1. Without a level, for the player's.
  static int GetCurrentBook(int level = 0);
  static int GetFirstLevelOfBook(int level = 0);
  static int GetChaptersPerBook(int level = 0);
  static int GetCurrentChapter(int level = 0);            // within its book
  static int GetCurrentCumulativeChapter(int level = 0);  // from the start of the game
  static int GetFirstLevelOfChapter(int level = 0);
  static int GetLastLevelOfChapter(int level = 0);
  static int GetLevelsPerChapter(int level = 0);
  static int GetLevelWithinChapter(int level = 0);

  static int GetChaptersFromBook(int book);
  static int GetLevelsPerChapter(int book, int chapter);
  // The player level at a place; here the index within the chapter counts from 0.
  static int GetCumulativeLevelFromBookAndChapter(int book, int chapter, int levelInChapterIndex);
  static int GetFirstLevelOfSecondBook() { return GetCumulativeLevelFromBookAndChapter(2, 1, 0); }

  // For the level that the player has just reached: the one before it ended a chapter or a book.
  static bool ShowChapterComplete(int level = 0);
  static bool ShowBookComplete(int level = 0);
  static bool ShowBookIntro(int level = 0);  // Nothing calls this yet. One level later.

  void HandleLevelCompleted();

 protected:
  void InitKestrelSingleton() override;
};
