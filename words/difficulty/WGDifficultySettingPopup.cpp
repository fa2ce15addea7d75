/*
 * Presents the two difficulty modes and passes the player's choice to DifficultySettingManager.
 * The manager holds the chosen mode; the popup keeps no copy, and both halves read it anew in
 * Setup. Choose therefore updates the manager first, then redraws, then notifies the icon on the
 * club screens.
 */
#include "words/difficulty/WGDifficultySettingPopup.h"

#include "app/NotificationCenter.h"
#include "common/Localization.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "words/difficulty/DifficultySettingManager.h"
#include "words/difficulty/DifficultySettingUIController_Leagues.h"

DESCRIBE(DifficultyTapToSelectButton, Component) {
  REQUIRED(selectButton, selectButtonText, overlayImg);
  FIELDS(mode, selectedSp, unselectedSp);
}

DESCRIBE(WGDifficultySettingPopup, Popup) {
  REQUIRED(normalModeButton, difficultModeButton, normalModeSelectButton,
           difficultModeSelectButton);
  FUNCTIONS(CloseWindow);
}

void DifficultyTapToSelectButton::Setup() {
  const DifficultySettingManager* const difficulty = DifficultySettingManager::Instance();
  // With no manager, normal counts as the chosen mode.
  const bool selected = mode == (difficulty ? difficulty->GetMode() : DifficultyMode::Normal);
  overlayImg->SetSprite(selected ? selectedSp : unselectedSp);
  overlayImg->SetAlpha(selected ? 1 : 0.2f);
  // The chosen half is opaque and takes no touch; the other is faded to 0.2 and can be picked.
  overlayImg->SetTouch(!selected);
  selectButton->SetInteractable(!selected);
  selectButtonText->SetText(selected
                                ? Localization::Localize("selected_upper", "SELECTED")
                                : Localization::Localize("tap_to_select_upper", "TAP TO SELECT"));
}

void WGDifficultySettingPopup::OnCreated() {
  // The inner function holds its own copy of the mode, because it is called long after this method
  // has returned.
  const auto choose = [this](DifficultyMode mode) { return [this, mode] { Choose(mode); }; };
  for (Button* const button : {normalModeButton->selectButton.get(), normalModeSelectButton.get()})
    button->clicked.Add(this, choose(DifficultyMode::Normal));
  for (Button* const button :
       {difficultModeButton->selectButton.get(), difficultModeSelectButton.get()})
    button->clicked.Add(this, choose(DifficultyMode::Challenging));
}

// Runs at each showing, since the mode may have changed in between. The click handlers are added
// in OnCreated instead, so that they do not pile up.
void WGDifficultySettingPopup::OnEnabled() {
  normalModeButton->Setup();
  difficultModeButton->Setup();
}

void WGDifficultySettingPopup::Choose(DifficultyMode mode) {
  DifficultySettingManager* const difficulty = DifficultySettingManager::Instance();
  // Choosing the current mode again neither saves nor notifies.
  if (!difficulty || difficulty->GetMode() == mode) return;
  difficulty->UpdateSetting(mode);
  OnEnabled();
  NotificationCenter::DefaultCenter()->PostNotification(
      this, DifficultySettingUIController_Leagues::UPDATE_DIFFICULTY_SETTING_ICON);
}
