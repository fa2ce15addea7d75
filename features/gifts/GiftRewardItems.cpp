#include "features/gifts/GiftRewardItems.h"

#include "app/Games.h"
#include "app/econ/GameEcon.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "features/gifts/GiftHooks.h"

#include <algorithm>

using Coins = GiftRewardUI_Coins;
using PetCard = GiftRewardUI_PetCard;
static const auto coins =
    Describe<Coins, Component>("GiftRewardUI_Coins").Required("rewardValue", &Coins::rewardValue);
static const auto petCoins = Describe<GiftRewardUI_PetCoins, Coins>("GiftRewardUI_PetCoins");
static const auto food = Describe<GiftRewardUI_Food, Coins>("GiftRewardUI_Food");
static const auto dice = Describe<GiftRewardUI_Dice, Coins>("GiftRewardUI_Dice");
static const auto golden =
    Describe<GiftRewardUI_GoldenCurrency, Coins>("GiftRewardUI_GoldenCurrency");
static const auto petCard = Describe<PetCard, Component>("GiftRewardUI_PetCard")
                                .Required("cardName", &PetCard::cardName)
                                .Required("petCardIcon", &PetCard::petCardIcon)
                                .Required("levelGroup", &PetCard::levelGroup)
                                .Required("level", &PetCard::level)
                                .Required("progressBar", &PetCard::progressBar)
                                .Required("upgradeFill", &PetCard::upgradeFill)
                                .Field("upgradeSp", &PetCard::upgradeSp)
                                .Field("inProgressSp", &PetCard::inProgressSp)
                                .Required("upgradeProgress", &PetCard::upgradeProgress)
                                .Required("upgradeArrow", &PetCard::upgradeArrow);

void GiftRewardUI_Coins::Setup(const Decimal& value) {
  constexpr Games kWithLargeAmounts{GameId::Larderlux};
  rewardValue->SetText(kWithLargeAmounts.HasRunning() ? AmountText(value) : ToText(value));
}

// ---- a pet's card ----

float PetCard::Progress(const PetCardInfo& pet, const Decimal& cards) {
  if (pet.maxLevel) return 0;
  return std::clamp(static_cast<float>(cards.ToDouble() / std::max(pet.cardsRequired, 1)), 0.f,
                    1.f);
}

void PetCard::Setup(const PetCardInfo& pet, const Decimal& progressStartBalance) {
  ResetUI();
  levelGroup->SetActive(pet.unlocked);
  level->SetText(ToText(pet.level));
  petCardIcon->SetSprite(Sprites::Get(pet.cardIcon));
  cardName->SetText(
      Format("{0} {1}", pet.prettyName, Localization::Localize("card_cap_first", "Card")));
  ShowProgress(Progress(pet, progressStartBalance));
}

void PetCard::OnPetCardRewardAction(const PetCardInfo& pet, float endProgressValue) {
  upgradeProgress->SetText(pet.maxLevel ? "MAX" : Format("{0}/{1}", pet.cards, pet.cardsRequired));
  Tween::Fill(progressBar->object(), endProgressValue, 0.5f)
      .SetEase(Ease::kLinear)
      .OnComplete(this, [this, endProgressValue] {
        ShowProgress(endProgressValue);
        upgradeArrow->SetActive(endProgressValue == 1);
      });
}

void PetCard::ShowProgress(float progress) {
  progressBar->SetFill(progress);
  upgradeFill->SetSprite(progress == 1 ? upgradeSp : inProgressSp);
}

void PetCard::ResetUI() {
  upgradeArrow->SetActive(false);
  upgradeProgress->SetText("");
}
