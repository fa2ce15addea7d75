#pragma once
// A letter tile in the colour of its rarity: on a cell of the board, where it keeps its letter to
// itself, in the collection, and as the prize of a video.

#include "engine/ui/Sprites.h"
#include "events/board/CellThing.h"

enum class LetterRarity;

class AlphabetTile : public CellThing {
 public:
  static constexpr std::string_view kTemplate = "features/alphabet/AlphabetTile/alphabetTile";

  SpriteRef commonBG, uncommonBG, rareBG, superBG, petBG;
  Ref<Image> bgImage;
  Ref<SceneObject> mark;  // its question mark; may be missing
  // Which letter gives the colour; with neither, that of the level's tile.
  bool useParentLetter = false, useVideoLetter = false;
  bool addOnClickAction = false;  // a tap on its cell explains it
  Ref<Cell> parentCell;

  void Init(bool showPet);  // again on each cell that it comes to
  void Setup(LetterRarity rarity);
  void Win();  // as if its word was found

  void OnCreated() override {
    if (useParentLetter || useVideoLetter) Init(false);
  }
  void OnDisabled() override { LeaveCell(); }

 protected:
  Routine FlyAway() override;

 private:
  void LeaveCell();

  Action prevCellClickedAction;
};
