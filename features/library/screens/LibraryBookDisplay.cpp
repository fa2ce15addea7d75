#include "features/library/screens/LibraryBookDisplay.h"

#include "common/pictures/UIGradient.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Label.h"
#include "features/library/TheLibraryLogic.h"

using Cover = LibraryBookCover;
using OnShelf = LibraryBookDisplay_Collection;
static const auto describedCover = Describe<Cover, Component>("LibraryBookCover")
                                       .Required("titleText", &Cover::titleText)
                                       .Required("authorText", &Cover::authorText)
                                       .Required("bookImage", &Cover::bookImage)
                                       .Required("picture", &Cover::picture)
                                       .Required("contents", &Cover::contents)
                                       .Required("hidden", &Cover::hidden)
                                       .Required("stars", &Cover::stars)
                                       .Field("raritySprites", &Cover::raritySprites)
                                       .Required("rarityGradients", &Cover::rarityGradients);
static const auto described = Describe<LibraryBookDisplay, Component>("LibraryBookDisplay")
                                  .Required("cover", &LibraryBookDisplay::cover)
                                  .Field("collectionText", &LibraryBookDisplay::collectionText);
static const auto describedOnShelf =
    Describe<OnShelf, LibraryBookDisplay>("LibraryBookDisplay_Collection")
        .Required("countBadge", &OnShelf::countBadge)
        .Required("countText", &OnShelf::countText)
        .Required("scoreText", &OnShelf::scoreText);

void LibraryBookCover::OnLateUpdate() {
  const Vec2 room = object()->parent()->size(), own = object()->size();
  object()->SetScale(std::min(room.x / own.x, room.y / own.y));
}

void LibraryBookDisplay::Setup(const BookInfo& book) {
  book_ = &book;
  cover->titleText->SetText(book.Title);
  cover->authorText->SetText(book.Author);
  cover->picture->SetSprite(book.Cover());
  if (collectionText) collectionText->SetText(CollectionTitle(book.Collection));

  const auto rarity = static_cast<size_t>(book.Rarity);
  if (rarity < cover->raritySprites.size())
    cover->bookImage->SetSprite(cover->raritySprites[rarity]);
  for (size_t i = 0; i < cover->stars.size(); ++i) cover->stars[i]->SetActive(i <= rarity);
  for (size_t i = 0; i < cover->rarityGradients.size(); ++i)
    cover->rarityGradients[i]->SetEnabled(i == rarity);
}

void LibraryBookDisplay::ShowFace(bool known) {
  cover->contents->SetActive(known);
  cover->hidden->SetActive(!known);
}

void OnShelf::Setup(const BookInfo& book, int bookCount) {
  LibraryBookDisplay::Setup(book);
  countBadge->SetActive(bookCount > 1);
  countText->SetText(ToText(bookCount));
  scoreText->SetText(ToText(bookCount * TheLibraryLogic::BookEcon[book.Rarity].LibraryValue));
}
