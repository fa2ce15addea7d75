#include "economy/store/loyalty/WGBonusRewardsPopup.h"

#include "app/econ/GameEcon.h"
#include "economy/store/loyalty/WGBonusRewardsHandler.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "ui/windows/KVQWindow.h"

using TierRow = WGBonusRewardsRow;
static const auto describedRow = Describe<TierRow, Component>("WGBonusRewardsRow")
                                     .Required("levelText", &TierRow::levelText)
                                     .Required("goldenCurrencyText", &TierRow::goldenCurrencyText)
                                     .Required("gemText", &TierRow::gemText)
                                     .Required("coinText", &TierRow::coinText)
                                     .Required("ownMark", &TierRow::ownMark);
using This = WGBonusRewardsPopup;
static const auto described = Describe<This, Component>("WGBonusRewardsPopup")
                                  .Required("rowObject", &This::rowObject)
                                  .Required("rowParent", &This::rowParent)
                                  .Required("infoButton", &This::infoButton)
                                  .Required("closeButton", &This::closeButton)
                                  .Required("infoPopupCloseButton", &This::infoPopupCloseButton)
                                  .Required("primaryPopup", &This::primaryPopup)
                                  .Required("infoPopup", &This::infoPopup)
                                  .Required("bonusLevelText", &This::bonusLevelText)
                                  .Required("bonusPointsText", &This::bonusPointsText)
                                  .Required("progressFill", &This::progressFill);

void WGBonusRewardsRow::Show(const BonusRewardsContainer& tier, bool own) {
  levelText->SetText(ToText(tier.level));
  goldenCurrencyText->SetText(Format("+{0}%", tier.bonusGoldenCurrencyEarnedPercent));
  gemText->SetText(Format("+{0}%", tier.bonusGemsEarnedPercent));
  coinText->SetText(Format("+{0}%", tier.bonusCoinsEarnedPercent));
  ownMark->SetActive(own);
}

void This::OnStart() {
  const WGBonusRewardsHandler& loyalty = *WGBonusRewardsHandler::Instance();
  const int level = loyalty.GetCurrentRewards().level;
  bonusLevelText->SetText(ToText(level));
  const int progress = loyalty.GetProgressThroughCurrentTier();
  bonusPointsText->SetText(loyalty.ProgressText(progress));
  progressFill->SetAnchors({0, 0}, {loyalty.ProgressShare(progress), 1});
  progressFill->SetActive(progress > 0 || loyalty.MaxPointsGained());
  for (const BonusRewardsContainer& tier : App::getGameEcon()->bonusRewardTiers()) {
    if (tier.level == 0) continue;
    SceneObject* const row =
        tier.level == 1 ? rowObject->object() : SceneObject::Copy(rowObject->object(), rowParent);
    row->Get<WGBonusRewardsRow>()->Show(tier, tier.level == level);
  }
  closeButton->clicked.Add(this, [this] { KVQWindow::CloseWindow(object()); });
  infoButton->clicked.Add(this, [this] { ShowInfo(true); });
  infoPopupCloseButton->clicked.Add(this, [this] { ShowInfo(false); });
  ShowInfo(false);
}

void This::ShowInfo(bool info) {
  primaryPopup->SetActive(!info);
  infoPopup->SetActive(info);
}
