/*
 * Presents a reached reward, pays it on the first click and closes once a gain animation is over.
 * InitReward supplies the rewards, the callback and the tracking source, and the opener also sets
 * once and onClose; all of this must be there before the player can click. The click pays, runs
 * onRewardCollect and saves, in that order, while onClose waits for Close.
 */
#include "games/restaurant/events/LDQEventPointCollectionRewardPopup.h"

#include "app/NotificationCenter.h"
#include "app/due/Winnings.h"
#include "common/AmountText.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "games/restaurant/events/hud/LDQEventProgressBar.h"
#include "games/restaurant/events/hud/LDQEventUIController.h"
#include "games/restaurant/model/LDQManager.h"
#include "ui/audio/Play.h"
#include "ui/windows/KVQWindow.h"

namespace Larderlux {

DESCRIBE(LDQEventPointCollectionRewardPopup, Component) {
  REQUIRED(titleObject, screenBlocker, rewardObject, rewardText, rewardQtyText, rewardIcon,
           collectButton, coinsAnim, goldAnim, spinsAnim);
  FIELDS(iconCoins, iconSpins, iconGold, iconOther);
}

// Only a single reward gets its own word; a list of several, or a single one that is neither spins
// nor coins, reads "reward".
static std::string WordFor(const std::vector<LDQEventRewardData>& rewards) {
  const LDQEventRewardType type =
      rewards.size() == 1 ? rewards[0].rewardType : LDQEventRewardType::None;
  if (type == LDQEventRewardType::Spins) return "spins";
  if (type == LDQEventRewardType::Coins) return "coins";
  return "reward";
}

// Text, amount and icon come from the first reward alone, but collecting pays the whole list.
void LDQEventPointCollectionRewardPopup::InitReward(std::vector<LDQEventRewardData> rewards,
                                                    Action onCollectClicked,
                                                    std::string_view source) {
  rewardDataList = std::move(rewards);
  if (rewardDataList.empty()) return;
  trackingSource = source;
  onRewardCollect = std::move(onCollectClicked);
  rewardText->SetText(Format("Collect your {0}!", WordFor(rewardDataList)));
  const LDQEventRewardData& first = rewardDataList[0];
  rewardQtyText->SetText(AmountText(first.rewardQty));
  // Indexed by the number of the reward type, so the order here must follow the enum, and a new
  // type needs an entry.
  const SpriteRef icons[] = {iconOther, iconCoins, iconSpins, iconGold, iconOther};
  rewardIcon->SetSprite(icons[static_cast<int>(first.rewardType)]);
}

void LDQEventPointCollectionRewardPopup::OnStart() {
  collectButton->clicked.Add(this, &LDQEventPointCollectionRewardPopup::OnCollectButtonClicked);
  Reveal();
}

// The steps run one after another: 0.6 s of fading, the sound, then four parts at 0.4 s each,
// about 2.2 s in all. Each part is shrunk to zero right away, else it would stand at full size
// until its turn came.
void LDQEventPointCollectionRewardPopup::Reveal() {
  Sequence reveal(this);
  reveal.Append(Tween::Alpha(screenBlocker, 0.5f, 0.6f).From(0)).Call([] {
    PlaySound("GoalReached");
  });
  for (SceneObject* const part :
       {rewardObject.get(), titleObject.get(), rewardText->object(), collectButton->object()}) {
    part->SetScale(0);
    reveal.Append(Tween::Scale(part, 1, 0.4f).SetEase(Ease::kOutBack));
  }
}

void LDQEventPointCollectionRewardPopup::OnCollectButtonClicked() {
  if (std::exchange(collected_, true)) return;
  // A prize already known under this key is not paid again, but the callback still runs, so the
  // opener can move past this step.
  if (Winnings::Knows(once)) return onRewardCollect(), Close();  // its event has ended meanwhile
  collectButton->object()->SetActive(false);

  WonPrize prize{.source = trackingSource, .once = once};
  // Fractions are dropped before paying, so 12.7 pays 12.
  for (const LDQEventRewardData& reward : rewardDataList)
    EventReward{ToGameEventRewardType(reward.rewardType), reward.rewardQty.Truncate()}.AddTo(prize);
  Winnings::Pay(prize);
  NotificationCenter::DefaultCenter()->PostNotification(this, "OnSpinAmountUpdate");
  LDQManager::Instance()->RecalcSession();  // it counts on the coins that the player holds
  // Runs before the save, so what is saved follows both the payment and the callback.
  onRewardCollect();
  LDQManager::player()->SaveState();

  const Action close(this, &LDQEventPointCollectionRewardPopup::Close);
  const Decimal coins = prize.AmountOf("credits"), gold = prize.AmountOf("golden_won"),
                spins = prize.AmountOf("spins");
  if (coins > 0) coinsAnim->PlayGain(coins, close, rewardObject);
  if (gold > 0) goldAnim->PlayGain(gold, close, rewardObject);
  if (spins > 0) spinsAnim->PlayGain(spins, close, rewardObject);
  // With none of these three currencies in the prize, no animation would ever call close.
  if (coins + gold + spins == 0) Close();
  if (auto* const hud = LDQEventUIController::Instance()) hud->eventProgressBar->UpdateValue(true);
}

void LDQEventPointCollectionRewardPopup::Close() {
  // The action is taken out before it runs, which keeps it to one run. It runs while the window is
  // still open.
  std::exchange(onClose, nullptr)();
  KVQWindow::CloseWindow(object());
}

}  // namespace Larderlux
