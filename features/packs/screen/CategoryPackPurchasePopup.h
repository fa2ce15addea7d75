#pragma once
// Asks whether to unlock a pack for its coins. Who has too few is led to the store.

#include "engine/scene/Component.h"

class Image;
class Label;

class CategoryPackPurchasePopup : public Component {
 public:
  Ref<Label> questionLabel, costLabel;
  Ref<Image> picture;

  void Show(int packId);
  void OnPackUnlockConfirm();
  void OnPurchaseComplete(bool isSuccessful, int packId);
  void CloseWindow();

  void OnStart() override;

 private:
  int currentActionedPackId = -1;
};
