#pragma once
// Explains cards, levels and food in four lines.

#include "ui/windows/Popup.h"

class LXQPetsInfoPopup : public Popup {
 public:
  Ref<Label> description_4;
  Ref<Button> closeButton;

  void OnStart() override;
};
