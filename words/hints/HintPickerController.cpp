/*
 * Runs the picking of a letter from the opening tap to the reveal. OnHintPickButtonClicked checks
 * that a hint is possible and affordable, then raises the board over the overlay and takes the
 * keys. Cells report through Select, which swaps between the asking and the confirming look.
 * Confirming hands the selection to the board and then closes; closing undoes what opening set up.
 * IsPickingHint is the state that these steps share: it blocks a second opening, makes a needless
 * close do nothing and switches on the work done per frame.
 */
#include "words/hints/HintPickerController.h"

#include "common/Localization.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/touch/Input.h"
#include "words/board/Cell.h"
#include "words/board/LineWord.h"
#include "words/board/WordRegion.h"
#include "words/hints/HintPrice.h"
#include "words/hints/WGHintPickerButton.h"
#include "words/input/TextPreview.h"

DESCRIBE(HintPickerController, Component) {
  REQUIRED(HintPickerGroup, closeButton, buttonsGroup, HintPickerText, highlight);
}

bool& HintPickerController::IsPickingHint = PerWorld(false);

SceneObject* HintPickerController::GameHintPickerButton() {
  for (const auto* const button : Scenes::FindAll<WGHintPickerButton>(true))
    if (button->buttonType == HintPickerButtonType::pick) return button->object();
  return nullptr;
}

void HintPickerController::OnHintPickButtonClicked(bool free) {
  WordRegion* const board = WordRegion::instance();
  // These checks come before the price, since Affords can lead the player to the store, which
  // would be pointless when no letter can be revealed.
  if (IsPickingHint || !board || !board->canHint || board->GetFirstIncompleteWord().empty()) return;
  if (!free && !HintPrice::Of(HintKind::Picker).Affords()) return;

  constexpr int kAboveTheOverlay = 3;
  isFreeOne = free;
  HintPickerGroup->SetActive(true);
  // The added canvas gives the board its own drawing order. It is remembered so that closing can
  // remove it and drop the board back to its usual layer.
  wordRegionCanvas = board->object()->Add<Canvas>();
  wordRegionCanvas->SetOrder(kAboveTheOverlay);
  // Starts without a cell, so that the close button and the request to pick show, not the confirm
  // buttons.
  Select(nullptr, nullptr);
  IsPickingHint = true;
  Input::TakeKeys(this, {this, &HintPickerController::OnKey});
  OnPickOverlayStateChanged(true);
}

// Sole place where the selection changes, so cell, highlight, buttons and text stay in step. The
// old highlight goes first: picking cell A and then B leaves one highlight, on B. With a null cell
// no new one is made and the close button comes back.
void HintPickerController::Select(LineWord* line, Cell* cell) {
  selectedLine = line;
  selectedCell = cell;
  if (shownHighlight) shownHighlight->Destroy();
  if (cell) shownHighlight = SceneObject::Copy(highlight, cell->object());
  buttonsGroup->SetActive(cell);
  closeButton->SetActive(!cell);
  HintPickerText->SetText(
      cell ? Localization::Localize("hintpicker_confirm_choice", "Confirm your choice")
           : Localization::Localize("hintpicker_pick_empty",
                                    "Pick an empty box to reveal that letter"));
}

void HintPickerController::OnHintPickConfirmButtonClicked() {
  WordRegion* const board = WordRegion::instance();
  // Must precede the closing, which clears both the selection and isFreeOne. Without a selected
  // cell the picking just ends and no hint is used.
  if (board && selectedCell) board->HintClick(isFreeOne, selectedLine, selectedCell, true);
  OnHintPickCloseButtonClicked();
}

void HintPickerController::OnHintPickCloseButtonClicked() {
  // Keeps a repeated close from announcing a second end of the overlay to the listeners of
  // OnPickOverlayStateChanged.
  if (!IsPickingHint) return;
  Select(nullptr, nullptr);
  isFreeOne = false;
  HintPickerGroup->SetActive(false);
  if (wordRegionCanvas) SceneObject::Destroy(wordRegionCanvas);
  IsPickingHint = false;
  Input::LeaveKeys(this);
  OnPickOverlayStateChanged(false);
}

bool HintPickerController::OnKey(const KeyPress& press) {
  // False leaves the other keys unhandled here; true below marks the back key as used up.
  if (press.key != "Back") return false;
  OnHintPickCloseButtonClicked();
  return true;
}

// In the places of the button that opened the picking and of the word below the board, also when
// the screen changes its shape.
void HintPickerController::OnLateUpdate() {
  if (!IsPickingHint) return;
  if (const TextPreview* const word = TextPreview::instance())
    HintPickerText->object()->parent()->SetWorldPosition(word->object()->worldPosition());
  if (const SceneObject* const opener = GameHintPickerButton())
    closeButton->SetWorldPosition(opener->worldPosition());
}

void HintPickerController::OnDestroyed() {
  // The flag is not a member of the component. If it stayed true after a destruction in the middle
  // of picking, the next OnHintPickButtonClicked in this world would return at once.
  IsPickingHint = false;
}
