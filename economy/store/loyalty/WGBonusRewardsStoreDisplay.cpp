/*
 * Shows the player's level and progress in the store, and animates the difference after a
 * purchase. SetText compares the handler's present values with those it showed last, so it must
 * run after the points were added. A gain within a level counts up, while a new level is shown at
 * once and announced later by its own popup.
 */
#include "economy/store/loyalty/WGBonusRewardsStoreDisplay.h"

#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/GameEcon.h"
#include "economy/purchases/InAppPurchasesManager.h"
#include "economy/purchases/PurchaseModel.h"
#include "economy/purchases/PurchasesHandler.h"
#include "economy/store/loyalty/WGBonusRewardsHandler.h"
#include "economy/store/loyalty/WGBonusRewardsLevelUpPopup.h"
#include "economy/store/loyalty/WGBonusRewardsPopup.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"

#include <cmath>

DESCRIBE(WGBonusRewardsStoreDisplay, Component) {
  REQUIRED(playerBonusPointsText, playerBonusLevelText, bonusRewardInfoButton, brcParticles,
           progressFill);
}
DESCRIBE(BonusRewardCurrencyParticles, CurrencyParticles) {}

static WGBonusRewardsHandler& Loyalty() {
  return *WGBonusRewardsHandler::Instance();
}

void WGBonusRewardsStoreDisplay::OnCreated() {
  bonusRewardInfoButton->clicked.Add(this, &WGBonusRewardsStoreDisplay::OnInfoPressed);
  GetOrAdd<Button>()->clicked.Add(this, &WGBonusRewardsStoreDisplay::OnInfoPressed);
  PurchasesHandler::OnPurchaseCompleted.Add(this, &WGBonusRewardsStoreDisplay::SetText);
  // Set before the first SetText, which then finds neither a gain nor a new level and shows the
  // state without animation.
  currentBonusRewardPoints = Loyalty().currentRewardPoints();
  currentBonusRewardLevel = Loyalty().GetCurrentRewards().level;
  SetText({});
}

void WGBonusRewardsStoreDisplay::OnInfoPressed() {
  MetaGame().ShowPanelryMonolith<WGBonusRewardsPopup>();
}

// He may be buying something else.
static void ShowNewLevel() {
  // Asks again each second until no purchase is under way.
  if (InAppPurchasesManager::inPurchaseIntent())
    Tween::Delay(&Loyalty(), 1, ShowNewLevel);
  else
    MetaGame().ShowPanelryMonolith<WGBonusRewardsLevelUpPopup>();
}

void WGBonusRewardsStoreDisplay::SetText(const PurchaseModel&) {
  const int level = Loyalty().GetCurrentRewards().level;
  const int progress = Loyalty().GetProgressThroughCurrentTier();
  const int points = Loyalty().currentRewardPoints();
  // Each exchange stores the new value and yields the old one. Going from 40 to 90 points within a
  // level gives a gain of 50, and the bar runs from 40 to 90.
  const int gained = points - std::exchange(currentBonusRewardPoints, points);
  const bool newLevel = std::exchange(currentBonusRewardLevel, level) != level;
  const int before = std::exchange(currentDisplayPoints, progress);

  playerBonusLevelText->SetText(ToText(level));
  // Once the coins have flown, also when the store is closed by then.
  if (newLevel) Tween::Delay(&Loyalty(), 2.4f, ShowNewLevel);
  // Stops a count left from an earlier purchase, which would go on writing its own numbers. The
  // announcement hangs on the handler instead, so it is not stopped here.
  Tween::KillAll(this);
  // Progress starts anew with a level and is measured against another requirement, so counting
  // from the old number would mislead.
  if (gained == 0 || newLevel) {
    ShowProgress(progress);
  } else {
    const auto step = [this](float value) { ShowProgress(static_cast<int>(std::lround(value))); };
    Tween::Number(this, static_cast<float>(before), static_cast<float>(progress), 0.5f, step)
        .SetEase(Ease::kLinear);
  }
  if (gained == 0) return;
  // One particle for every 10 points, rounded down, after the half second of counting: 50 points
  // ask for 5.
  After(0.8f, {}, [this, gained] {
    brcParticles->PlayParticles(playerBonusLevelText->object()->worldPosition(), gained / 10,
                                false);
  });
}

void WGBonusRewardsStoreDisplay::ShowProgress(int progress) {
  playerBonusPointsText->SetText(Loyalty().ProgressText(progress));
  const float done = Loyalty().ProgressShare(progress);
  progressFill->SetActive(done > 0);
  progressFill->SetAnchors({0, 0}, {done, 1});
}
