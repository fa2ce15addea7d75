// <PriceTag/> on what a button costs, or on a button that leads to a payment: it takes no tap that
// was meant for what stood there a moment ago. So an impatient finger buys nothing.

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"

namespace {

class PriceTag : public Component {
  void OnCreated() override {
    if (auto* const button = object()->GetAbove<Button>()) button->costly = true;
  }
};

DESCRIBE(PriceTag, Component) {}

}  // namespace
