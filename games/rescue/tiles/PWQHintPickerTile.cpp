#include "games/rescue/tiles/PWQHintPickerTile.h"

#include "engine/scene/Type.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"

namespace Pawlexa {

using This = PWQHintPickerTile;

static const auto described = Describe<This, Component>("PWQHintPickerTile")
                                  .Required("highlight", &This::highlight)
                                  .Required("letterText", &This::letterText)
                                  .Required("canvasGroup", &This::canvasGroup)
                                  .Function("OnTileClicked", &This::OnTileClicked);

void This::Setup(Vec2 position, char letter, int inColumn, int inRow,
                 Callback<void(int, int)> onClickAction) {
  object()->SetWorldPosition(position);
  letterText->SetText(ToUpper(std::string(1, letter)));
  column = inColumn;
  row = inRow;
  OnClickAction.Add(std::move(onClickAction));
}

void This::ToggleFade(bool fade) {
  Tween::Alpha(canvasGroup->object(), fade ? 1 : 0, 0.15f);
  canvasGroup->SetTakesInput(fade);
  canvasGroup->SetBlocksInput(fade);
}

void This::ToggleHighlight(bool highlighted) {
  Tween::Alpha(highlight->object(), highlighted ? 1 : 0, 0.15f);
}

}  // namespace Pawlexa
