#pragma once
// The window that tells the rule of Crazy Categories.

#include "events/frame/goal/PrizePopup.h"

class QZRCrazyCategoriesPopup : public PrizePopup {
 public:
  Ref<Button> continueButton;
  Ref<Label> descriptionText, continueButtonText;

  void OnEnabled() override;
};
