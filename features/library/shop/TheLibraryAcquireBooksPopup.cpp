#include "features/library/shop/TheLibraryAcquireBooksPopup.h"

#include "app/behavior/MetaGameBehavior.h"
#include "app/support/DateTimeCheat.h"
#include "common/AmountText.h"
#include "common/Extensions.h"
#include "common/Localization.h"
#include "economy/store/GameStoreUI.h"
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

using This = TheLibraryAcquireBooksPopup;
using Logic = TheLibraryLogic;
static const auto described = Describe<This, FrameSkipper>("TheLibraryAcquireBooksPopup")
                                  .Required("packCardMoldkit", &This::packCardMoldkit)
                                  .Required("bookCardMoldkit", &This::bookCardMoldkit)
                                  .Required("packsGroup", &This::packsGroup)
                                  .Required("gemsView", &This::gemsView)
                                  .Required("scrollView", &This::scrollView)
                                  .Required("contentGroup", &This::contentGroup)
                                  .Required("notEnoughApples", &This::notEnoughApples)
                                  .Required("countdownText", &This::countdownText)
                                  .Function("OnClick_GemsStore", &This::OnClick_GemsStore)
                                  .Function("OnClick_Info", &This::OnClick_Info)
                                  .Function("Close", &This::Close);

void This::Open(bool showNext) {
  LibraryWindowManager::Show<This>(showNext);
}

void This::OnEnabled() {
  Setup(Logic::PurchasableBooks());
}

void This::Setup(const Books& books) {
  contentGroup->SetAlpha(0);
  RefreshItems(books);
  UpdateLogic();
  After(0.1f, "show", {this, &This::ShowScroll});
  gemsView->SetActive(MetaGame().GemsUnlocked());
}

void This::ShowScroll() {
  ScrollToTop(scrollView);
  Tween::Alpha(contentGroup->object(), 1, 0.15f);
}

void This::RefreshItems(const Books& books) {
  ShowCopies(packCardMoldkit, packsGroup, 1)[0]->Get<LibraryBookDisplay_AcquireBookPack>()->Setup(
      Localization::Localize("book_pack_upper", "BOOK PACK"),
      Localization::Localize("book_pack_info", "At least 1 Rare in every pack!"),
      Logic::BookPackGemCost, Logic::BookPackBookCount, {this, &This::OnBookPackDisplayClicked});

  const auto cards = ShowCopies(bookCardMoldkit, contentGroup->object(), books.size());
  for (size_t i = 0; i < cards.size(); ++i) {
    const BookInfo& book = *books[i];
    cards[i]->SetName(Concat("Offer", i + 1));
    cards[i]->Get<LibraryBookDisplay_AcquireBooks>()->Setup(
        book, !Logic::ListContainsBook(Logic::PlayerBooks(), book),
        Logic::BookAlreadyPurchased(book), {this, &This::OnBookDisplayClicked},
        {this, &This::OnPurchasedBookDisplayClicked});
  }
}

void This::UpdateLogic() {
  const TimeSpan left =
      std::max(Logic::NextPurchasableRefreshDate() - DateTimeCheat::UtcNow(), TimeSpan());
  countdownText->SetText(Format("{0}:{1}:{2}", TwoDigits(int(left.totalHours())),
                                TwoDigits(left.minutes()), TwoDigits(left.seconds())));
}

// ---- buying ----

void This::OnBookDisplayClicked(const BookInfo& book, LibraryBookDisplay_AcquireBooks& card) {
  if (Leaving() || Logic::BookAlreadyPurchased(book)) return;
  if (Logic::BuyBook(book)) {
    RefreshItems(Logic::PurchasableBooks());
    card.Celebrate();
  } else if (!showingNotEnoughApples) {
    StartRoutine(ShowNotEnoughApples());
  }
}

Routine This::ShowNotEnoughApples() {
  SceneObject* const message = notEnoughApples->object();
  showingNotEnoughApples = true;
  message->SetActive(true);
  Tween::Alpha(message, 1, 0.5f).From(0);
  co_await Seconds(3);
  co_await Tween::Alpha(message, 0, 0.5f);
  message->SetActive(false);
  showingNotEnoughApples = false;
}

void This::OnBookPackDisplayClicked(LibraryBookDisplay_AcquireBookPack& card) {
  if (Leaving()) return;
  const Books books = Logic::BuyBookPack(card.PackSize);
  if (books.empty()) {
    WGStoreProxy::Open(
        TrackerPurchasePoints::OOG_library_book_pack,
        {.focus = GameStoreUI::GemsTitle(), .outOfCoins = true, .onClose = [] { Open(true); }});
  } else if (auto* const pack = LibraryWindowManager::Show<TheLibraryAcquireBookPackPopup>(true)) {
    pack->Setup(books);
  }
  Close();
}

// ---- ways out ----

void This::OnPurchasedBookDisplayClicked(const BookInfo& book, LibraryBookDisplay_AcquireBooks&) {
  if (Leaving() || Logic::PlayerBooksByCollection().Of(book.Collection).empty()) return;
  TheLibraryUI::ShowTheLibraryCollection(book.Collection, false);
  Close();
}

void This::OnClick_GemsStore() {
  if (Leaving()) return;
  Doors::Open("GemStore", {.showNext = true, .back = [] { Open(true); }});
  Close();
}

void This::OnClick_Info() {
  if (Leaving()) return;
  if (auto* const info = LibraryWindowManager::Show<TheLibraryInfoPopup>(true))
    info->Get<KVQWindow>()->Action_OnClose = [] { Open(true); };
  Close();
}

bool This::Leaving() const {
  return Get<KVQWindow>()->leaving();
}

void This::Close() {
  KVQWindow::CloseWindow(object());
}
