/*
 * Lets the player collect one reward of an event and reports back to the event. Offer opens the
 * popup, fills it through InitReward and passes it to the event. The button makes a prize of the
 * stored reward; the collector calls back to mark it collected, and the end of the animation
 * closes the window. Collecting and closing are separate callbacks, so a window closed without
 * collecting reports only the latter.
 */
#include "games/forest/events/points/GVQEventRewardPopup.h"

#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Winnings.h"
#include "common/AmountText.h"
#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "engine/data/Log.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "events/frame/WGEventHandler.h"
#include "events/frame/kit/RewardCollector.h"
#include "events/points/PointEventHooks.h"
#include "games/forest/ForestHooks.h"
#include "ui/audio/Play.h"

using enum LDQEventRewardType;
DESCRIBE(GVQEventRewardPopup, Popup) {
  REQUIRED(eventNameText, rewardAmountText, rewardIconBig, rewardIconSmall, collectButton,
           collector, foodAnim);
  FIELDS(rewIconCoins, rewIconGoldenCurrency, rewIconFood, rewIconCoinsBig,
         rewIconGoldenCurrencyBig, rewIconFoodBig);
}

static SceneObject* Offer(const RewardOffer& offer) {
  auto* const popup = offer.overWindows ? MetaGame().ShowPanelryFlyOut<GVQEventRewardPopup>()
                                        : MetaGame().ShowPanelryMonolith<GVQEventRewardPopup>();
  if (!popup) return nullptr;
  popup->once = offer.once;
  popup->InitReward(offer.event->GetEventDisplayName(), offer.reward, offer.source, offer.onCollect,
                    offer.onClose);
  offer.event->OfferIn(popup->object());
  return popup->object();
}
static const Answer offered(Groveline::kForestGame, PointEventHooks::Get().showReward, Offer);

SceneObject* GVQEventRewardPopup::rewardIconBigTransform() const {
  return rewardIconBig->object();
}

void GVQEventRewardPopup::InitReward(std::string_view title, const LDQEventRewardData& reward,
                                     std::string_view source, Action onCollectClicked,
                                     Action onClose) {
  eventNameText->SetText(title);
  rewardData = reward;
  rewardSource = source;
  OnCollectCallback.Add(onCollectClicked);
  OnCloseCallback.Add(onClose);
  const auto show = [this](const SpriteRef& big, const SpriteRef& small) {
    rewardIconBig->SetSprite(big);
    rewardIconSmall->SetSprite(small);
  };
  // A reward of another type keeps the sprites the popup already has.
  if (reward.rewardType == Coins) show(rewIconCoinsBig, rewIconCoins);
  if (reward.rewardType == GoldenCurrency) show(rewIconGoldenCurrencyBig, rewIconGoldenCurrency);
  if (reward.rewardType == Food) show(rewIconFoodBig, rewIconFood);
  rewardAmountText->SetText(AmountText(reward.rewardQty));
}

void GVQEventRewardPopup::OnStart() {
  collectButton->clicked.Add(this, &GVQEventRewardPopup::OnCollectButtonClicked);
  Tween::PunchScale(rewardIconBigTransform(), {0.2f, 0.2f}, 0.8f, 4);
}

void GVQEventRewardPopup::OnEnabled() {
  PlaySound("Collect Reward");
}

void GVQEventRewardPopup::OnCollectButtonClicked() {
  if (collected_) return;
  if (Winnings::Knows(once)) return CollectAndClose();  // its event has ended meanwhile
  // Switched off before paying, because collected_ is not set until the collector calls back, and
  // a second tap before that would start a second payment.
  collectButton->SetInteractable(false);
  const LDQEventRewardType type = rewardData.rewardType;
  if (type != Coins && type != GoldenCurrency && type != Food) {
    Log::Warning("An event's reward of ", NameOf(type), " cannot be paid in this game");
    // Nothing is paid, but the reward still counts as collected, so the event is not left waiting
    // for it.
    return CollectAndClose();
  }
  const Action close(this, &GVQEventRewardPopup::CollectAndClose);
  WonPrize prize{.source = rewardSource, .once = once};
  EventReward{ToGameEventRewardType(type), rewardData.rewardQty}.AddTo(prize);
  // Just one of the two animations gets the closing action: for food the collector's is empty and
  // foodAnim closes the window, otherwise the collector does.
  collector->Collect(prize, {this, &GVQEventRewardPopup::MarkCollected},
                     type == Food ? Action() : close);
  if (type == Food) foodAnim->PlayGain(rewardData.rewardQty, close);
}

void GVQEventRewardPopup::MarkCollected() {
  // The exchange lets the callback run once, although CollectAndClose comes through here again
  // after a normal payment.
  if (!std::exchange(collected_, true)) OnCollectCallback();
}

void GVQEventRewardPopup::CollectAndClose() {
  // Matters on the paths that never reach the collector; after a payment it does nothing.
  MarkCollected();
  Close();
}

void GVQEventRewardPopup::OnDisabled() {
  // A window can be disabled without being closed, and then the callback must wait.
  if (KVQWindow::WasClosed(this)) OnCloseCallback();
}
