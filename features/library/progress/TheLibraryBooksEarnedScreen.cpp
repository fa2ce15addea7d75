/*
 * Shows the books of levels as a list that opens at the current one. OnEnabled works out which
 * book the first row stands for; each row adds its cell number to that and compares the result
 * with the lifetime count to tell finished, current and future books apart. A click goes to the
 * row's own callback if it has one, otherwise to the screen. The screen then gives way to the
 * popup or the library and hands over an action that reopens it.
 */
#include "features/library/progress/TheLibraryBooksEarnedScreen.h"

#include "app/behavior/MetaGameBehavior.h"
#include "app/support/KVQDebug.h"
#include "common/Localization.h"
#include "engine/data/Json.h"
#include "engine/data/Text.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/graphics/Label.h"
#include "features/library/TheLibraryLogic.h"
#include "features/library/progress/TheLibraryBookProgressPopup.h"
#include "features/library/screens/LibraryBookDisplay.h"
#include "features/library/screens/TheLibraryUI.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"

DESCRIBE(TheLibraryBooksEarnedScreen, Popup) {
  REQUIRED(list);
  FIELDS(booksBeyondEarned);
  FUNCTIONS(OnClickLibrary);
}
DESCRIBE(TheLibraryBooksEarnedGridItem, Component) {
  REQUIRED(bookDisplay, progressDisplay, viewProgressButton, numberText);
}

// ---- a row ----

void TheLibraryBooksEarnedGridItem::OnCreated() {
  // The button opens the book at its first chapter. It reads the index at click time, since a row
  // can be set up for another book later.
  viewProgressButton->clicked.Add(this,
                                  [this] { ExecuteProgressDisplayClick(displayedBookIndex, 1); });
}

// Serves rows inside the screen, whose startingBookIndex must already be set. If that is 2, cell 0
// becomes book index 2 and is named "Book3".
void TheLibraryBooksEarnedGridItem::ScrollCellIndex(int cell) {
  const int bookIndex = cell + object()->GetAbove<TheLibraryBooksEarnedScreen>()->startingBookIndex;
  object()->SetName(Concat("Book", bookIndex + 1));
  SetupGridItem(bookIndex);
}

void TheLibraryBooksEarnedGridItem::SetupGridItem(int bookIndex,
                                                  TheLibraryBookProgressDisplay::Click onClicked) {
  // The other overload leaves the callback alone, so rows set up by cell number keep whatever they
  // had.
  OnClickedGridItem = std::move(onClicked);
  SetupGridItem(bookIndex);
}

void TheLibraryBooksEarnedGridItem::SetupGridItem(int bookIndex) {
  object()->SetActive(bookIndex >= 0);
  if (bookIndex < 0) return;
  displayedBookIndex = bookIndex;

  // The history ends with the book before the current one, wherever it begins.
  const std::vector<std::string> history = TheLibraryLogic::SkusGrantedForCompletedBooks();
  // With 12 books earned and 10 in the history, index 12 is 0 books ago and current, index 11 is 1
  // ago and takes history[9], index 2 is 10 ago and takes history[0]. Index 13 gives -1 and stays
  // in the future.
  const int booksAgo = TheLibraryLogic::LifetimeBooksEarned() - bookIndex;
  ProgressState state = ProgressState::FUTURE;
  const BookInfo* book = nullptr;
  if (booksAgo == 0) {
    state = ProgressState::CURRENT;
    book = BookList::Find(TheLibraryLogic::GetCurrentBookUnlockTarget());
  } else if (booksAgo > 0 && size_t(booksAgo) <= history.size()) {
    state = ProgressState::COMPLETED;
    book = BookList::Find(history[history.size() - size_t(booksAgo)]);
  }

  numberText->SetText(Format(Localization::Localize("book_#_upper", "BOOK {0}"), bookIndex + 1));
  progressDisplay->Setup(bookIndex, state,
                         {this, &TheLibraryBooksEarnedGridItem::ExecuteProgressDisplayClick});
  viewProgressButton->SetInteractable(state != ProgressState::FUTURE);
  // The pointer serves as the flag: without a book the cover is shown wrapped up and the text says
  // it is a mystery.
  bookDisplay->ShowFace(book);
  if (book)
    bookDisplay->Setup(*book);
  else
    bookDisplay->collectionText->SetText(Localization::Localize("mystery_book", "Mystery book"));
}

