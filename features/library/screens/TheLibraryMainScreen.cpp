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

using This = TheLibraryMainScreen;
using Display = LibraryCollectionDisplay;
static const auto described =
    Describe<This, Component>("TheLibraryMainScreen")
        .Required("newBooksBadge", &This::newBooksBadge)
        .Required("emptyNote", &This::emptyNote)
        .Required("newBooksCountText", &This::newBooksCountText)
        .Required("totalScoreText", &This::totalScoreText)
        .Required("contentGroup", &This::contentGroup)
        .Required("collectionDisplayMoldkit", &This::collectionDisplayMoldkit)
        .Function("OnBookGranted", &This::Refresh)
        .Function("OnClickBack", &This::OnClickBack)
        .Function("OnClickInfo", &This::OnClickInfo)
        .Function("OnClickNewBooks", &This::OnClickNewBooks)
        .Function("OnClickFreeBooks", &This::OnClickFreeBooks);
static const auto describedDisplay = Describe<Display, Component>("LibraryCollectionDisplay")
                                         .Required("nameText", &Display::nameText)
                                         .Required("scoreText", &Display::scoreText)
                                         .Required("bookCountText", &Display::bookCountText)
                                         .Required("picture", &Display::picture)
                                         .Function("OnClick", &Display::OnClick);

void Display::Setup(const std::string& name, int score, int numBooks) {
  currentCollection = name;
  nameText->SetText(ToUpper(CollectionTitle(name)));
  scoreText->SetText(ToText(score));
  bookCountText->SetText(ToText(numBooks));
  picture->SetSprite(BookList::BooksByCollection().Of(name).front()->Cover());
}

void Display::OnClick() {
  TheLibraryUI::ShowTheLibraryCollection(currentCollection, false);
}

void This::OnCreated() {
  NotificationCenter::DefaultCenter()->AddObserver(this, TheLibraryLogic::ON_BOOK_GRANTED);
}

void This::OnEnabled() {
  Refresh();
  Tween::Alpha(contentGroup->object(), 1, 0.15f).From(0).SetDelay(0.1f);
}

void This::Refresh() {
  const int newBooks = TheLibraryLogic::CountNewPurchasableBooks();
  newBooksCountText->SetText(ToText(newBooks));
  newBooksBadge->SetActive(newBooks > 0);
  totalScoreText->SetText(AmountText(TheLibraryLogic::LibraryScore(), "#,##0"));

  BooksByName owned = TheLibraryLogic::PlayerBooksByCollection();
  std::ranges::sort(owned, {},
                    [](const auto& group) { return StripAccents(CollectionTitle(group.first)); });
  emptyNote->SetActive(owned.empty());
  const auto rows = ShowCopies(collectionDisplayMoldkit, contentGroup->object(), owned.size());
  for (size_t i = 0; i < rows.size(); ++i) {
    const auto& [name, books] = owned[i];
    rows[i]->Get<Display>()->Setup(name, CollectionProgress(name, books).score, int(books.size()));
  }
}

void This::OnClickBack() {
  TheLibraryUI::Instance()->BackButtonPressed();
}

void This::OnClickInfo() {
  LibraryWindowManager::Show<TheLibraryInfoPopup>();
}

void This::OnClickNewBooks() {
  LibraryWindowManager::Show<TheLibraryAcquireBooksPopup>();
}

void This::OnClickFreeBooks() {
  LibraryWindowManager::Show<TheLibraryBooksEarnedScreen>();
}
