#pragma once
// Sells the next locked subcategory for gems. It is a flyout over the choice of categories.

#include "ui/windows/Popup.h"

#include <string>

class GemsCollectAnimationInstantiator;

class QZRCategoryEarlyUnlockPopup : public Popup {
 public:
  Ref<Image> catImage;
  Ref<Label> catText, unlockCost;
  Ref<Button> unlockButton, closeButton;
  Ref<GemsCollectAnimationInstantiator> gca;

  static void Open(const std::string& cat);

  void Init(const std::string& cat);
  void UnlockCat(const std::string& cat);

 private:
  void ShowCost();
};
