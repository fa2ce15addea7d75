/*
 * One class for four buttons, told apart by buttonType. The one that starts the picking shows
 * price and lock and sends its click to the gameplay behavior; the other three pass theirs to the
 * HintPickerController. Whether it is unlocked depends on the player's level or on a pet, and the
 * open demo popup overrides both for display.
 */
#include "words/hints/WGHintPickerButton.h"

#include "app/Features.h"
#include "app/behavior/GameplayBehavior.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/GameEcon.h"
#include "common/Localization.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "ui/stage/StagePart.h"
#include "words/hints/HintHooks.h"
#include "words/hints/HintPickerController.h"
#include "words/hints/HintPrice.h"
#include "words/hints/tutorials/WGHintPickerDemoPopup.h"

DESCRIBE(WGHintPickerButton, HintPriceButton) {
  FIELDS(buttonType, mainGroup, unlockedGroup, lockedGroup, unlockLevelText);
}

static const StagePart hintPickerButtonPart(kWordGames, StagePart::WheelLowerRight, 10,
                                            "words/hints/Picker",
                                            [] { return Gameplay().SupportsPickerHint(); });

// Below 1 means that the game has no picker hint: UpdateDisplay then hides the button and the
// feature entry reports -1.
static int UnlockLevel() {
  return MetaGame().PickerHintUnlockLevel();
}

// The function yields the level at which the feature opens. With an unlock level of 20 it gives
// 20, or 1 if a pet has unlocked the hint already; -1 stands for a game without it.
static const Feature pickerHint(kWordGames, "pickerHint",
                                [] {
                                  if (!Gameplay().SupportsPickerHint() || UnlockLevel() < 1)
                                    return -1;
                                  return HintHooks::Get().pickerUnlockedByPet() ? 1 : UnlockLevel();
                                },
                                {.order = 30, .name = LocalizedText("picker_hint", "Picker Hint")});

bool WGHintPickerButton::Unlocked() {
  const int level = MetaGame().PlayerLevel();
  return GameEcon::IsEnabledAndLevelMet(level, UnlockLevel()) ||
         HintHooks::Get().pickerUnlockedByPet();
}

void WGHintPickerButton::UpdateDisplay() {
  // The base class calls this for every button at its start, so those that confirm, cancel or
  // close have to drop out here.
  if (buttonType != HintPickerButtonType::pick) return;
  if (UnlockLevel() < 1) {
    if (mainGroup) mainGroup->SetActive(false);
    return;
  }
  const bool demo = WGHintPickerDemoPopup::IsShowing();
  // During the demo the button must be usable even if the level is not reached yet, and it reads
  // "FREE" instead of the price.
  const bool unlocked = demo || Unlocked();
  if (unlockLevelText)
    unlockLevelText->SetText(Format(
        Localization::Localize("unlock_at_level_#_upper", "UNLOCK AT LEVEL {0}"), UnlockLevel()));
  if (unlockedGroup) unlockedGroup->SetActive(unlocked);
  if (lockedGroup) lockedGroup->SetActive(!unlocked);
  // Shows the lock and also refuses the tap; the two must follow the same condition.
  if (button) button->SetInteractable(unlocked);
  ShowPrice(demo ? Localization::Localize("free_upper", "FREE")
                 : HintPrice::Of(HintKind::Picker).Text());
}

void WGHintPickerButton::OnButtonClick() {
  HintPriceButton::OnButtonClick();
  // Goes to the gameplay behavior rather than straight to the controller, which the buttons below
  // talk to.
  if (buttonType == HintPickerButtonType::pick) return Gameplay().OnClick_UsePickerHint();
  auto* const picker = HintPickerController::Instance();
  if (!picker) return;
  if (buttonType == HintPickerButtonType::confirm) picker->OnHintPickConfirmButtonClicked();
  // Cancelling only drops the chosen cell, so the picking goes on. Confirming and closing both end
  // it.
  if (buttonType == HintPickerButtonType::cancel) picker->OnHintPickCancelButtonClicked();
  if (buttonType == HintPickerButtonType::close) picker->OnHintPickCloseButtonClicked();
}
