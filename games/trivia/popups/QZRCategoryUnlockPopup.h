#pragma once
// Reveals the subcategory that the player's new level has opened, on the way to the next offer.

#include "engine/scene/Component.h"

class QZRCategoryUnlockPopup : public Component {
 public:
  Ref<Button> unlockButton;
  Ref<Label> newCategoryText, continueText;
  Ref<Image> categoryImage;
  Ref<Particles> revealFlourish;

  static bool IsDue();

  void UnlockCategory();
  void Close();

  void OnEnabled() override;
};
