/*
 * Runs the book shop: it shows the pack and the books on offer, counts down to the next offer, and
 * handles purchases and the ways out. The cards are filled from TheLibraryLogic when the popup is
 * enabled, after a book is bought and when the countdown has run out. Ways out to another popup or
 * the store first line up what comes next and then close this window. The handlers of taps ask
 * Leaving before they act, so a window on its way out neither sells nor opens anything.
 */
#include "features/library/shop/TheLibraryAcquireBooksPopup.h"

#include "app/behavior/MetaGameBehavior.h"
#include "app/support/DateTimeCheat.h"
#include "common/ClockText.h"
#include "common/Extensions.h"
#include "common/Localization.h"
#include "economy/store/WGStoreProxy.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/graphics/Label.h"
#include "features/library/TheLibraryLogic.h"
#include "features/library/screens/Copies.h"
#include "features/library/screens/TheLibraryInfoPopup.h"
#include "features/library/screens/TheLibraryUI.h"
#include "features/library/shop/TheLibraryAcquireBookPackPopup.h"
#include "ui/windows/Doors.h"

DESCRIBE(TheLibraryAcquireBooksPopup, FrameSkipper) {
  REQUIRED(packCardMoldkit, bookCardMoldkit, packsGroup, gemsView, scrollView, contentGroup,
           notEnoughApples, countdownText);
  FUNCTIONS(OnClick_GemsStore, OnClick_Info, Close);
}

// Serves the help as its close action and the store as its way back, so the shop returns after
// either.
static void ComeBack() {
  LibraryWindowManager::ShowNext<TheLibraryAcquireBooksPopup>();
}

void TheLibraryAcquireBooksPopup::OnEnabled() {
  Setup(TheLibraryLogic::PurchasableBooks());
}

void TheLibraryAcquireBooksPopup::Setup(const Books& books) {
  // The content stays transparent while the cards are filled, until ShowScroll fades it in a
  // moment later.
  contentGroup->SetAlpha(0);
  RefreshItems(books);
  // Called by hand, so that the countdown is right at once and does not wait for its next regular
  // turn.
  UpdateLogic();
  After(0.1f, "show", {this, &TheLibraryAcquireBooksPopup::ShowScroll});
  gemsView->SetActive(MetaGame().GemsUnlocked());
}

void TheLibraryAcquireBooksPopup::ShowScroll() {
  // Done while the content is still transparent, so the jump to the top is not seen.
  ScrollToTop(scrollView);
  Tween::Alpha(contentGroup->object(), 1, 0.15f);
}

void TheLibraryAcquireBooksPopup::RefreshItems(const Books& books) {
  ShowCopies(packCardMoldkit, packsGroup, 1)[0]->Get<LibraryBookDisplay_AcquireBookPack>()->Setup(
      Localization::Localize("book_pack_upper", "BOOK PACK"),
      Localization::Localize("book_pack_info", "At least 1 Rare in every pack!"),
      TheLibraryLogic::BookPackBookCount,
      {this, &TheLibraryAcquireBooksPopup::OnBookPackDisplayClicked});

  // One card is asked for per book, so the index of a card is also valid for the books.
  const auto cards = ShowCopies(bookCardMoldkit, contentGroup->object(), books.size());
  for (size_t i = 0; i < cards.size(); ++i) {
    const BookInfo& book = *books[i];
    cards[i]->SetName(Concat("Offer", i + 1));
    // The new tag and the bought button answer separate questions: whether the book is missing
    // from the player's own, and whether it counts as purchased already. One does not follow from
    // the other here.
    cards[i]->Get<LibraryBookDisplay_AcquireBooks>()->Setup(
        book, !TheLibraryLogic::ListContainsBook(TheLibraryLogic::PlayerBooks(), book),
        TheLibraryLogic::BookAlreadyPurchased(book),
        {this, &TheLibraryAcquireBooksPopup::OnBookDisplayClicked},
        {this, &TheLibraryAcquireBooksPopup::OnPurchasedBookDisplayClicked});
  }
}

