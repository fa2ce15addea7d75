/*
 * Adds, shifts and removes the tiles of one column. A tile's index in myTiles is its row, and the
 * letter lookups rely on a pet being the last entry. Taking a tile out changes the lists at once,
 * while positions on screen follow when RefreshTiles compares each tile with its slot.
 */
#include "games/rescue/board/PWQGameColumn.h"

#include "engine/scene/Type.h"

namespace Pawlexa {

DESCRIBE(PWQGameColumn, Component) {}

void PWQGameColumn::Init(int /*tileHeight*/, std::shared_ptr<ColData> data) {
  myData = std::move(data);
  myTiles.clear();
}

PWQPetTile* PWQGameColumn::GetPetTile() const {
  return HasPet() ? static_cast<PWQPetTile*>(myTiles.back().get()) : nullptr;
}

PWQLetterTile* PWQGameColumn::LetterAt(int row) const {
  // The height leaves out the pet, so asking for the pet's row gives null too.
  if (row < 0 || row >= GetLetterHeight()) return nullptr;
  return dynamic_cast<PWQLetterTile*>(myTiles[row].get());
}

std::vector<PWQLetterTile*> PWQGameColumn::GetLetterTiles() const {
  std::vector<PWQLetterTile*> letters;
  for (int row = 0; row < GetLetterHeight(); ++row) letters.push_back(LetterAt(row));
  return letters;
}

void PWQGameColumn::AddTile(PWQGameTile* newTile, bool dontUpdateData) {
  myTiles.push_back(newTile);
  // On the first build the letters come from the record itself; adding them again would double
  // them.
  if (!dontUpdateData && newTile->IsLetter()) myData->AddTile(newTile->myCharacter(), false);
  // Starts at height 1000 with the default spacing; the third tile then gets slot height (2 + 0.5)
  // * 100 = 250.
  newTile->object()->SetPosition({0, 10 * pixelsPerTile});
  newTile->Init(SlotHeight(myTiles.size() - 1), this, true, false);
}

void PWQGameColumn::AddTileBottom(PWQGameTile* newTile) {
  newTile->object()->SetPosition({0, 0});
  myTiles.insert(myTiles.begin(), newTile);
  myData->AddTile(newTile->myCharacter(), true);
  newTile->InitBottom(this);
  RefreshTiles(true);
}

void PWQGameColumn::RefreshTiles(bool moveUp) {
  // A tile already at its slot is left alone. When the second of three goes, the one at 250 has
  // index 1 and is sent to 150.
  for (size_t i = 0; i < myTiles.size(); ++i)
    if (myTiles[i]->object()->position().y != SlotHeight(i))
      myTiles[i]->Init(SlotHeight(i), this, false, moveUp);
}

void PWQGameColumn::RemoveTile(const PWQGameTile* removeTile) {
  // A tile of another column yields -1 and changes nothing.
  const int row = removeTile->Column() == this ? removeTile->RowIndex() : -1;
  if (row < 0) return;
  myTiles.erase(myTiles.begin() + row);
  myData->RemoveTile(row);
}

void PWQGameColumn::DestroyPet() {
  const PWQPetTile* const pet = GetPetTile();
  if (!pet) return;
  // Taken out first, while the tile can still be asked for its column and row.
  RemoveTile(pet);
  pet->object()->Destroy();
}

}  // namespace Pawlexa
