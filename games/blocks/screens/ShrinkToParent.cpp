// Keeps goals, board, tray and buttons in proportion when a banner or a notch takes their room.

#include "engine/scene/Component.h"
#include "engine/scene/Type.h"

#include <algorithm>

namespace Tessarock {

class ShrinkToParent : public Component {
 public:
  void OnLateUpdate() override {
    object()->SetScale(std::min(1.0f, object()->parent()->height() / object()->height()));
  }
};

DESCRIBE(ShrinkToParent, Component) {}

}  // namespace Tessarock
