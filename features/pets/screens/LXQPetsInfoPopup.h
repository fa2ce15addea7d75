#pragma once
// Explains cards, levels and food in four lines.

#include "engine/scene/Component.h"

class Button;
class Label;

class LXQPetsInfoPopup : public Component {
 public:
  Ref<Label> description_4;
  Ref<Button> closeButton;

  void Close();

  void OnStart() override;
};
