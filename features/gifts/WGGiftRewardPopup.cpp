/*
 * Shows a closed gift box, and at a tap pays what has to be paid and hands the rewards to the UI
 * that reveals them. Setup prepares the box and leaves the work for the tap in OnGiftBoxOpened,
 * which OnClick_GiftBox empties and runs. A Setup that comes while a gift is still held waits in
 * nextBoxes_, and Close takes the next from there or closes the window.
 */
#include "features/gifts/WGGiftRewardPopup.h"

#include "app/App.h"
#include "app/player/Ledger.h"
#include "app/player/Player.h"
#include "economy/counters/CounterHooks.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/touch/Input.h"
#include "features/gifts/GiftHooks.h"
#include "features/gifts/GiftRewardUI.h"
#include "features/gifts/LXQGiftRewardManager.h"
#include "ui/audio/Play.h"
#include "ui/windows/KVQWindow.h"

#include <algorithm>

using enum GiftRewardType;
DESCRIBE(WGGiftRewardPopup, Component) {
  REQUIRED(closedGiftBox, tapToOpen, rewardsGroup, giftRewardUi);
}

// ---- what the counters show ----

static Decimal BalanceOf(const GiftReward& reward) {
  // Pet coins read the same balance as coins because both end up in the player's credits.
  const GiftHooks::Pets* const pets = GiftHooks::Get().pets();
  switch (reward.Type) {
    case COINS:
    case PET_COINS:
      return App::Player()->credits();
    case PET_FOOD:
      return App::Player()->food();
    case COLLECTABLE_CARD:
      return pets ? pets->Card(reward.SubType_PetCard).cards : 0;
    case DICE_ROLL:
      return CounterHooks::Get().diceRolls();
    case GOLDEN_CURRENCY:
      return App::Player()->stars();
    default:
      return 0;
  }
}

// Cards share a balance when they are of the same pet; the two kinds of coins count as one.
static bool ShareABalance(const GiftReward& one, const GiftReward& other) {
  const auto kind = [](GiftRewardType type) { return type == PET_COINS ? COINS : type; };
  return kind(one.Type) == kind(other.Type) && one.SubType_PetCard == other.SubType_PetCard;
}

// Of a gift that is paid: each reward counts on from where the one before it stopped.
static std::vector<GiftRewardUIParams> WithBalances(const Gift& gift) {
  std::vector<GiftRewardUIParams> params;
  for (auto reward = gift.begin(); reward != gift.end(); ++reward) {
    if (reward->Amount == 0) continue;
    // The balance already includes the whole gift, so this entry and the later ones that share it
    // are taken off. With 150 credits after 30 coins and 20 pet coins, the first counts from 100
    // to 130 and the second from 130 to 150.
    Decimal start = BalanceOf(*reward);
    for (auto later = reward; later != gift.end(); ++later)
      if (ShareABalance(*reward, *later)) start -= later->Amount;
    start = std::max(start, Decimal());
    params.push_back({*reward, start, start + reward->Amount});
  }
  return params;
}

// ---- the closed box ----

void WGGiftRewardPopup::Setup(GiftRewardSource source, Action markPaid,
                              const std::string& comesBy) {
  // The gift is not drawn until the box has its turn. Drawn now, a second box of the same source
  // would get the gift that the first has yet to collect.
  if (holdsGift_) return nextBoxes_.push_back([=, this] { Setup(source, markPaid, comesBy); });
  once = comesBy;
  const Gift rewards = LXQGiftRewardManager::Instance().NextRewards(source);
  SetupUI(rewards.size());
  OnGiftBoxOpened.Add(markPaid);
  SetupRewards(rewards, source, false);
}

void WGGiftRewardPopup::Setup(const Gift& rewards, GiftRewardSource source) {
  if (holdsGift_) return nextBoxes_.push_back([=, this] { Setup(rewards, source); });
  SetupUI(rewards.size());
  SetupRewards(rewards, source, true);
}

