/*
 * Shows what a power-up costs and sends a press to the matching method of the game controller,
 * both chosen by hintType. No price is kept here: each Prices::changed makes ShowCost ask HintCost
 * again, so whoever changes a cost or hintShown has to fire it.
 */
#include "games/pairs/play/PSQHintButton.h"

#include "common/Localization.h"
#include "common/Prices.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "games/pairs/data/PSQDataController.h"
#include "games/pairs/play/PSQGameplayController.h"

namespace KVQ::Pairsnap {

DESCRIBE(PSQHintButton, Component) {
  REQUIRED(costText, coin, button);
  FIELDS(hintType);
}

void PSQHintButton::OnCreated() {
  button->clicked.Add(this, &PSQHintButton::OnClickButton);
}

void PSQHintButton::OnStart() {
  if (!PSQDataController::Instance()) return;  // shown alone, as a template
  Prices::changed.Add(this, &PSQHintButton::ShowCost);
  ShowCost();
}

void PSQHintButton::ShowCost() {
  const int cost = HintCost();
  costText->SetText(cost > 0 ? ToText(cost) : Localization::Localize("free_upper", "FREE"));
  coin->SetActive(cost > 0);
}

int PSQHintButton::HintCost() const {
  switch (hintType) {
    case HintType::Shuffle:
      return PairsEcon().ShuffleCost;
    case HintType::ChangeImages:
      return PairsEcon().ChangeImagesCost;
    case HintType::Hint:
      // A lit hint costs 0, so the label reads FREE and the coin is hidden. This agrees with
      // OnClickHint, which then only reminds of the hint and charges nothing.
      return PSQGameplayController::Instance()->CurrentLevel.hintShown ? 0 : PairsEcon().HintCost;
  }
  return 0;
}

void PSQHintButton::OnClickButton() {
  auto* const game = PSQGameplayController::Instance();
  switch (hintType) {
    case HintType::Shuffle:
      return game->OnClickShuffle();
    case HintType::ChangeImages:
      return game->OnChangeImageSet();
    case HintType::Hint:
      return game->OnClickHint();
  }
}

}  // namespace KVQ::Pairsnap
