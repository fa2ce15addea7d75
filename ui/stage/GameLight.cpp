/*
 * On creation, copies sprite and colour from the game's "Background" to the images below this
 * object, matched by name; an image without a counterpart keeps its own look.
 */
#include "ui/stage/GameLight.h"

#include "common/resources/WGResources.h"
#include "engine/scene/Type.h"
#include "engine/ui/Image.h"

static const auto described = Describe<GameLight, Component>("GameLight");

void GameLight::OnCreated() {
  const SceneObject* const light = WGResources::Find<SceneObject>("Background");
  if (!light) return;
  for (Image* const image : object()->GetAllBelow<Image>(true)) {
    const SceneObject* const other = light->FindBelow(image->name());
    if (!other) continue;
    image->SetSprite(other->Get<Image>()->sprite());
    image->SetColor(other->Get<Image>()->color());
  }
}
