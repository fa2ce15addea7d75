#pragma once
// The levels of one chapter, below the row of their book. From the player's own level the game
// goes on.

#include "words/completion/WGChapterSelectLevelItem.h"

class TheLibraryBooksEarnedGridItem;

class TheLibraryBookProgressPopup : public ChapterLevelList {
 public:
  Ref<RecyclingList> list;
  Ref<TheLibraryBooksEarnedGridItem> bookRow;

  // The callback does not run when the player leaves to play.
  void DisplayBookProgress(int bookIndex, int chapterNumber, Action onClosedCallback);
  void SetupGridItem(WGChapterSelectLevelItem& gridItem, int index) override;
  void OnChapterClicked(int bookIndex, int chapter);
  void OnPlayLevelClicked(int level);
  void Close();

 private:
  int currentBookIndex = -1, currentChapterNumber = -1;
};