// Undoes what OnClick_GiftBox did to the view, so that one popup can show the next waiting box.
void WGGiftRewardPopup::SetupUI(size_t count) {
  holdsGift_ = true;
  tapToOpen->SetText(GiftRewardUI::TapToOpenText(count));
  rewardsGroup->SetActive(false);
  closedGiftBox->object()->SetActive(true);
  closedGiftBox->SetInteractable(true);
  closedGiftBox->clicked.Set(this, &WGGiftRewardPopup::OnClick_GiftBox);
}

void WGGiftRewardPopup::SetupRewards(const Gift& rewards, GiftRewardSource source,
                                     bool postCollectLogic) {
  OnGiftBoxOpened.Add(this, [=, this] {
    // Payment has to come before WithBalances, which reads the balances as they stand after it.
    if (!postCollectLogic) LXQGiftRewardManager::Instance().CollectRewards(rewards, source);
    giftRewardUi->Setup(WithBalances(rewards), {this, &WGGiftRewardPopup::Close});
  });
}

// Keeps the rectangle and not the object. OnEnabled uses it up, so this has to be called before
// the popup is enabled.
void WGGiftRewardPopup::ComeFrom(const SceneObject& picked) {
  origin_ = picked.worldRect();
}

static void Grow(SceneObject* box, const Rect& origin) {
  constexpr float kSeconds = 0.35f;
  Tween::MoveAnchored(box, box->anchored(), kSeconds)
      .From(box->parent()->FromWorld(origin.centre()))
      .SetEase(Ease::kOutBack);
  // A picked box 120 wide and a box of 300 start the scale at 0.4.
  Tween::Scale(box, 1, kSeconds).From(origin.w / box->width()).SetEase(Ease::kOutBack);
}

// The player has chosen it, and need not do so again.
void WGGiftRewardPopup::OpenPicked(const Rect& origin) {
  constexpr float kUntilOpen = 0.6f;
  tapToOpen->SetText("");
  // Neither a tap nor the back key can open the box ahead of the timer. SetupUI would undo this.
  closedGiftBox->SetInteractable(false);
  Grow(closedGiftBox->object()->Find("Box"), origin);
  After(kUntilOpen, "open", [this] { OnClick_GiftBox(); });
}

void WGGiftRewardPopup::OnClick_GiftBox() {
  closedGiftBox->SetInteractable(false);
  closedGiftBox->object()->SetActive(false);
  rewardsGroup->SetActive(true);
  PlaySound("OpenGift");
  // Lives to the end of the method, so it spans the payment below. The id is emptied, or the next
  // box would inherit it.
  const Ledger::Once gift(std::exchange(once, {}));
  // Taken out before it runs, so handlers added meanwhile belong to the next box.
  std::exchange(OnGiftBoxOpened, {})();
}

// ---- closing ----

void WGGiftRewardPopup::WhenClosed(Action then) {
  Get<KVQWindow>()->WhenClosed(std::move(then));
}

void WGGiftRewardPopup::Close() {
  // Must be cleared before next() runs, or the waiting Setup would queue itself again.
  holdsGift_ = false;
  if (nextBoxes_.empty()) return KVQWindow::CloseWindow(object());
  const Action next = nextBoxes_.front();
  nextBoxes_.erase(nextBoxes_.begin());
  next();
}

// ---- in sight; the back key throws no gift away: it is a tap ----

void WGGiftRewardPopup::OnEnabled() {
  if (origin_) OpenPicked(*std::exchange(origin_, {}));
  Input::TakeKeys(this, {this, &WGGiftRewardPopup::OnKey});
}

bool WGGiftRewardPopup::OnKey(const KeyPress& press) {
  if (press.key != "Back") return false;
  if (closedGiftBox->interactable()) {
    OnClick_GiftBox();
  } else if (giftRewardUi->tapArea->interactable()) {
    giftRewardUi->OnClick_RevealReward();
  }
  return true;
}

void WGGiftRewardPopup::OnDisabled() {
  Input::LeaveKeys(this);
}
