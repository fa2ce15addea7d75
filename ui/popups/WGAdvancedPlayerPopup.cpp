/*
 * Writes the level on offer on the skip button. A press stores that level in the player's
 * properties, saves them, runs the SkipToLevel steps and closes; the other two buttons just close.
 */
#include "ui/popups/WGAdvancedPlayerPopup.h"

#include "app/App.h"
#include "app/player/Player.h"
#include "common/Localization.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"

DESCRIBE(WGAdvancedPlayerPopup, Popup) {
  REQUIRED(CloseBtn, SkipBtn, DeclineBtn);
}

void WGAdvancedPlayerPopup::OnStart() {
  SkipBtn->object()->GetBelow<Label>()->SetText(
      Format(Localization::Localize("skip_to_level_upper", "SKIP TO LEVEL {0}"),
             AdvancedPlayerLevelSkip()()));
  CloseBtn->clicked.Add(this, &WGAdvancedPlayerPopup::Close);
  DeclineBtn->clicked.Add(this, &WGAdvancedPlayerPopup::Close);
  SkipBtn->clicked.Add(this, &WGAdvancedPlayerPopup::SkipLevels);
}

void WGAdvancedPlayerPopup::SkipLevels() {
  // Off first, so that a second tap can't run the steps again.
  SkipBtn->SetInteractable(false);
  const int level = AdvancedPlayerLevelSkip()();
  PlayerProperties& properties = *App::Player()->properties;
  // Stored and saved before the steps run.
  properties.AdvancedSkipLevel = level;
  properties.Save(true);
  SkipToLevel().Run(level);
  Close();
}
