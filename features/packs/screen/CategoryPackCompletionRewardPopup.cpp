/*
 * Shows the rewards of one bundle and passes them to the collector when the player taps.
 * Initialize must come first: it keeps a pointer to the bundle, not a copy, so the bundle has to
 * outlive the popup. The tap then takes one of two ways, a lone bonus game or sums of currency,
 * and both give the collector the same callback to close the window.
 */
#include "features/packs/screen/CategoryPackCompletionRewardPopup.h"

#include "app/due/Winnings.h"
#include "common/Localization.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "events/frame/kit/RewardCollector.h"
#include "features/packs/CategoryPacksManager.h"

DESCRIBE(CategoryPackCompletionRewardPopup, Popup) {
  REQUIRED(descriptionLabel, collectButton, collector, rewardViews);
  FUNCTIONS(OnCollectClick);
}

static void Show(const EventReward& reward, const SceneObject& view) {
  std::string picture = reward.picture(), text = ToText(reward.amount);
  // For the two bonus games a name stands where other rewards show their amount.
  if (reward.type == GameEventRewardType::BonusWheel) {
    picture = "features/packs/ferris-wheel";
    text = Localization::Localize("bonus_wheel_upper", "BONUS WHEEL");
  } else if (reward.type == GameEventRewardType::BonusSlots) {
    picture = "features/packs/slot-machine";
    text = Localization::Localize("bonus_spin_upper", "BONUS SPIN");
  }
  view.Find("Icon")->Get<Image>()->SetSprite(picture);
  view.Find("Label")->Get<Label>()->SetText(text);
}

void CategoryPackCompletionRewardPopup::Initialize(const CategoryCompletionReward& rewardData,
                                                   int categoriesCleared) {
  reward_ = &rewardData;
  const bool first = categoriesCleared == 1;
  descriptionLabel->SetText(
      Format(Localization::Localize(
                 "cleared_x_categories",
                 first ? "You've cleared {0} Category!" : "You've cleared {0} Categories!", first),
             categoriesCleared));
  // Goes by the views, not the rewards: with two rewards and three views, the third is hidden.
  for (size_t i = 0; i < rewardViews.size(); ++i) {
    rewardViews[i]->SetActive(i < rewardData.rewards.size());
    if (i < rewardData.rewards.size()) Show(rewardData.rewards[i], *rewardViews[i]);
  }
}

void CategoryPackCompletionRewardPopup::OnCollectClick() {
  // Off from the first tap, so that a second one can't start collecting again.
  collectButton->SetInteractable(false);
  const Action close{this, &CategoryPackCompletionRewardPopup::CloseWindow};
  if (reward_->isBonusGame()) {
    const auto game = Winnings::Find(CategoryPacksManager::kBonusGame);
    // When no prize is kept under that name, a default WonPrize goes to the collector.
    collector->Collect(game.value_or(WonPrize()), {}, close);
    return;
  }
  Decimal coins, golden;
  // Whatever isn't coins is added to golden: coins of 50 and 20 with 3 golden give 70 and 3.
  for (const auto& [type, amount] : reward_->rewards)
    (type == GameEventRewardType::Coins ? coins : golden) += amount;
  collector->Show(coins, golden.ToInt(), close);
}
