#pragma once
// Gives a screen the coin counter and the coins that fly into it. Credit the balance first, then
// let it be seen:
//
//   coins->PlayGain(reward, {this, &GiftPopup::Close}, gift->object());
//
// Every other coin counter on the screen counts along. The callback comes once for each play, also
// when the counter is hidden before or during it.

#include "common/coins/GridCoinCollectAnimation.h"
#include "common/resources/StatViewInstantiatior.h"
#include "engine/data/Decimal.h"

struct Notification;

// What happens to the counter's way to the store.
enum class StoreButtonBehavior { None, Hide, Uninteractable };
ENUM_NAMES(StoreButtonBehavior, None, Hide, Uninteractable)

class GridCoinCollectAnimationInstantiator : public StatViewInstantiatior {
 public:
  StoreButtonBehavior storeButtonStartBehavior = StoreButtonBehavior::None;
  bool disableWhenComplete = false;  // the counter leaves at the end
  int maxCoins = 10;
  float textTweenTime = 2;
  float delayBeforeAnimationConclusion = 0.25f;  // after the count
  Vec2 tweenPointBeforePlay;  // the counter slides in from there and back; 0 0: it stays
  bool coinExpansionEnabled = true;
  BalanceCountOptions whenToCount = BalanceCountOptions::OnDeposit;
  Ref<PlayerCoinAddedBalance> playerCoinAddedBalance;
  Ref<SceneObject> animParentXfm;                    // where the coins start; none: this object
  SceneObject* StatViewObjectOverride = nullptr;     // none: the counter of theme or game
  Ref<GridCoinCollectAnimation> AnimObjectOverride;  // none: a copy of that of theme or game
  Action OnCompleteCallback;

  // Of what has just been added to the balance. The coins start at `origin`, if there is one.
  void PlayGain(const Decimal& gain, Action then = {}, const SceneObject* origin = nullptr);
  // For a part of that. Times of -1 keep what was set before; others stay for later plays.
  void Play(const Decimal& fromValue, const Decimal& toValue, float textTickTime = -1,
            float delayBeforeComplete = -1);
  void Set(const Decimal& instantValue);  // shows the counter, without counting
  // On the screen, such as the place of a button. Not with AnimObjectOverride.
  void SetCoinStartPosition(Vec2 position);
  void EnableCoinExpansion(bool enable) { coinExpansionEnabled = enable; }
  GridCoinCollectAnimation* anim() const { return anim_; }

  void CoinsStatViewUpdate(Notification& notice);  // others may have come meanwhile

  void OnEnabled() override { Create(); }
  void OnDisabled() override;

 protected:
  void SetupAnimatedElements() override;
  SceneObject* GetMoldkitFromTheme() override;
  void OverrideStatViewPostion(SceneObject* rect) override;
  virtual SceneObject* GetGridCoinCollectAnimationMoldkit();

 private:
  void SetupStoreButton();
  void PlayCoinCollectAnimation(const Decimal& from, const Decimal& to, float textTickTime,
                                float delayBeforeComplete, bool doCoinTextTickerOnly);
  void ContinueCoinCollectAnimation(bool doCoinTextTickerOnly);
  void OnCoinReachedBank();
  void ConcludeAnimation();
  void HideCounter();

  Ref<SceneObject> animObject_;
  Ref<GridCoinCollectAnimation> anim_;
  Vec2 counterPlace_;
  Decimal startValue_, finalValue_, balance_;
  bool playing_ = false;
  bool firstCoinReached_ = false;
  bool owesCallback_ = false;  // survives a count for another counter that comes in between
};
