#include "games/rescue/scenery/MessageHelpers.h"

#include "engine/scene/Type.h"
#include "engine/ui/FadeGroup.h"

namespace Pawlexa {

using Active = ToggleActiveMessageHelper;
using Alpha = ToggleCanvasAlphaMessageHelper;

static const auto active = Describe<Active, Component>("ToggleActiveMessageHelper")
                               .Field("targetObject", &Active::targetObject)
                               .Function("ToggleActive", &Active::ToggleActive)
                               .Function("ToggleInactive", &Active::ToggleInactive);
static const auto alpha = Describe<Alpha, Component>("ToggleCanvasAlphaMessageHelper")
                              .Field("targetObject", &Alpha::targetObject)
                              .Function("ToggleVisible", &Alpha::ToggleVisible)
                              .Function("ToggleInvisible", &Alpha::ToggleInvisible);

void Active::ToggleState(bool isVisible) {
  for (const auto& target : targetObject)
    if (target) target->SetActive(isVisible);
}

void Alpha::ToggleState(bool isVisible) {
  for (const auto& target : targetObject)
    if (target) target->SetAlpha(isVisible ? 1 : 0);
}

}  // namespace Pawlexa
