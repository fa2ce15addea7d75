#pragma once
// Shows what a video has brought, as a part of whoever offers it. The coins are on the balance
// already; here they fly to its counter. During a gala its bonus stands beside them, behind a lock
// for who has no golden ticket, and flies after them.

#include "economy/ads/popups/VideoReward.h"
#include "engine/scene/Component.h"

class GridCoinCollectAnimationInstantiator;

class VideoRewardView : public Component {
 public:
  Ref<SceneObject> group_success;
  Ref<Label> coin_amount, message_thankYou;
  bool hideTextWhileCollecting = false;
  Ref<Button> Button_CollectHint;
  Ref<GridCoinCollectAnimationInstantiator> coinsAnim;  // none: collecting closes the popup
  // The coins fly from the first, which is moved to one of the others.
  Ref<SceneObject> coinSource, midCoinTransform, leftCoinTransform, rightCoinTransform;
  // ---- during a gala; optional, and the first in the place of the second ----
  Ref<SceneObject> galaRewardGroup, regularRewardGroup, galaRewardOverlay;
  Ref<Label> gala_regular_coin_amount, gala_bonus_coin_amount;
  Ref<Button> Button_GalaReward;

  void UpdateGoldenGalaOverlay();

 protected:
  void MoveCoinSource(const SceneObject* marker) const;
  void ShowReward(std::string_view source);
  void FlyCoins(const Action& then);

  CurrencyRewardType curRewType = CurrencyRewardType::Coins;
  Decimal reward, petsReward, galaPaid;  // of the last video
};
