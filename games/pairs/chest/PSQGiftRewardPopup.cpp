/*
 * Setup shows the closed box and works out the balance before and after each reward. A tap on the
 * box fires OnGiftBoxOpened, which hands that list to giftRewardUi, and the last reward shown
 * there leads to Close.
 */
#include "games/pairs/chest/PSQGiftRewardPopup.h"

#include "app/econ/CurrencyController.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "games/pairs/chest/PSQGiftRewardUI.h"
#include "games/pairs/chest/PSQTreasureChestController.h"
#include "ui/audio/Play.h"
#include "ui/windows/CloseOnce.h"

namespace KVQ::Pairsnap {

DESCRIBE(PSQGiftRewardPopup, Component) {
  REQUIRED(closedGiftBox, tapToOpen, rewardsGroup, giftRewardUi);
}

void PSQGiftRewardPopup::Setup(const Gift& rewards, GiftRewardSource) {
  tapToOpen->SetText(PSQGiftRewardUI::TapToOpen(int(rewards.size())));
  closedGiftBox->object()->SetActive(true);
  closedGiftBox->clicked.AddOnce(this, &PSQGiftRewardPopup::OnClick_GiftBox);
  rewardsGroup->SetActive(false);

  std::vector<GiftRewardUIParams> params;
  Decimal balance = CurrencyController::GetBalance();
  for (const GiftReward& reward : rewards) {
    // From 100, rewards of 5 coins, a new picture and 10 coins give 100 to 105, 105 to 105 and 105
    // to 115.
    const Decimal before = balance;
    if (PSQGiftRewardUI::PaysCoins(reward)) balance += reward.Amount;
    params.push_back({reward, before, balance});
  }
  // The list is captured by value, as it has to outlive Setup until the tap.
  OnGiftBoxOpened.Add(
      this, [this, params] { giftRewardUi->Setup(params, {this, &PSQGiftRewardPopup::Close}); });
}

void PSQGiftRewardPopup::OnClick_GiftBox() {
  closedGiftBox->object()->SetActive(false);
  rewardsGroup->SetActive(true);
  PlaySound("OpenGift");
  OnGiftBoxOpened();
}

void PSQGiftRewardPopup::Close() {
  PSQTreasureChestController::WereSeen();
  CloseOnce(this);
}

}  // namespace KVQ::Pairsnap
