/*
 * Shows the current golden multiplier and sells its next step. The figures come from
 * GoldenMultiplierManager each time, and the window keeps no sum of its own. OnCreated connects
 * the two buttons, and UpdateUI draws everything anew from the manager. Buy asks the manager for
 * the purchase, then either celebrates and calls UpdateUI again, or starts TellNotEnough. When the
 * manager is not available, UpdateUI closes the window instead of drawing it.
 */
#include "words/streak/WGGoldenMultiplierPopup.h"

#include "common/AmountText.h"
#include "common/Localization.h"
#include "engine/data/Decimal.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/Particles.h"
#include "ui/windows/KVQWindow.h"
#include "words/streak/GoldenApplesMultiplierStatView.h"
#include "words/streak/GoldenMultiplierManager.h"

#include <cmath>

DESCRIBE(WGGoldenMultiplierPopup, Component) {
  REQUIRED(multiplierText, addMultiplierButtonText, addMultiplierButtonCostText,
           addMultiplierButtonCostGroup, notEnoughTooltip, addMultiplierButton, closeButton,
           flourishParticle, bonusMoldkit, bonusesParent, mainUI);
  FIELDS(subs, difficulty);
}

// Needs a living instance, so UpdateUI and Buy ask IsAvaialable before they come here.
static GoldenMultiplierManager& Manager() {
  return *GoldenMultiplierManager::Instance();
}

void WGGoldenMultiplierPopup::OnCreated() {
  closeButton->clicked.Add(this, [this] { KVQWindow::CloseWindow(object()); });
  addMultiplierButton->clicked.Add(this, &WGGoldenMultiplierPopup::Buy);
}

void WGGoldenMultiplierPopup::UpdateUI() {
  if (!GoldenMultiplierManager::IsAvaialable()) return KVQWindow::CloseWindow(object());
  const bool highest = Manager().IsMaxGoldedMultiplier();
  multiplierText->SetText(GoldenApplesMultiplierStatView::Text(Manager().GetTotalMultipliers()));
  // At the maximum nothing is left to buy: the button is locked, its cost hidden, and neither
  // increment nor cost is asked for.
  addMultiplierButton->SetInteractable(!highest);
  addMultiplierButtonCostGroup->SetActive(!highest);
  if (highest) {
    addMultiplierButtonText->SetText(Localization::Localize("max_reached_upper", "MAX REACHED"));
  } else {
    addMultiplierButtonText->SetText(
        Concat("+", GoldenApplesMultiplierStatView::Text(Manager().GetMultiplierIncrement())));
    addMultiplierButtonCostText->SetText(AmountText(Decimal(Manager().GetNextCost())));
  }

  // FillBonus answers true or false, so the sum is the number of bonuses now in force: 0, 1 or 2.
  const int rows =
      FillBonus(subsBonusUI, Manager().GetCurrentBonusFromSubs(), subs,
                Localization::Localize("golden_multiplier_ticket",
                                       "Includes {0}X from your active Golden Ticket")) +
      FillBonus(difficultyBonusUI, Manager().GetCurrentBonusFromDifficulty(), difficulty,
                Localization::Localize("golden_multiplier_difficulty",
                                       "Includes {0}X from your difficulty setting"));
  // One bonus makes the window 1060 + 150 + 20 = 1230 high, two make it 1380.
  if (rows > 0)
    mainUI->SetSize(
        {mainUI->width(), BASE_HEIGHT + BONUSUI_HEIGHT * static_cast<float>(rows) + BONUSUI_SPACE});
}

// True when there is such a bonus now.
bool WGGoldenMultiplierPopup::FillBonus(Ref<SceneObject>& row, float points, const SpriteRef& icon,
                                        std::string_view text) {
  if (points <= 0) return false;
  // The reference leads to a member, so the copy is made once and later updates refill the same
  // row.
  if (!row) row = SceneObject::Copy(bonusMoldkit, bonusesParent);
  Image* const picture = row->GetAllBelow<Image>().at(1);  // the first is the row's ground
  picture->SetSprite(icon);
  picture->SetKeepAspect(true);
  row->GetBelow<Label>()->SetText(Format(text, points));
  return true;
}

void WGGoldenMultiplierPopup::Buy() {
  if (!GoldenMultiplierManager::IsAvaialable()) return;
  if (!Manager().PurchaseMultiplier()) {
    StartRoutine(TellNotEnough());
    return;
  }
  // More for each whole step, most for every fifth.
  const long hundredths = std::lround(Manager().GetTotalMultipliers() * 100);
  SceneObject* const flourish = SceneObject::Copy(flourishParticle, multiplierText->object());
  // A total of 5.0 gives 500 and the largest burst, 3.0 gives 300 and the middle one, 2.5 gives
  // 250 and the smallest. Five hundred is tested first because its multiples also divide by 100.
  flourish->GetBelow<Particles>()->Burst(hundredths % 500 == 0   ? 600
                                         : hundredths % 100 == 0 ? 300
                                                                 : 100);
  flourish->DestroyAfter(3);
  UpdateUI();
}

// The button stays locked as long as the tooltip is seen, so further taps cannot start a second
// routine whose end would fall into the first.
Routine WGGoldenMultiplierPopup::TellNotEnough() {
  notEnoughTooltip->SetActive(true);
  addMultiplierButton->SetInteractable(false);
  co_await Seconds(4);
  notEnoughTooltip->SetActive(false);
  addMultiplierButton->SetInteractable(true);
}
