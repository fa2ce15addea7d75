#include "app/support/HideByPlatform.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"

static const auto described = Describe<HideByPlatform, Component>("HideByPlatform")
                                  .Field("hideOnAndroid", &HideByPlatform::hideOnAndroid);

void HideByPlatform::OnEnabled() {
  if (hideOnAndroid) object()->SetActive(false);
}
