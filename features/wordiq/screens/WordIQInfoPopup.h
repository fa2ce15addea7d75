#pragma once
// Explains the Word IQ.

#include "engine/scene/Component.h"

#include <vector>

class Button;
class Label;

class WordIQInfoPopup : public Component {
 public:
  std::vector<Ref<Label>> info;  // a paragraph each
  Ref<Button> closeButton;

  void Close();
  void OnEnabled() override;
  void OnStart() override;
};
