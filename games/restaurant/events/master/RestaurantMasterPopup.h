#pragma once
// The window of Restaurant Master. It shows what the next restaurant will pay, or hands over what
// this one has; then closing it pays, too.

#include "events/frame/kit/EventWindow.h"

class CurrencyCollectAnimationInstantiator;
class GridCoinCollectAnimationInstantiator;
class RestaurantMasterEventHandler;

class RestaurantMasterPopup : public EventPopup {
 public:
  Ref<SceneObject> viewGroup, collectGroup;
  Ref<Label> coinsViewText, spinsViewText, coinsCollectText, spinsCollectText, timerText;
  Ref<Button> gotItButton, collectButton;
  Ref<GridCoinCollectAnimationInstantiator> coinsAnim;
  Ref<CurrencyCollectAnimationInstantiator> spinsAnim;

  void SetupView() { ShowGroup(false); }
  void SetupCollect();
  void OnCollectClicked();

  void OnStart() override;

 private:
  RestaurantMasterEventHandler* handler() const;
  void ShowGroup(bool collects);
  void ShowTime();
};
