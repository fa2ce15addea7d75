#pragma once
// Tells how books are got and what they score, with the hours and chances that hold now.

#include "engine/scene/Component.h"

class Label;

class TheLibraryInfoPopup : public Component {
 public:
  Ref<Label> refreshText, rarityText;

  void Close();
  void OnEnabled() override;
};
