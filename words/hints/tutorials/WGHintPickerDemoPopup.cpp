/*
 * Points the tutorial at the picker button and follows the picker's overlay: while the player
 * chooses a cell, the dimming is hidden and lets taps through, and it returns if the choice ends
 * without a hint.
 */
#include "words/hints/tutorials/WGHintPickerDemoPopup.h"

#include "app/behavior/GameplayBehavior.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "ui/windows/backdrop/GameMaskOverlay.h"
#include "words/hints/HintPickerController.h"
#include "words/hints/WGHintPickerButton.h"

DESCRIBE(WGHintPickerDemoPopup, WGHintButtonDemoPopup) {}

bool WGHintPickerDemoPopup::IsShowing() {
  return IsShowingByType(typeid(WGHintPickerDemoPopup));
}

void WGHintPickerDemoPopup::OnStart() {
  WGHintButtonDemoPopup::OnStart();
  if (auto* const picker = HintPickerController::Instance())
    picker->OnPickOverlayStateChanged.Add(this, &WGHintPickerDemoPopup::OnPickOverlayStateChanged);
}

void WGHintPickerDemoPopup::SetupButton() {
  targetButtonObject = HintPickerController::GameHintPickerButton();
  pickerButton = targetButtonObject ? targetButtonObject->Get<WGHintPickerButton>() : nullptr;
  if (pickerButton) pickerButton->UpdateDisplay();  // unlocked and free now
}

void WGHintPickerDemoPopup::OnKeyBoardPress() {
  // Only starts the picking; the tutorial closes once a hint has been used.
  Gameplay().OnClick_UsePickerHint();
}

void WGHintPickerDemoPopup::OnPickOverlayStateChanged(bool isOverlayVisible) {
  auto* const overlay = GameMaskOverlay::Instance();
  if (!overlay) return;
  // Hidden and not closed, so the same overlay can come back.
  overlay->SetAlpha(isOverlayVisible ? 0 : 1);
  overlay->SetBlockRaycasts(!isOverlayVisible);
}

void WGHintPickerDemoPopup::OnDestroyed() {
  // The base goes first: it takes the tutorial off the list, and only then is the picker button
  // refreshed.
  WGHintButtonDemoPopup::OnDestroyed();
  if (pickerButton) pickerButton->UpdateDisplay();
}
