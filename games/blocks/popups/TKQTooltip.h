#pragma once
// Names the parts of a card that explains something.

#include "engine/scene/Component.h"

class TKQTooltip : public Component {
 public:
  Ref<Label> titleText, messageText;
  Ref<Button> button;
};
