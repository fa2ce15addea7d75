#pragma once
// Nothing uses this yet. A letter that stands in for a tile of the board while one is to be picked,
// and tells the column and row of that tile when it is tapped.

#include "engine/scene/Component.h"

namespace Pawlexa {

class PWQHintPickerTile : public Component {
 public:
  Ref<Image> highlight;
  Ref<Label> letterText;
  Ref<FadeGroup> canvasGroup;

  void Setup(Vec2 position, char letter, int column, int row,
             Callback<void(int, int)> onClickAction);
  void ToggleFade(bool fade);
  void ToggleHighlight(bool highlighted);
  void OnTileClicked() { OnClickAction(column, row); }

 private:
  Event<int, int> OnClickAction;
  int column = 0, row = 0;
};

}  // namespace Pawlexa
