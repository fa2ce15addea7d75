#pragma once
// Explains the Word IQ.

#include "ui/windows/Popup.h"

#include <vector>

class WordIQInfoPopup : public Popup {
 public:
  std::vector<Ref<Label>> info;  // a paragraph each
  Ref<Button> closeButton;

  void OnEnabled() override;
  void OnStart() override;
};
