/*
 * Setup turns the rewards into cards, queues those of the present page in rewardsToReveal and
 * leaves the rest in pendingRewards. OnClick_RevealReward moves the front one into currentReward
 * and starts Reveal, which delivers it after a pause and ends in OnRewardRevealed. When the queue
 * is empty, that method either has ChangePage call Setup with the rest or reports that all is
 * done. The balances are shown here, not paid.
 */
#include "games/pairs/chest/PSQGiftRewardUI.h"

#include "common/Extensions.h"
#include "common/Localization.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "economy/counters/CurrencyStatView.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/layout/Grid.h"
#include "features/gifts/GiftRewardItems.h"
#include "games/pairs/collections/PSQCollectionUI.h"
#include "games/pairs/collections/PSQCollectionsManager.h"
#include "games/pairs/data/PSQDataController.h"
#include "ui/audio/Play.h"

namespace KVQ::Pairsnap {

DESCRIBE(PSQGiftRewardUI, Component) {
  REQUIRED(tapToOpen, tapArea, upperLayout, lowerLayout, coinRewardMoldkit, collectionItemMoldkit,
           coinAnim, collectionUI);
}

std::string PSQGiftRewardUI::TapToOpen(int count) {
  return Format(Localization::Localize("tap_to_open_num_upper", "TAP TO OPEN ({0})"), count);
}

bool PSQGiftRewardUI::PaysCoins(const GiftReward& reward) {
  return reward.Type == GiftRewardType::COINS ||
         (reward.Type == GiftRewardType::COLLECTION && reward.collectionItem.isCompleted);
}

// ---- a page ----

void PSQGiftRewardUI::ResetUI() {
  lowerLayout->object()->SetActive(false);
}

void PSQGiftRewardUI::Setup(std::vector<GiftRewardUIParams> rewardsParams, Action onAll) {
  ResetUI();
  collectionUI->object()->SetActive(false);
  onAllRewardsRevealed = std::move(onAll);
  // MakeCard and Deliver treat whatever is not coins as a picture, so other kinds of reward must
  // be gone before either runs.
  std::erase_if(rewardsParams, [](const GiftRewardUIParams& params) {
    return !PaysCoins(params.Reward) && params.Reward.Type != GiftRewardType::COLLECTION;
  });
  if (rewardsParams.empty()) return onAllRewardsRevealed();
  if (auto* const counter = dynamic_cast<CurrencyStatView*>(coinAnim->StatView()))
    counter->autoUpdate = false;
  // The count starts from the balance before the first reward and climbs with the cards, whatever
  // the player's real balance is by then.
  coinAnim->Set(rewardsParams[0].StartBalance);

  const int count = std::min(int(rewardsParams.size()), MAX_REWARDS);
  pendingRewards.assign(rewardsParams.begin() + count, rewardsParams.end());
  // Up to 3 cards fit in the upper row; 4 are split 2 and 2, and 5 are split 3 and 2.
  const int upper = count <= 3 ? count : count - 2;
  upperLayout->SetSpacing({upper == 3 ? -30.f : 0.f, 0});
  lowerLayout->object()->SetActive(upper < count);
  for (int i = 0; i < count; ++i) {
    const GiftRewardUIParams params = rewardsParams[i];
    // Takes in the rewards of later pages too, since rewardsParams is still the whole list. The
    // collection view thus learns which new pictures have yet to be shown.
    const auto later = PicturesOf(std::span(rewardsParams).subspan(i + 1));
    rewardsToReveal.push_back({MakeCard(params.Reward, i < upper ? *upperLayout : *lowerLayout),
                               {this, [this, params, later](bool instant) {
                                  collectionUI->later = later;
                                  Deliver(params, instant);
                                }}});
  }
  tapArea->clicked.AddOnce(this, &PSQGiftRewardUI::OnClick_RevealReward);
  // The first page shows its first card at once, without a further tap. Later pages find
  // giftOpened set and wait for one.
  if (!std::exchange(giftOpened, true)) OnClick_RevealReward();
}

std::vector<GiftCollection> PSQGiftRewardUI::PicturesOf(
    std::span<const GiftRewardUIParams> rewards) {
  std::vector<GiftCollection> pictures;
  for (const GiftRewardUIParams& params : rewards)
    if (!PaysCoins(params.Reward)) pictures.push_back(params.Reward.collectionItem);
  return pictures;
}

SceneObject* PSQGiftRewardUI::MakeCard(const GiftReward& reward, const Grid& row) const {
  if (reward.Type == GiftRewardType::COINS) {
    SceneObject* const card = SceneObject::Copy(coinRewardMoldkit, row.object());
    card->Get<GiftRewardUI_Coins>()->Setup(reward.Amount);
    return card;
  }
  const GiftCollection& item = reward.collectionItem;
  SceneObject* const card = SceneObject::Copy(collectionItemMoldkit, row.object());
  card->FindBelow("Picture")->Get<Image>()->SetSprite(
      PSQDataController::Instance()->GetSprite(item.imageSet, item.itemIndex));
  const std::string& name = PSQCollectionsManager::Instance()->GetCollection(item.imageSet)->name;
  card->GetBelow<Label>()->SetText(
      item.isCompleted
          ? Format(Localization::Localize("psq_full_for_coin", "{0} is full: 1 coin"), name)
          : name);
  return card;
}

Routine PSQGiftRewardUI::ChangePage() {
  // Taps are cut off first, so none can reach the cards while they fade and are destroyed; Setup
  // listens again.
  tapArea->clicked.Remove(this);
  for (const Grid* const row : {upperLayout.get(), lowerLayout.get()})
    for (SceneObject* const card : row->object()->children()) Tween::Alpha(card, 0, 0.6f);
  if (coinAnim->anim()) Tween::Alpha(coinAnim->anim()->object(), 0, 0.6f);
  // Longer than the fade of 0.6, so the cards are out of sight before they are destroyed.
  co_await Seconds(0.8);
  DestroyChildren(upperLayout->object());
  DestroyChildren(lowerLayout->object());
  if (coinAnim->running()) {  // no coin flies on over the new cards
    coinAnim->object()->SetActive(false);
    coinAnim->object()->SetActive(true);
  }
  co_await NextFrame();
  // Setup takes both by value, so it can safely overwrite the members they were copied from.
  Setup(pendingRewards, onAllRewardsRevealed);
}

// ---- a reward ----

void PSQGiftRewardUI::OnClick_RevealReward() {
  // A tap during a reveal stops the routine, so that it cannot deliver later as well, and jumps to
  // the end state. If the coins were already flying, the action runs a second time, but the
  // instant form just sets the final balance. The tap then goes on to the next card, if the page
  // has one.
  if (currentReward) {
    StopRoutine(rewardStepline);
    currentReward->rewardAction(true);
    OnRewardRevealed();
  }
  if (rewardsToReveal.empty()) return;
  currentReward = rewardsToReveal.front();
  rewardsToReveal.pop_front();
  // Counted after the card has left the queue: of 7 rewards, the first card leaves 4 on the page
  // and 2 pending, so the label says 6.
  tapToOpen->SetText(TapToOpen(TotalRewards()));
  tapToOpen->object()->parent()->SetActive(TotalRewards() > 0);
  Tween::Alpha(currentReward->rewardObject->FindBelow("Back"), 0, 0.3f);
  Tween::Alpha(currentReward->rewardObject, 1, 0.6f);
  Tween::Scale(currentReward->rewardObject, 1, 0.35f).From(0.6f).SetEase(Ease::kOutBack);
  PlaySound("PairsFound");
  rewardStepline = StartRoutine(Reveal());
}

Routine PSQGiftRewardUI::Reveal() {
  co_await NextFrame();
  // Leaves time for the card to fade in, which takes 0.6, before its reward is delivered.
  co_await Seconds(0.8);
  currentReward->rewardAction(false);
  co_await Seconds(1.5);
  OnRewardRevealed();
}

void PSQGiftRewardUI::Deliver(const GiftRewardUIParams& params, bool instant) {
  const GiftCollection& item = params.Reward.collectionItem;
  if (!PaysCoins(params.Reward)) {
    // The panel is switched on before it is told to show anything; the other one is switched off
    // by the same call.
    EnableRewardUI(GiftRewardType::COLLECTION);
    return instant ? collectionUI->LoadCollection(item.imageSet)
                   : collectionUI->ShowCollectionItem(item.imageSet, item.itemIndex);
  }
  EnableRewardUI(GiftRewardType::COINS);
  if (auto* const counter = dynamic_cast<CurrencyStatView*>(coinAnim->StatView()))
    counter->SetTargetBalance(params.EndBalance);
  if (instant) return coinAnim->Set(params.EndBalance);
  // Reads currentReward, so a reward must be delivered before OnRewardRevealed resets it.
  coinAnim->SetCoinStartPosition(currentReward->rewardObject->worldPosition());
  coinAnim->Play(params.StartBalance, params.EndBalance);
}

void PSQGiftRewardUI::EnableRewardUI(GiftRewardType type) {
  coinAnim->object()->SetActive(type == GiftRewardType::COINS);
  collectionUI->object()->SetActive(type == GiftRewardType::COLLECTION);
}

void PSQGiftRewardUI::OnRewardRevealed() {
  // Reset first, so that a tap from now on does not deliver this reward again. If the page has
  // more cards, nothing else happens until that tap.
  currentReward.reset();
  if (!rewardsToReveal.empty()) return;
  if (pendingRewards.empty())
    onAllRewardsRevealed();
  else
    StartRoutine(ChangePage());
}

}  // namespace KVQ::Pairsnap
