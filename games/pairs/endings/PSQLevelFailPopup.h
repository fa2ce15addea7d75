#pragma once
// The time is up or a bomb has gone off. The player goes on for coins, gets some first, or gives
// up. If that would cost the level's collection, PSQCollectionLossPopup asks once more.

#include "engine/scene/Component.h"

class StatViewInstantiatior;

namespace KVQ::Pairsnap {

class PSQCollectionUI;

class PSQLevelFailPopup : public Component {
 public:
  Ref<Label> title, text, starText, timerText;
  Ref<Button> extraTimeButton, noBombsButton, freeCoinsButton;
  Ref<Label> extraTimeCoinCostText, noBombsCoinCostText;
  Ref<SceneObject> bombIcon, timeIcon;
  Ref<StatViewInstantiatior> cstats;

  void OnCloseButton();

  void OnCreated() override;
  void OnStart() override;
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  bool OnKey(const KeyPress& press);
  void ShowOffer(bool bomb);
  void ShowCosts();
  void TakeOverStoreButton();
  void OnFreeCoins();
  void OnStore();
};

class PSQCollectionLossPopup : public Component {
 public:
  Ref<Button> goBackButton, confirmButton;
  Ref<PSQCollectionUI> collectionUI;
  Ref<Label> currentProgress;

  void OnCreated() override;
  void OnEnabled() override;

 private:
  void OnGoBack();
  void OnConfirm();

  int collectionIndex = 0;
};

}  // namespace KVQ::Pairsnap
