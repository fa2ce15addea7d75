#pragma once
// Lets the player pick the letter that a hint reveals: dims the screen, lifts the board above it,
// waits for a hidden cell and for the confirmation. Cells ask IsPickingHint where a tap on them
// belongs. One stands in the game scene.

#include "app/KestrelSingleton.h"

class Cell;
class LineWord;

class HintPickerController : public KestrelSingleton<HintPickerController> {
 public:
  static bool& IsPickingHint;
  Event<bool> OnPickOverlayStateChanged;  // true: it opens

  void OnHintPickButtonClicked(bool free);
  void HintCellPicked(LineWord* line, Cell* cell) { Select(line, cell); }  // a hidden one
  void OnHintPickConfirmButtonClicked();
  void OnHintPickCancelButtonClicked() { Select(nullptr, nullptr); }  // to pick anew
  void OnHintPickCloseButtonClicked();                                // without a hint

  static SceneObject* GameHintPickerButton();  // that opens it; none in some games

  Ref<SceneObject> HintPickerGroup;
  Ref<SceneObject> closeButton;      // while no cell is picked
  Ref<SceneObject> buttonsGroup;     // confirm and cancel, once one is
  Ref<Label> HintPickerText;         // what to do
  SceneObject* highlight = nullptr;  // lies over the picked cell

  void OnLateUpdate() override;
  void OnDestroyed() override;

 private:
  void Select(LineWord* line, Cell* cell);  // or none
  bool OnKey(const KeyPress& press);        // the back key ends the picking, not the level

  Ref<LineWord> selectedLine;
  Ref<Cell> selectedCell;
  Ref<SceneObject> shownHighlight;
  Ref<Canvas> wordRegionCanvas;
  bool isFreeOne = false;
};
