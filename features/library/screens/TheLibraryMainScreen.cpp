/*
 * Shows the total score, a badge for new books and one row for each collection the player has
 * begun. Refresh rebuilds all of it from TheLibraryLogic, both when the screen is enabled and when
 * a book is granted while it exists. Each row remembers its collection's name and opens that
 * collection on a click; the other buttons open windows through the library's own window manager.
 */
#include "features/library/screens/TheLibraryMainScreen.h"

#include "app/NotificationCenter.h"
#include "common/AmountText.h"
#include "engine/data/Decimal.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "features/library/TheLibraryLogic.h"
#include "features/library/progress/TheLibraryBooksEarnedScreen.h"
#include "features/library/screens/Copies.h"
#include "features/library/screens/TheLibraryInfoPopup.h"
#include "features/library/screens/TheLibraryUI.h"
#include "features/library/shop/TheLibraryAcquireBooksPopup.h"

#include <algorithm>

DESCRIBE(TheLibraryMainScreen, Component) {
  REQUIRED(newBooksBadge, emptyNote, newBooksCountText, totalScoreText, contentGroup,
           collectionDisplayMoldkit);
  FUNCTIONS(OnClickBack, OnClickInfo, OnClickNewBooks, OnClickFreeBooks);
  // Registers Refresh under a name that differs from the method's own, so renaming the method must
  // leave this string as it is.
  Function("OnBookGranted", &TheLibraryMainScreen::Refresh);
}
DESCRIBE(LibraryCollectionDisplay, Component) {
  REQUIRED(nameText, scoreText, bookCountText, picture);
  FUNCTIONS(OnClick);
}

void LibraryCollectionDisplay::Setup(const std::string& name, int score, int numBooks) {
  currentCollection = name;
  nameText->SetText(ToUpper(CollectionTitle(name)));
  scoreText->SetText(AmountText(score));
  bookCountText->SetText(ToText(numBooks));
  // The picture comes from the BookList's first book, not from the player's, so it does not change
  // with what is owned. The collection must have at least one book there, since front() on an
  // empty list is undefined.
  picture->SetSprite(BookList::BooksByCollection().Of(name).front()->Cover());
}

void LibraryCollectionDisplay::OnClick() {
  // The library is already open here, so this step is not counted as another access.
  TheLibraryUI::ShowTheLibraryCollection(currentCollection, false);
}

void TheLibraryMainScreen::OnCreated() {
  // Done on creation and not on enabling, so showing the screen again does not add the observer a
  // second time.
  NotificationCenter::DefaultCenter()->AddObserver(this, TheLibraryLogic::ON_BOOK_GRANTED);
}

void TheLibraryMainScreen::OnEnabled() {
  Refresh();
  Tween::Alpha(contentGroup->object(), 1, 0.15f).From(0).SetDelay(0.1f);
}

// Holds no state between calls and can be run at any time; rows are reused and surplus ones are
// hidden.
void TheLibraryMainScreen::Refresh() {
  const int newBooks = TheLibraryLogic::CountNewPurchasableBooks();
  newBooksCountText->SetText(ToText(newBooks));
  newBooksBadge->SetActive(newBooks > 0);
  totalScoreText->SetText(AmountText(TheLibraryLogic::LibraryScore(), "#,##0"));

  BooksByName owned = TheLibraryLogic::PlayerBooksByCollection();
  // Sorts by the title the player sees, not by the internal name, and without accents, so that É
  // stands with E and not after Z.
  std::ranges::sort(owned, {},
                    [](const auto& group) { return StripAccents(CollectionTitle(group.first)); });
  emptyNote->SetActive(owned.empty());
  const auto rows = ShowCopies(collectionDisplayMoldkit, contentGroup->object(), owned.size());
  for (size_t i = 0; i < rows.size(); ++i) {
    const auto& [name, books] = owned[i];
    // The count is of books, so a title owned twice counts twice, unlike on the collection's
    // shelves.
    rows[i]->Get<LibraryCollectionDisplay>()->Setup(name, CollectionProgress(name, books).score,
                                                    int(books.size()));
  }
}

void TheLibraryMainScreen::OnClickBack() {
  TheLibraryUI::Instance()->BackButtonPressed();
}

void TheLibraryMainScreen::OnClickInfo() {
  LibraryWindowManager::Show<TheLibraryInfoPopup>();
}

void TheLibraryMainScreen::OnClickNewBooks() {
  LibraryWindowManager::Show<TheLibraryAcquireBooksPopup>();
}

void TheLibraryMainScreen::OnClickFreeBooks() {
  // Shown directly and not through Open, as there is no close action to hand over.
  LibraryWindowManager::Show<TheLibraryBooksEarnedScreen>();
}
