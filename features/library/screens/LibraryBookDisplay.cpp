/*
 * Fills a book cover from its BookInfo: texts, picture, and the binding, stars and gradient that
 * go with its rarity. ShowFace switches separately between the open and the wrapped look, so Setup
 * alone does not unwrap a book. The collection variant runs the common setup first and then adds
 * the number of copies and their score.
 */
#include "features/library/screens/LibraryBookDisplay.h"

#include "common/AmountText.h"
#include "common/pictures/UIGradient.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Label.h"
#include "features/library/TheLibraryLogic.h"

DESCRIBE(LibraryBookCover, Component) {
  REQUIRED(titleText, authorText, bookImage, picture, contents, hidden, stars, rarityGradients);
  FIELDS(raritySprites);
}
DESCRIBE(LibraryBookDisplay, Component) {
  REQUIRED(cover);
  FIELDS(collectionText);
}
DESCRIBE(LibraryBookDisplay_Collection, LibraryBookDisplay) {
  REQUIRED(countBadge, countText, scoreText);
}

// Takes the smaller of the two ratios so that the whole cover fits with its proportions kept: 100
// by 200 in a room of 200 by 300 is scaled by 1.5, not 2.
void LibraryBookCover::OnLateUpdate() {
  const Vec2 room = object()->parent()->size(), own = object()->size();
  object()->SetScale(std::min(room.x / own.x, room.y / own.y));
}

void LibraryBookDisplay::Setup(const BookInfo& book) {
  // Only the address is kept, so the BookInfo has to outlive this display.
  book_ = &book;
  cover->titleText->SetText(book.ShownTitle());
  cover->authorText->SetText(book.ShownAuthor());
  cover->picture->SetSprite(book.Cover());
  if (collectionText) collectionText->SetText(CollectionTitle(book.Collection));

  const auto rarity = static_cast<size_t>(book.Rarity);
  // A rarity without a sprite of its own leaves the binding as it was.
  if (rarity < cover->raritySprites.size())
    cover->bookImage->SetSprite(cover->raritySprites[rarity]);
  // Stars add up while just one gradient is enabled: rarity 2 shows the stars 0, 1 and 2 but only
  // gradient 2.
  for (size_t i = 0; i < cover->stars.size(); ++i) cover->stars[i]->SetActive(i <= rarity);
  for (size_t i = 0; i < cover->rarityGradients.size(); ++i)
    cover->rarityGradients[i]->SetEnabled(i == rarity);
}

void LibraryBookDisplay::ShowFace(bool known) {
  cover->contents->SetActive(known);
  cover->hidden->SetActive(!known);
}

void LibraryBookDisplay_Collection::Setup(const BookInfo& book, int bookCount) {
  LibraryBookDisplay::Setup(book);
  countBadge->SetActive(bookCount > 1);
  countText->SetText(ToText(bookCount));
  // The score covers all copies: 3 copies with a value of 5 score 15.
  scoreText->SetText(AmountText(bookCount * TheLibraryLogic::BookEcon[book.Rarity].LibraryValue));
}
