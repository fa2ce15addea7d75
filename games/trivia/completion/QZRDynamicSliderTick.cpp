/*
 * Places a mark along a bar: 5 of 20 on a width of 400 stands at 100, and 20 of 20 at 400 plus the
 * offset. A maximum of zero divides by one.
 */
#include "games/trivia/completion/QZRDynamicSliderTick.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Label.h"

DESCRIBE(QZRDynamicSliderTick, Component) {
  FIELDS(myText);
}

void QZRDynamicSliderTick::Init(int myValue, int maxValue, int myReward, int lastTickOffset) {
  object()->SetActive(true);
  const float part = static_cast<float>(myValue) / std::max(1, maxValue);
  object()->SetAnchored(
      {part * object()->parent()->width() + (myValue == maxValue ? lastTickOffset : 0), 0});
  if (myText) myText->SetText(Format("x{0}", myReward));
}
