// <PriceTag/> on what a button costs, or on a button that leads to a payment: it takes no tap that
// was meant for what stood there a moment ago, and after each that it took none for `pause`
// seconds. So an impatient finger buys nothing, and a double tap one thing.

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"

namespace {

class PriceTag : public Component {
 public:
  float pause = 0.5f;

  void OnCreated() override {
    if (auto* const button = object()->GetAbove<Button>()) {
      button->costly = true;
      button->pause = pause;
    }
  }
};

DESCRIBE(PriceTag, Component) {
  FIELDS(pause);
}

}  // namespace
