/*
 * Colours a letter tile by rarity and, on a board cell, takes over what a tap on the cell does.
 * Init can run again on each new cell: it gives the old cell its action back, borrows that of the
 * new one and picks the sprite. LeaveCell returns the action when the tile is disabled or flies
 * away.
 */
#include "features/alphabet/AlphabetTile.h"

#include "engine/scene/tweens/Tween.h"
#include "engine/ui/graphics/Image.h"
#include "features/alphabet/Alphabet2Manager.h"
#include "ui/audio/Play.h"
#include "words/board/Cell.h"
#include "words/board/LineWord.h"

DESCRIBE(AlphabetTile, CellThing) {
  REQUIRED(bgImage);
  FIELDS(commonBG, uncommonBG, rareBG, superBG, petBG, mark, useParentLetter, useVideoLetter,
         addOnClickAction);
}

void AlphabetTile::Init(bool showPet) {
  Alphabet2Manager* const alphabet = Alphabet2Manager::Instance();
  if (!alphabet) return;
  // Before parentCell changes, or the old cell would keep the tile's action and its own would be
  // overwritten.
  LeaveCell();
  parentCell = object()->GetAbove<Cell>();
  if (parentCell && addOnClickAction) {
    const Action visitPet = [] { Alphabet2Manager::Pet()()->visit(); };
    const Action explain = [] { Alphabet2Manager::onTileClicked(); };
    prevCellClickedAction =
        std::exchange(parentCell->CellClickedAction, showPet ? visitPet : explain);
  }
  if (mark) mark->SetActive(!showPet);
  if (showPet) return bgImage->SetSprite(petBG);
  // The cell's letter comes first, then the video's, then that of the level's tile.
  Setup(alphabet->GetRarity(useParentLetter && parentCell ? parentCell->letter
                            : useVideoLetter              ? alphabet->GetCurrentVideoRewardLetter()
                                             : alphabet->GetCurrentCollectionLetter()));
}

void AlphabetTile::Setup(LetterRarity rarity) {
  // Same order as LetterRarity, whose value picks the sprite.
  const SpriteRef sprites[] = {commonBG, uncommonBG, rareBG, superBG};
  bgImage->SetSprite(sprites[static_cast<size_t>(rarity)]);
}

// Clearing parentCell makes a second call do nothing, as when FlyAway is followed by OnDisabled.
void AlphabetTile::LeaveCell() {
  if (parentCell && addOnClickAction) parentCell->CellClickedAction = prevCellClickedAction;
  parentCell = nullptr;
}

void AlphabetTile::Win() {
  OnWordSubmitted(line()->answer, false);
}

// The flyout fetches it, unless that has to wait for another one.
Routine AlphabetTile::FlyAway() {
  LeaveCell();
  PlaySound("AlphabetTileFound");
  co_await Tween::Scale(object(), 1.35f, 0.3f).SetEase(Ease::kOutBack);
  co_await Seconds(1.2);
  co_await Tween::Scale(object(), 0, 0.25f).SetEase(Ease::kInBack);
}
