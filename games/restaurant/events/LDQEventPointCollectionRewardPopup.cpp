#include "games/restaurant/events/LDQEventPointCollectionRewardPopup.h"

#include "app/player/PrefsSerializationManager.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "events/frame/kit/EventSound.h"
#include "games/restaurant/events/hud/LDQEventProgressBar.h"
#include "games/restaurant/events/hud/LDQEventUIController.h"
#include "games/restaurant/model/LDQManager.h"
#include "ui/windows/KVQWindow.h"

namespace Larderlux {

using This = LDQEventPointCollectionRewardPopup;
using enum LDQEventRewardType;
static const auto described = Describe<This, Component>("LDQEventPointCollectionRewardPopup")
                                  .Required("titleObject", &This::titleObject)
                                  .Required("screenBlocker", &This::screenBlocker)
                                  .Required("rewardObject", &This::rewardObject)
                                  .Required("rewardText", &This::rewardText)
                                  .Required("rewardQtyText", &This::rewardQtyText)
                                  .Required("rewardIcon", &This::rewardIcon)
                                  .Field("iconCoins", &This::iconCoins)
                                  .Field("iconSpins", &This::iconSpins)
                                  .Field("iconGold", &This::iconGold)
                                  .Field("iconOther", &This::iconOther)
                                  .Required("collectButton", &This::collectButton)
                                  .Required("coinsAnim", &This::coinsAnim)
                                  .Required("goldAnim", &This::goldAnim)
                                  .Required("spinsAnim", &This::spinsAnim);

static std::string WordFor(const std::vector<LDQEventRewardData>& rewards) {
  const LDQEventRewardType type = rewards.size() == 1 ? rewards[0].rewardType : None;
  if (type == Spins) return "spins";
  if (type == Coins) return "coins";
  return "reward";
}

void This::InitReward(std::vector<LDQEventRewardData> rewards, Action onCollectClicked,
                      std::string_view source) {
  rewardDataList = std::move(rewards);
  if (rewardDataList.empty()) return;
  trackingSource = source;
  onRewardCollect = std::move(onCollectClicked);
  rewardText->SetText(Format("Collect your {0}!", WordFor(rewardDataList)));
  const LDQEventRewardData& first = rewardDataList[0];
  rewardQtyText->SetText(ToText(first.rewardQty));
  const SpriteRef icons[] = {iconOther, iconCoins, iconSpins, iconGold, iconOther};
  rewardIcon->SetSprite(icons[static_cast<int>(first.rewardType)]);
}

void This::OnStart() {
  collectButton->clicked.Add(this, &This::OnCollectButtonClicked);
  Reveal();
}

void This::Reveal() {
  Sequence reveal(this);
  reveal.Append(Tween::Alpha(screenBlocker, 0.5f, 0.6f).From(0)).Call([] {
    PlayEventSound("GoalReached");
  });
  for (SceneObject* const part :
       {rewardObject.get(), titleObject.get(), rewardText->object(), collectButton->object()}) {
    part->SetScale(0);
    reveal.Append(Tween::Scale(part, 1, 0.4f).SetEase(Ease::kOutBack));
  }
}

Decimal This::Total(LDQEventRewardType type) const {
  Decimal total;
  for (const LDQEventRewardData& reward : rewardDataList)
    if (reward.rewardType == type && reward.rewardQty > 0) total += reward.rewardQty.Truncate();
  return total;
}

void This::OnCollectButtonClicked() {
  if (std::exchange(collected_, true)) return;
  collectButton->object()->SetActive(false);

  for (const LDQEventRewardType type : {Coins, GoldenCurrency, Food})
    if (Total(type) > 0) EventReward{ToGameEventRewardType(type), Total(type)}.Pay(trackingSource);
  LDQManager& game = *LDQManager::Instance();
  if (Total(Spins) > 0)
    game.AwardSpins(Total(Spins).ToInt(), trackingSource, true);
  else
    game.RecalcSession();  // it counts on the coins that the player holds
  onRewardCollect();
  game.player()->SaveState();
  PrefsSerializationManager::SaveKeystash();

  const Action close(this, &This::Close);
  if (Total(Coins) > 0) {
    coinsAnim->OnCompleteCallback = close;
    coinsAnim->Play(game.player()->credits() - Total(Coins), game.player()->credits());
  }
  if (Total(GoldenCurrency) > 0) goldAnim->PlayGain(Total(GoldenCurrency), close);
  if (Total(Spins) > 0) spinsAnim->PlayGain(Total(Spins), close);
  if (Total(Coins) + Total(GoldenCurrency) + Total(Spins) == 0) Close();
  if (auto* const hud = LDQEventUIController::Instance()) hud->eventProgressBar->UpdateValue(true);
}

void This::Close() {
  std::exchange(onClose, nullptr)();
  KVQWindow::CloseWindow(object());
}

}  // namespace Larderlux
