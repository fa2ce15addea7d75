#pragma once
// One column of the pet-rescue board: letters from the ground up, and at most one pet on top. It
// keeps its tiles, their places and its record in the level in step.

#include "games/rescue/levels/ColData.h"
#include "games/rescue/tiles/PWQLetterTile.h"
#include "games/rescue/tiles/PWQPetTile.h"

namespace Pawlexa {

class PWQGameColumn : public Component {
 public:
  float pixelsPerTile = 100;              // from slot to slot
  std::vector<Ref<PWQGameTile>> myTiles;  // from the ground up
  std::shared_ptr<ColData> myData;

  void Init(int tileHeight, std::shared_ptr<ColData> data);
  int Id() const { return myData->Id; }
  float SlotHeight(size_t index) const { return (float(index) + 0.5f) * pixelsPerTile; }

  int GetLetterHeight() const { return int(myTiles.size()) - HasPet(); }
  bool HasPet() const { return !myTiles.empty() && !myTiles.back()->IsLetter(); }
  PWQPetTile* GetPetTile() const;
  PWQLetterTile* LetterAt(int row) const;  // none where no letter is
  std::vector<PWQLetterTile*> GetLetterTiles() const;

  void AddTile(PWQGameTile* newTile, bool dontUpdateData);
  void AddTileBottom(PWQGameTile* newTile);  // Nothing calls this yet.
  void RefreshTiles(bool moveUp);
  void RemoveTile(const PWQGameTile* removeTile);  // those above stay until RefreshTiles
  void DestroyPet();
};

}  // namespace Pawlexa
