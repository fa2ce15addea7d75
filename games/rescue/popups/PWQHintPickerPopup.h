#pragma once
// While it shows, a tap on a tile lights up all tiles of that letter and selects none. No button
// leads here yet, and it costs nothing.

#include "app/KestrelSingleton.h"

namespace Pawlexa {
class PWQLetterTile;
}

class PWQHintPickerPopup : public KestrelSingleton<PWQHintPickerPopup> {
 public:
  static bool IsShowing();

  Ref<Label> chooseLetterText;
  Ref<SceneObject> confirmGroup, uiAnchor;
  float bgDimAlpha = 0.5f;

  void DoPowerupPreview(Pawlexa::PWQLetterTile* clickedTile);
  void OnCancelClicked();
  void OnHintButtonClicked();
  void CloseWindow();

  void OnEnabled() override;

 private:
  static void DisableAllTileOverlays();

  std::vector<Ref<Pawlexa::PWQLetterTile>> selectedTiles;
};
