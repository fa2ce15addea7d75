#pragma once
// Tells how books are got and what they score, with the hours and chances that hold now.

#include "ui/windows/Popup.h"

class TheLibraryInfoPopup : public Popup {
 public:
  Ref<Label> refreshText, rarityText;

  void OnEnabled() override;
};
