#pragma once
// Explains the Word IQ.

#include "engine/scene/Component.h"

class Button;
class Label;

class WordIQInfoPopup : public Component {
 public:
  Ref<Label> info;
  Ref<Button> closeButton;

  void Close();
  void OnEnabled() override;
  void OnStart() override;
};
