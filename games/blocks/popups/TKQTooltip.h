#pragma once
// Names the parts of a card that explains something.

#include "engine/scene/Component.h"

class Button;
class Label;

class TKQTooltip : public Component {
 public:
  Ref<Label> titleText, messageText;
  Ref<Button> button;
};