void TheLibraryBooksEarnedGridItem::ExecuteProgressDisplayClick(int bookIndex, int chapter) {
  // Works on a copy, because the popup's callback sets this very row up again and so replaces the
  // member while it is running.
  if (const auto clicked = OnClickedGridItem) return clicked(bookIndex, chapter);
  if (TheLibraryBooksEarnedScreen* const screen = object()->GetAbove<TheLibraryBooksEarnedScreen>())
    screen->OnGridItemBookClicked(bookIndex, chapter);
}

// ---- the screen ----

void TheLibraryBooksEarnedScreen::Open(Action onCloseCallback) {
  if (TheLibraryBooksEarnedScreen* const screen =
          MetaGame().ShowNext<TheLibraryBooksEarnedScreen>())
    screen->DisplayBooksEarned(std::move(onCloseCallback));
}

void TheLibraryBooksEarnedScreen::DisplayBooksEarned(Action onCloseCallback) {
  // An empty callback leaves the window's present close action in place.
  if (onCloseCallback) Get<KVQWindow>()->Action_OnClose = std::move(onCloseCallback);
}

void TheLibraryBooksEarnedScreen::OnEnabled() {
  TheLibraryUI::HideMainUICanvas();
  const std::vector<std::string> history = TheLibraryLogic::SkusGrantedForCompletedBooks();
  // One row for each granted book, one for the current book, then those still to come. With 12
  // earned, 10 granted and 6 beyond there are 17 rows, for the indices 2 to 18.
  const int granted = int(history.size()), rows = granted + 1 + booksBeyondEarned;
  // Must be set before the list gets its count, since rows find their book through it.
  startingBookIndex = TheLibraryLogic::LifetimeBooksEarned() - granted;
  KVQDebug::Log(Concat("GRANTED SKUS: ", JsonList(history)));
  KVQDebug::Log(Concat("Current book ", TheLibraryLogic::LifetimeBooksEarned() + 1, ", granted ",
                       granted, ", complete ", startingBookIndex == 0, ", starting index ",
                       startingBookIndex, ", rows ", rows));
  list->SetCount(rows);
  // The granted books fill the rows before the current one, so their number is also its row.
  StartRoutine(ShowCurrentBook(granted));
}

Routine TheLibraryBooksEarnedScreen::ShowCurrentBook(int row) {
  list->JumpTo(row);
  co_await EndOfFrame();
  // Rows above are counted with their spacing: row 10 with a height of 200 and a spacing of 20
  // lies at 2200.
  list->Get<ScrollView>()->SetOffset({0, float(row) * (list->row->height() + list->spacing)});
}

void TheLibraryBooksEarnedScreen::OnDisabled() {
  TheLibraryUI::ShowMainUICanvas();
}

Action TheLibraryBooksEarnedScreen::GiveWay() {
  // The close action is taken out before closing, so that it does not run now. The returned action
  // carries it to the reopened screen, where it runs once that one is really closed.
  const Action onClose = std::exchange(Get<KVQWindow>()->Action_OnClose, {});
  Close();
  return [onClose] { Open(onClose); };
}

void TheLibraryBooksEarnedScreen::OnGridItemBookClicked(int bookIndex, int chapter) {
  // Books after the current one cannot be opened, and a second click while the window is leaving
  // is ignored.
  if (bookIndex > TheLibraryLogic::LifetimeBooksEarned() || Get<KVQWindow>()->leaving()) return;
  // GiveWay is called only once the popup exists; if none is shown, this screen stays open.
  if (auto* const popup = MetaGame().ShowNext<TheLibraryBookProgressPopup>())
    popup->DisplayBookProgress(bookIndex, chapter, GiveWay());
}

void TheLibraryBooksEarnedScreen::OnClickLibrary() {
  if (Get<KVQWindow>()->leaving()) return;
  AmplitudePluginHelper::lastFeatureAccessPoint =
      AmplitudePluginHelper::FeatureAccessPoints::library_chaptersmenu_library_button;
  const Action back = GiveWay();
  // If the library is already there, closing this screen is enough and the way back is not needed.
  if (!TheLibraryUI::Instance()) TheLibraryUI::ShowTheLibrary(back);
}
