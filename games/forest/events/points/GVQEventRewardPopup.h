#pragma once
// Hands over one reward of an event of points. Collecting pays it and tells the event in the same
// frame, so that both are saved together; the window closes when the reward has flown.

#include "engine/ui/Sprites.h"
#include "events/frame/kit/EventReward.h"
#include "ui/windows/Popup.h"

class RewardCollector;

class GVQEventRewardPopup : public Popup {
 public:
  Event<> OnCollectCallback, OnCloseCallback;
  std::string once;  // see WonPrize
  Ref<Label> eventNameText, rewardAmountText;
  Ref<Image> rewardIconBig, rewardIconSmall;
  Ref<Button> collectButton;
  Ref<RewardCollector> collector;  // shows coins and acorns
  Ref<CurrencyCollectAnimationInstantiator> foodAnim;
  SpriteRef rewIconCoins, rewIconGoldenCurrency, rewIconFood;
  SpriteRef rewIconCoinsBig, rewIconGoldenCurrencyBig, rewIconFoodBig;

  SceneObject* rewardIconBigTransform() const;
  void InitReward(std::string_view title, const LDQEventRewardData& reward, std::string_view source,
                  Action onCollectClicked, Action onClose);
  void OnCollectButtonClicked();
  void CollectAndClose();

  void OnStart() override;
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void MarkCollected();

  LDQEventRewardData rewardData;
  std::string rewardSource;
  bool collected_ = false;
};
