#pragma once
// The mystery gift as coins to collect. A game with another gift puts a subclass into its own
// version of the template.

#include "engine/scene/Component.h"

class GridCoinCollectAnimationInstantiator;

class WGMysteryGiftPopup : public Component {
 public:
  Ref<Button> collectButton;
  Ref<Label> coinAmountText;
  Ref<GridCoinCollectAnimationInstantiator> coinsAnim;  // none where the gift is no coins
  Ref<ClipPlayer> gift;                                 // the same

  void OnCreated() override;
  void OnEnabled() override;
  virtual void OnCollect();
  virtual void PlayCoinsAnim();
  virtual void OnCoinsAnimFinished();

 private:
  bool collected_ = false;
};
