/*
 * Both helpers pass one on or off value to a list of targets and skip empty slots. The first
 * switches the objects' active state; the second sets alpha to 1 or 0 and leaves that state alone.
 */
#include "games/rescue/scenery/MessageHelpers.h"

#include "engine/scene/Type.h"
#include "engine/ui/FadeGroup.h"

namespace Pawlexa {

DESCRIBE(ToggleActiveMessageHelper, Component) {
  FIELDS(targetObject);
  FUNCTIONS(ToggleActive, ToggleInactive);
}
DESCRIBE(ToggleCanvasAlphaMessageHelper, Component) {
  FIELDS(targetObject);
  FUNCTIONS(ToggleVisible, ToggleInvisible);
}

void ToggleActiveMessageHelper::ToggleState(bool isVisible) {
  for (const auto& target : targetObject)
    if (target) target->SetActive(isVisible);
}

void ToggleCanvasAlphaMessageHelper::ToggleState(bool isVisible) {
  for (const auto& target : targetObject)
    if (target) target->SetAlpha(isVisible ? 1 : 0);
}

}  // namespace Pawlexa
