/*
 * Fills the reward cards with their amounts, and moves a pet's card from its old progress to its
 * new one. The simple kinds share the virtual Setup of GiftRewardUI_Coins, so a caller needs only
 * that base type. A pet's card takes two calls: Setup shows the starting state, and
 * OnPetCardRewardAction later runs the bar to its end.
 */
#include "features/gifts/GiftRewardItems.h"

#include "common/AmountText.h"
#include "common/Localization.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "features/gifts/GiftHooks.h"

#include <algorithm>

DESCRIBE(GiftRewardUI_Coins, Component) {
  REQUIRED(rewardValue);
}
DESCRIBE(GiftRewardUI_PetCoins, GiftRewardUI_Coins) {}
DESCRIBE(GiftRewardUI_Food, GiftRewardUI_Coins) {}
DESCRIBE(GiftRewardUI_Dice, GiftRewardUI_Coins) {
  REQUIRED(rewardName);
}
DESCRIBE(GiftRewardUI_GoldenCurrency, GiftRewardUI_Coins) {}
DESCRIBE(GiftRewardUI_PetCard, Component) {
  REQUIRED(cardName, petCardIcon, levelGroup, level, progressBar, upgradeFill, upgradeProgress,
           upgradeArrow);
  FIELDS(upgradeSp, inProgressSp);
}

void GiftRewardUI_Coins::Setup(const Decimal& value) {
  // Only a game with amounts of its own has such large ones.
  const GiftHooks& hooks = GiftHooks::Get();
  const bool large = hooks.coins.answered() || hooks.goldenUnit.answered();
  rewardValue->SetText(large ? AmountText(value) : ToText(value));
}

void GiftRewardUI_Dice::Setup(const Decimal& value) {
  GiftRewardUI_Coins::Setup(value);
  rewardName->SetText(
      Localization::Localize("gift_dice", "Dice rolls", "Dice roll", value.ToInt()));
}

// ---- a pet's card ----

float GiftRewardUI_PetCard::Progress(const PetCardInfo& pet, const Decimal& cards) {
  // At the top level there is nothing to fill, so such a pet never counts as complete.
  if (pet.maxLevel) return 0;
  // With 4 cards required, 3 give 0.75 and 6 are cut to exactly 1, which the comparisons with 1
  // elsewhere rely on. A requirement of 0 is taken as 1 to avoid dividing by zero.
  return std::clamp(static_cast<float>(cards.ToDouble() / std::max(pet.cardsRequired, 1)), 0.f,
                    1.f);
}

void GiftRewardUI_PetCard::Setup(const PetCardInfo& pet, const Decimal& progressStartBalance) {
  // Clears the arrow and the count, which stay hidden until OnPetCardRewardAction.
  ResetUI();
  levelGroup->SetActive(pet.unlocked);
  level->SetText(ToText(pet.level));
  petCardIcon->SetSprite(Sprites::Get(pet.cardIcon));
  cardName->SetText(Format(Localization::Localize("x_pet_card", "{0} {1}"), pet.prettyName,
                           Localization::Localize("card_cap_first", "Card")));
  ShowProgress(Progress(pet, progressStartBalance));
}

void GiftRewardUI_PetCard::OnPetCardRewardAction(const PetCardInfo& pet, float endProgressValue) {
  // The numbers jump to the pet's count at once, while the bar takes half a second to follow.
  upgradeProgress->SetText(pet.maxLevel ? "MAX" : Format("{0}/{1}", pet.cards, pet.cardsRequired));
  Tween::Fill(progressBar->object(), endProgressValue, 0.5f)
      .SetEase(Ease::kLinear)
      .OnComplete(this, [this, endProgressValue] {
        // Called again at the end because the tween moves only the fill; the sprite for a full bar
        // is chosen in ShowProgress.
        ShowProgress(endProgressValue);
        upgradeArrow->SetActive(endProgressValue == 1);
      });
}

void GiftRewardUI_PetCard::ShowProgress(float progress) {
  progressBar->SetFill(progress);
  upgradeFill->SetSprite(progress == 1 ? upgradeSp : inProgressSp);
}

void GiftRewardUI_PetCard::ResetUI() {
  upgradeArrow->SetActive(false);
  upgradeProgress->SetText("");
}
