/*
 * Shows one collection as shelves of books, with its score and the progress towards a full set.
 * Setup takes the player's books of that collection and uses them twice: with duplicates for the
 * progress and the copy counts, and reduced to one of each title for the displays. Shelves and
 * book displays are reused between calls, so Setup can run again for another collection.
 */
#include "features/library/screens/TheLibraryCollectionScreen.h"

#include "app/behavior/MetaGameBehavior.h"
#include "common/AmountText.h"
#include "common/Extensions.h"
#include "common/meters/ExtraProgress.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/graphics/Label.h"
#include "features/library/TheLibraryLogic.h"
#include "features/library/screens/Copies.h"
#include "features/library/screens/LibraryBookDisplay.h"
#include "features/library/screens/TheLibraryInfoPopup.h"
#include "features/library/screens/TheLibraryUI.h"

#include <algorithm>

DESCRIBE(TheLibraryCollectionScreen, Component) {
  REQUIRED(totalScoreText, titleText, progressText, completionBonusText, progressBar,
           completedMarker, shelfGroup, scrollView, contentGroup, bookDisplayMoldkit, shelfMoldkit);
  FUNCTIONS(OnClickBack, OnClickInfo);
}

static constexpr size_t kBooksPerShelf = 3;

// Keeps the first copy of each title, then sorts by rarity and, within one rarity, by title. The
// search through the titles kept so far makes the cost grow with the square of the number of
// titles.
static Books OneOfEachTitle(const Books& owned) {
  Books books;
  for (const BookInfo* book : owned)
    if (!std::ranges::count(books, book->Title, &BookInfo::Title)) books.push_back(book);
  std::ranges::sort(books, {},
                    [](const BookInfo* book) { return std::tie(book->Rarity, book->Title); });
  return books;
}

void TheLibraryCollectionScreen::Setup(const std::string& collectionName) {
  const Books owned = TheLibraryLogic::PlayerBooksByCollection().Of(collectionName);
  const CollectionProgress progress(collectionName, owned);
  titleText->SetText(Format(MetaGame().GetTitleFormat(), ToUpper(CollectionTitle(collectionName))));
  completionBonusText->SetText(AmountText(TheLibraryLogic::CategoryCompleteLibraryBonus));
  totalScoreText->SetText(AmountText(progress.score));
  progressText->SetText(Format("{0}/{1}", progress.Shown(true), progress.size));
  completedMarker->SetActive(progress.completed > 0);
  progressBar->target = float(progress.size);
  progressBar->SetCurrent(float(progress.Shown(true)));

  const Books books = OneOfEachTitle(owned);
  // Rounds up so that a partly filled shelf is counted: 7 books give (7 + 2) / 3 = 3 shelves, 6
  // give 2 and none gives 0.
  ShowCopies(shelfMoldkit, shelfGroup, (books.size() + kBooksPerShelf - 1) / kBooksPerShelf);
  contentGroup->object()->MoveToFront();  // it lies among the shelves
  const auto views = ShowCopies(bookDisplayMoldkit, contentGroup->object(), books.size());
  // There is one view for each title, in the same order. The lookup with at() would throw on an
  // unknown title, but both the titles and the counts come from the same list of owned books.
  for (size_t i = 0; i < views.size(); ++i)
    views[i]->Get<LibraryBookDisplay_Collection>()->Setup(*books[i],
                                                          progress.copies.at(books[i]->Title));
  // The view is used again for the next collection and would otherwise keep the position of the
  // last one.
  ScrollToTop(scrollView);
  Tween::Alpha(contentGroup->object(), 1, 0.15f).From(0).SetDelay(0.1f);
}

void TheLibraryCollectionScreen::OnClickBack() {
  // Leaves the step back to the overlay scene, which holds the screens shown so far; the library's
  // UI must exist at this point.
  TheLibraryUI::Instance()->BackButtonPressed();
}

void TheLibraryCollectionScreen::OnClickInfo() {
  LibraryWindowManager::Show<TheLibraryInfoPopup>();
}
