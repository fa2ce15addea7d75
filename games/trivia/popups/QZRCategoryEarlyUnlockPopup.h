#pragma once
// Sells the next locked subcategory for gems. It is a flyout over the choice of categories.

#include "engine/scene/Component.h"

#include <string>

class Button;
class GemsCollectAnimationInstantiator;
class Image;
class Label;

class QZRCategoryEarlyUnlockPopup : public Component {
 public:
  Ref<Image> catImage;
  Ref<Label> catText, unlockCost;
  Ref<Button> unlockButton, closeButton;
  Ref<GemsCollectAnimationInstantiator> gca;

  static void Open(const std::string& cat);

  void Init(const std::string& cat);
  void UnlockCat(const std::string& cat);
  void Close();

 private:
  void ShowCost();
};
