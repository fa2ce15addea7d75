/*
 * Fills the cards of the book shop and hands their taps to the callbacks given in Setup. OnCreated
 * wires the buttons once; Setup may run many times on the same card and replaces its contents and
 * callbacks. Prices are written again whenever Prices::changed fires. The cards decide nothing
 * about a purchase themselves, they leave that to the popup that set them up.
 */
#include "features/library/shop/ShopCards.h"

#include "common/AmountText.h"
#include "common/Prices.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/Particles.h"
#include "features/library/TheLibraryLogic.h"
#include "ui/audio/Play.h"

DESCRIBE(LibraryBookDisplay_AcquireBooks, LibraryBookDisplay) {
  REQUIRED(newTag, buyButton, boughtButton, priceText, progressText);
}
DESCRIBE(LibraryBookDisplay_AcquireBookPack, Component) {
  REQUIRED(titleText, descriptionText, costText, buyButton);
}

void LibraryBookDisplay_AcquireBooks::OnCreated() {
  buyButton->clicked.Add(this, [this] {
    // The shop refills its cards after a purchase, which overwrites onBuy_ while it is still
    // running. The local copy keeps the callback alive until it returns.
    const Click buy = onBuy_;  // it sets this card up anew
    buy(*GetBookInfo(), *this);
  });
  // The book is looked up at the tap, as Setup may have given this card another one since.
  boughtButton->clicked.Add(this, [this] { onBought_(*GetBookInfo(), *this); });
  Prices::changed.Add(this, &LibraryBookDisplay_AcquireBooks::ShowPrice);
}

// Prices may change before the first Setup, when the card has no book and so no rarity to look up
// a cost for.
void LibraryBookDisplay_AcquireBooks::ShowPrice() {
  if (const BookInfo* const book = GetBookInfo())
    priceText->SetText(AmountText(TheLibraryLogic::BookEcon[book->Rarity].GoldenAppleCost));
}

void LibraryBookDisplay_AcquireBooks::Setup(const BookInfo& info, bool isNew, bool isPurchased,
                                            Click onBookClicked,
                                            Click onBookAlreadyPurchasedClicked) {
  // Goes first, because ShowPrice below takes the book from GetBookInfo and would otherwise show
  // the cost of the previous one.
  LibraryBookDisplay::Setup(info);
  onBuy_ = std::move(onBookClicked);
  onBought_ = std::move(onBookAlreadyPurchasedClicked);
  newTag->SetActive(isNew);
  // Exactly one of the two buttons is visible, so a tap reaches either onBuy_ or onBought_.
  buyButton->object()->SetActive(!isPurchased);
  boughtButton->object()->SetActive(isPurchased);
  ShowPrice();
  progressText->SetText(Format("{0} {1}", CollectionTitle(info.Collection),
                               TheLibraryLogic::GetProgressForCollection(info.Collection, true)));
}

void LibraryBookDisplay_AcquireBooks::Celebrate() {
  Tween::PunchScale(cover->object()->parent(), {0.12f, 0.12f}, 0.4f, 1);
  // The particles are optional: a card without them still bounces and plays its sound.
  if (auto* const sparks = object()->GetBelow<Particles>()) sparks->Play();
  PlaySound("BookShelved");
}

void LibraryBookDisplay_AcquireBookPack::OnCreated() {
  buyButton->clicked.Add(this, [this] { onClick_(*this); });
  Prices::changed.Add(this, &LibraryBookDisplay_AcquireBookPack::ShowPrice);
  // The price of a pack depends on no book, so it can be shown before Setup.
  ShowPrice();
}

void LibraryBookDisplay_AcquireBookPack::ShowPrice() {
  costText->SetText(AmountText(TheLibraryLogic::BookPackGemCost));
}

void LibraryBookDisplay_AcquireBookPack::Setup(std::string_view title, std::string_view description,
                                               int packSize, Click onClick) {
  titleText->SetText(title);
  descriptionText->SetText(description);
  PackSize = packSize;
  onClick_ = std::move(onClick);
}
