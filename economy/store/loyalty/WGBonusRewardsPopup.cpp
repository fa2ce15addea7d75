/*
 * Fills the table of levels once, when the window starts, from the economy's tiers and the
 * handler's reading of the player's points. The two panels share the window, and ShowInfo keeps
 * just one of them visible.
 */
#include "economy/store/loyalty/WGBonusRewardsPopup.h"

#include "app/econ/GameEcon.h"
#include "economy/store/loyalty/WGBonusRewardsHandler.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "ui/windows/KVQWindow.h"

DESCRIBE(WGBonusRewardsRow, Component) {
  REQUIRED(levelText, goldenCurrencyText, gemText, coinText, ownMark);
}
DESCRIBE(WGBonusRewardsPopup, Component) {
  REQUIRED(rowObject, rowParent, infoButton, closeButton, infoPopupCloseButton, primaryPopup,
           infoPopup, bonusLevelText, bonusPointsText, progressFill);
}

void WGBonusRewardsRow::Show(const BonusRewardsContainer& tier, bool own) {
  levelText->SetText(ToText(tier.level));
  goldenCurrencyText->SetText(Format("+{0}%", tier.bonusGoldenCurrencyEarnedPercent));
  gemText->SetText(Format("+{0}%", tier.bonusGemsEarnedPercent));
  coinText->SetText(Format("+{0}%", tier.bonusCoinsEarnedPercent));
  ownMark->SetActive(own);
}

void WGBonusRewardsPopup::OnStart() {
  const WGBonusRewardsHandler& loyalty = *WGBonusRewardsHandler::Instance();
  const int level = loyalty.GetCurrentRewards().level;
  bonusLevelText->SetText(ToText(level));
  const int progress = loyalty.GetProgressThroughCurrentTier();
  bonusPointsText->SetText(loyalty.ProgressText(progress));
  // The bar is drawn by moving its right anchor, so a share of 0.25 covers a quarter of its
  // parent.
  progressFill->SetAnchors({0, 0}, {loyalty.ProgressShare(progress), 1});
  // At the top the progress may be 0 while the share is 1, so the full bar has to be asked for
  // separately.
  progressFill->SetActive(progress > 0 || loyalty.MaxPointsGained());
  for (const BonusRewardsContainer& tier : App::getGameEcon()->bonusRewardTiers()) {
    // Level 0 gets no row, so a player who is still there sees no row marked as his own.
    if (tier.level == 0) continue;
    SceneObject* const row =
        tier.level == 1 ? rowObject->object() : SceneObject::Copy(rowObject->object(), rowParent);
    // Show sets every label and the mark, so a copy keeps nothing of the first row's contents.
    row->Get<WGBonusRewardsRow>()->Show(tier, tier.level == level);
  }
  closeButton->clicked.Add(this, [this] { KVQWindow::CloseWindow(object()); });
  infoButton->clicked.Add(this, [this] { ShowInfo(true); });
  infoPopupCloseButton->clicked.Add(this, [this] { ShowInfo(false); });
  ShowInfo(false);
}

void WGBonusRewardsPopup::ShowInfo(bool info) {
  primaryPopup->SetActive(!info);
  infoPopup->SetActive(info);
}