void TheLibraryAcquireBooksPopup::UpdateLogic() {
  // A function and not a value, because it is asked twice. When the date is 2 seconds past, the
  // cards are refilled first, and the countdown then reads the date afresh instead of showing the
  // old -2 seconds.
  const auto left = [] {
    return TheLibraryLogic::NextPurchasableRefreshDate() - DateTimeCheat::UtcNow();
  };
  if (left() < TimeSpan()) RefreshItems(TheLibraryLogic::PurchasableBooks());  // the next ones
  countdownText->SetText(ClockText::Hours(left()));
}

// ---- buying ----

void TheLibraryAcquireBooksPopup::OnBookDisplayClicked(const BookInfo& book,
                                                       LibraryBookDisplay_AcquireBooks& card) {
  // The cards may be older than the purchase, so the logic is asked again before anything is
  // spent.
  if (Leaving() || TheLibraryLogic::BookAlreadyPurchased(book)) return;
  if (TheLibraryLogic::BuyBook(book)) {
    // The refill comes before the celebration, so that the card already shows its bought button
    // while it bounces. It calls Setup on the cards from within the click of one of them.
    RefreshItems(TheLibraryLogic::PurchasableBooks());
    card.Celebrate();
  } else if (!showingNotEnoughApples) {
    StartRoutine(ShowNotEnoughApples());
  }
}

// The flag is up from the first step to the last, and further failed purchases in that time start
// no second message. The fade-in is not awaited, so the 3 seconds include it: with the fade-out
// the message lasts about 3.5 seconds.
Routine TheLibraryAcquireBooksPopup::ShowNotEnoughApples() {
  SceneObject* const message = notEnoughApples->object();
  showingNotEnoughApples = true;
  message->SetActive(true);
  Tween::Alpha(message, 1, 0.5f).From(0);
  co_await Seconds(3);
  co_await Tween::Alpha(message, 0, 0.5f);
  message->SetActive(false);
  showingNotEnoughApples = false;
}

void TheLibraryAcquireBooksPopup::OnBookPackDisplayClicked(
    LibraryBookDisplay_AcquireBookPack& card) {
  // The order matters: a window that is leaving does not even ask whether the gems suffice.
  if (Leaving() ||
      !WGStoreProxy::Affords({TheLibraryLogic::BookPackGemCost, CurrencyType::gems},
                             TrackerPurchasePoints::OOG_library_book_pack, {.from = this}))
    return;
  const Books books = TheLibraryLogic::BuyBookPack(card.PackSize);
  // No books means no purchase, and the shop stays open.
  if (books.empty()) return;
  // None when the library is closing. The books are bought by then, so only their unwrapping is
  // skipped and the shop closes all the same.
  if (auto* const pack = LibraryWindowManager::ShowNext<TheLibraryAcquireBookPackPopup>())
    pack->Setup(books);
  Close();
}

// ---- ways out ----

void TheLibraryAcquireBooksPopup::OnPurchasedBookDisplayClicked(const BookInfo& book,
                                                                LibraryBookDisplay_AcquireBooks&) {
  // A collection of which the player has no book yet is not opened, and the shop stays.
  if (Leaving() || TheLibraryLogic::PlayerBooksByCollection().Of(book.Collection).empty()) return;
  TheLibraryUI::ShowTheLibraryCollection(book.Collection, false);
  Close();
}

void TheLibraryAcquireBooksPopup::OnClick_GemsStore() {
  if (Leaving()) return;
  Doors::Open("GemStore", {.showNext = true, .back = ComeBack});
  Close();
}

void TheLibraryAcquireBooksPopup::OnClick_Info() {
  if (Leaving()) return;
  // Replaces the close action of the help window, so that closing it leads back here.
  if (auto* const info = LibraryWindowManager::ShowNext<TheLibraryInfoPopup>())
    info->Get<KVQWindow>()->Action_OnClose = ComeBack;
  Close();
}

bool TheLibraryAcquireBooksPopup::Leaving() const {
  return Get<KVQWindow>()->leaving();
}

void TheLibraryAcquireBooksPopup::Close() {
  KVQWindow::CloseWindow(object());
}
