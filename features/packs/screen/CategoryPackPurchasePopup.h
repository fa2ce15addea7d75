#pragma once
// Asks whether to unlock a pack for its coins. Who has too few is led to the store.

#include "ui/windows/Popup.h"

#include <vector>

class CategoryPackPurchasePopup : public Popup {
 public:
  Ref<Label> questionLabel, costLabel;
  Ref<Image> picture;
  std::vector<Ref<Graphic>> inPackColor;
  Ref<Button> unlockButton, closeButton;
  Ref<SceneObject> unlockLabel, waitingIcon;  // the two faces of the first

  static void Ask(int packId);
  void Show(int packId);
  void SetLoadingUI(bool isVisible);  // for a purchase that has to wait; one for coins never does
  void OnPackUnlockConfirm();
  void OnPurchaseComplete(bool isSuccessful, int packId);
  void CloseWindow() { Close(); }

  void OnStart() override;

 private:
  int currentActionedPackId = -1;
};
