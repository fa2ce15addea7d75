/*
 * Plays the step from the previous level number to the new one with a punch, a sound and an
 * explosion, then closes its own window. The level comes from the loyalty handler, so the points
 * must have been added before it opens.
 */
#include "economy/store/loyalty/WGBonusRewardsLevelUpPopup.h"

#include "app/econ/GameEcon.h"
#include "common/Localization.h"
#include "economy/store/loyalty/WGBonusRewardsHandler.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/graphics/Label.h"
#include "ui/audio/Play.h"
#include "ui/audio/WGSFXController.h"
#include "ui/windows/KVQWindow.h"

DESCRIBE(WGBonusRewardsLevelUpPopup, Component) {
  REQUIRED(bonusLevelText, newLevelDescText);
}

Routine WGBonusRewardsLevelUpPopup::Announce() {
  const int level = WGBonusRewardsHandler::Instance()->GetCurrentRewards().level;
  // Simply one less than the new level: a jump from 1 to 3 shows 2, then 3.
  bonusLevelText->SetText(ToText(level - 1));
  newLevelDescText->SetText(Format(
      Localization::Localize("bonus_rewards_levelup_body", "YOU'VE UNLOCKED\nBONUS LEVEL {0}!"),
      level));
  co_await Seconds(1);
  bonusLevelText->SetText(ToText(level));
  Tween::PunchScale(bonusLevelText->object()->parent(), {0.2f, 0.2f}, 0.4f, 1);
  PlaySound("BonusLevelUp");
  if (auto* const effects = WGSFXController::Instance())
    effects->PlaySFX(SFXType::MediumExplosion, bonusLevelText->object());
  co_await Seconds(2);
  KVQWindow::CloseWindow(object());
}
