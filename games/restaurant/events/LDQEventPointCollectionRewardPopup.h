#pragma once
// Reveals the reward that an event's points have reached, and pays it when it is collected. There
// is no other way out of it.

#include "engine/scene/Component.h"
#include "engine/ui/Sprites.h"
#include "events/frame/kit/EventReward.h"

class CurrencyCollectAnimationInstantiator;
class GridCoinCollectAnimationInstantiator;

namespace Larderlux {

class LDQEventPointCollectionRewardPopup : public Component {
 public:
  Action onClose;          // runs once
  Action onRewardCollect;  // in the frame in which it is paid
  std::string once;        // see WonPrize

  Ref<SceneObject> titleObject, screenBlocker;
  Ref<SceneObject> rewardObject;  // the icon with its amount and its rays
  Ref<Label> rewardText, rewardQtyText;
  Ref<Image> rewardIcon;
  SpriteRef iconCoins, iconSpins, iconGold, iconOther;
  Ref<Button> collectButton;
  Ref<GridCoinCollectAnimationInstantiator> coinsAnim;
  Ref<CurrencyCollectAnimationInstantiator> goldAnim, spinsAnim;

  void InitReward(std::vector<LDQEventRewardData> rewards, Action onCollectClicked,
                  std::string_view source);
  void OnCollectButtonClicked();
  void Close();

  void OnStart() override;

 private:
  void Reveal();

  std::vector<LDQEventRewardData> rewardDataList;
  std::string trackingSource;
  bool collected_ = false;
};

}  // namespace Larderlux
