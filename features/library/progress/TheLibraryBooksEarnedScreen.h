#pragma once
// The books of levels as a list: those finished with the free book that each gave, the current one
// with the book it will give, and some still to come. Opens from the library.

#include "engine/ui/controls/RecyclingList.h"
#include "features/library/progress/TheLibraryBookProgressDisplay.h"
#include "ui/windows/Popup.h"

class LibraryBookDisplay;

class TheLibraryBooksEarnedGridItem : public Component, public ListRow {
 public:
  Ref<LibraryBookDisplay> bookDisplay;
  Ref<TheLibraryBookProgressDisplay> progressDisplay;
  Ref<Button> viewProgressButton;
  Ref<Label> numberText;
  TheLibraryBookProgressDisplay::Click OnClickedGridItem;  // none: the screen above is told

  void SetupGridItem(int bookIndex);  // from 0; one below hides the row
  void SetupGridItem(int bookIndex, TheLibraryBookProgressDisplay::Click onClicked);
  void ScrollCellIndex(int cell) override;
  void ToggleChapterSelected(int chapter) { progressDisplay->ToggleChapterSelected(chapter); }
  void ExecuteProgressDisplayClick(int bookIndex, int chapter);

  void OnCreated() override;

 private:
  int displayedBookIndex = -1;
};

class TheLibraryBooksEarnedScreen : public Popup {
 public:
  Ref<RecyclingList> list;
  int booksBeyondEarned = 6;
  int startingBookIndex = 0;  // of the first row; older saves lack the early books

  static void Open(Action onCloseCallback);
  void DisplayBooksEarned(Action onCloseCallback);
  void OnGridItemBookClicked(int bookIndex, int chapter);
  void OnClickLibrary();

  void OnEnabled() override;
  void OnDisabled() override;

 private:
  Routine ShowCurrentBook(int row);
  Action GiveWay();  // closes; answers with what brings it back
};
