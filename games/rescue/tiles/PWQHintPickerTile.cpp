/*
 * Shows one letter over a board tile and passes that tile's column and row on when tapped; the two
 * toggles change only its look and whether it takes input.
 */
#include "games/rescue/tiles/PWQHintPickerTile.h"

#include "engine/scene/Type.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"

namespace Pawlexa {

DESCRIBE(PWQHintPickerTile, Component) {
  REQUIRED(highlight, letterText, canvasGroup);
  FUNCTIONS(OnTileClicked);
}

void PWQHintPickerTile::Setup(Vec2 position, char letter, int inColumn, int inRow,
                              Callback<void(int, int)> onClickAction) {
  object()->SetWorldPosition(position);
  letterText->SetText(ToUpper(std::string(1, letter)));
  column = inColumn;
  row = inRow;
  // The callback is added to the event, not put in place of another, so Setup belongs once to each
  // tile.
  OnClickAction.Add(std::move(onClickAction));
}

void PWQHintPickerTile::ToggleFade(bool fade) {
  // True fades the tile in. Input switches at once, so a tile on its way out takes no more taps.
  Tween::Alpha(canvasGroup->object(), fade ? 1 : 0, 0.15f);
  canvasGroup->SetTakesInput(fade);
  canvasGroup->SetBlocksInput(fade);
}

void PWQHintPickerTile::ToggleHighlight(bool highlighted) {
  Tween::Alpha(highlight->object(), highlighted ? 1 : 0, 0.15f);
}

}  // namespace Pawlexa
