#include "features/library/progress/TheLibraryBooksEarnedScreen.h"

#include "app/behavior/MetaGameBehavior.h"
#include "app/support/KVQDebug.h"
#include "common/Localization.h"
#include "engine/data/Text.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/graphics/Label.h"
#include "features/library/TheLibraryLogic.h"
#include "features/library/progress/TheLibraryBookProgressPopup.h"
#include "features/library/screens/LibraryBookDisplay.h"
#include "features/library/screens/TheLibraryUI.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"

using This = TheLibraryBooksEarnedScreen;
using Item = TheLibraryBooksEarnedGridItem;
using Logic = TheLibraryLogic;
static const auto described = Describe<This, Component>("TheLibraryBooksEarnedScreen")
                                  .Required("list", &This::list)
                                  .Field("booksBeyondEarned", &This::booksBeyondEarned)
                                  .Function("OnClickLibrary", &This::OnClickLibrary)
                                  .Function("Close", &This::Close);
static const auto describedItem = Describe<Item, Component>("TheLibraryBooksEarnedGridItem")
                                      .Required("bookDisplay", &Item::bookDisplay)
                                      .Required("progressDisplay", &Item::progressDisplay)
                                      .Required("viewProgressButton", &Item::viewProgressButton)
                                      .Required("numberText", &Item::numberText);

// ---- a row ----

void Item::OnCreated() {
  viewProgressButton->clicked.Add(this,
                                  [this] { ExecuteProgressDisplayClick(displayedBookIndex, 1); });
}

void Item::ScrollCellIndex(int cell) {
  const int bookIndex = cell + object()->GetAbove<This>()->startingBookIndex;
  object()->SetName(Concat("Book", bookIndex + 1));
  SetupGridItem(bookIndex);
}

void Item::SetupGridItem(int bookIndex, TheLibraryBookProgressDisplay::Click onClicked) {
  OnClickedGridItem = std::move(onClicked);
  SetupGridItem(bookIndex);
}

void Item::SetupGridItem(int bookIndex) {
  object()->SetActive(bookIndex >= 0);
  if (bookIndex < 0) return;
  displayedBookIndex = bookIndex;

  // The history ends with the book before the current one, wherever it begins.
  const std::vector<std::string> history = Logic::SkusGrantedForCompletedBooks();
  const int booksAgo = Logic::LifetimeBooksEarned() - bookIndex;
  ProgressState state = ProgressState::FUTURE;
  const BookInfo* book = nullptr;
  if (booksAgo == 0) {
    state = ProgressState::CURRENT;
    book = BookList::Find(Logic::GetCurrentBookUnlockTarget());
  } else if (booksAgo > 0 && size_t(booksAgo) <= history.size()) {
    state = ProgressState::COMPLETED;
    book = BookList::Find(history[history.size() - size_t(booksAgo)]);
  }

  numberText->SetText(Format(Localization::Localize("book_#_upper", "BOOK {0}"), bookIndex + 1));
  progressDisplay->Setup(bookIndex, state, {this, &Item::ExecuteProgressDisplayClick});
  viewProgressButton->SetInteractable(state != ProgressState::FUTURE);
  bookDisplay->ShowFace(book);
  if (book)
    bookDisplay->Setup(*book);
  else
    bookDisplay->collectionText->SetText(Localization::Localize("mystery_book", "Mystery book"));
}

void Item::ExecuteProgressDisplayClick(int bookIndex, int chapter) {
  if (const auto clicked = OnClickedGridItem) return clicked(bookIndex, chapter);
  if (This* const screen = object()->GetAbove<This>())
    screen->OnGridItemBookClicked(bookIndex, chapter);
}

// ---- the screen ----

void This::Open(Action onCloseCallback) {
  if (This* const screen = MetaGame().ShowPanelryMonolith<This>(true))
    screen->DisplayBooksEarned(std::move(onCloseCallback));
}

void This::DisplayBooksEarned(Action onCloseCallback) {
  if (onCloseCallback) Get<KVQWindow>()->Action_OnClose = std::move(onCloseCallback);
}

void This::OnEnabled() {
  TheLibraryUI::HideMainUICanvas();
  const std::vector<std::string> history = Logic::SkusGrantedForCompletedBooks();
  const int granted = int(history.size()), rows = granted + 1 + booksBeyondEarned;
  startingBookIndex = Logic::LifetimeBooksEarned() - granted;
  Json skus = Json::EmptyArray();
  for (const std::string& sku : history) skus.Add(sku);
  KVQDebug::Log(Concat("GRANTED SKUS: ", skus));
  KVQDebug::Log(Concat("Current book ", Logic::LifetimeBooksEarned() + 1, ", granted ", granted,
                       ", complete ", startingBookIndex == 0, ", starting index ",
                       startingBookIndex, ", rows ", rows));
  list->SetCount(rows);
  StartRoutine(ShowCurrentBook(granted));
}

Routine This::ShowCurrentBook(int row) {
  list->JumpTo(row);
  co_await EndOfFrame();
  list->Get<ScrollView>()->SetOffset({0, float(row) * (list->row->height() + list->spacing)});
}

void This::OnDisabled() {
  TheLibraryUI::ShowMainUICanvas();
}

Action This::GiveWay() {
  const Action onClose = std::exchange(Get<KVQWindow>()->Action_OnClose, {});
  Close();
  return [onClose] { Open(onClose); };
}

void This::OnGridItemBookClicked(int bookIndex, int chapter) {
  if (bookIndex > Logic::LifetimeBooksEarned() || Get<KVQWindow>()->leaving()) return;
  if (auto* const popup = MetaGame().ShowPanelryMonolith<TheLibraryBookProgressPopup>(true))
    popup->DisplayBookProgress(bookIndex, chapter, GiveWay());
}

void This::OnClickLibrary() {
  if (Get<KVQWindow>()->leaving()) return;
  AmplitudePluginHelper::lastFeatureAccessPoint =
      AmplitudePluginHelper::FeatureAccessPoints::library_chaptersmenu_library_button;
  const Action back = GiveWay();
  if (!TheLibraryUI::Instance()) TheLibraryUI::ShowTheLibrary(back);
}

void This::Close() {
  KVQWindow::CloseWindow(object());
}
