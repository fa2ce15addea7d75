/*
 * Shows a tile that was won and waits for the player to collect it. Setup fills in the picture and
 * texts, enabling plays the entrance, and the button fades the popup out, hides it and then calls
 * the handler left in OnZooTileRewardCollected.
 */
#include "features/daily/zoo/WGZooTileRewardPopup.h"

#include "common/Localization.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "features/daily/zoo/DailyChallengeZooTilesConfig.h"
#include "features/daily/zoo/ZooTile.h"
#include "ui/audio/Play.h"

DESCRIBE(WGZooTileRewardPopup, Component) {
  REQUIRED(tileImage, tileName, description, collectButton);
}

void WGZooTileRewardPopup::OnCreated() {
  collectButton->clicked.Add(this, &WGZooTileRewardPopup::OnRewardCollected);
}

void WGZooTileRewardPopup::Setup(const ZooTile& tile) {
  tileImage->SetSprite(
      DailyChallengeZooTilesConfig::GetSprite(DailyChallengeZooTileType::LARGE, tile.name));
  tileName->SetText(tile.name);
  description->SetText(
      Format(Localization::Localize("zoo_tile_reward_description",
                                    "You earned enough Stars to unlock the {0} Zoo Tile!"),
             ToUpper(tile.name)));
}

void WGZooTileRewardPopup::OnEnabled() {
  // Collecting switched it off, so a popup shown again needs it back.
  collectButton->SetInteractable(true);
  PlaySound("ZooTileWon");
  Tween::Scale(tileImage->object(), 1, 0.6f).From(0.2f).SetEase(Ease::kOutBack);
}

void WGZooTileRewardPopup::OnRewardCollected() {
  // A second tap during the fade would otherwise start another one.
  collectButton->SetInteractable(false);
  Tween::Alpha(object(), 0, 0.18f).OnComplete(this, [this] {
    Close();
    // The field is emptied before the call, so the handler runs once and may itself set one for
    // the next tile.
    std::exchange(OnZooTileRewardCollected, {})();
  });
}
