/*
 * After each scene load, copies the sprite of the tagged background into the Image on its own
 * object. Where no such background or no Image on it is found, the sprite from before stays.
 */
#include "ui/windows/backdrop/FadeToBGTag.h"

#include "engine/scene/Scenes.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Image.h"

DESCRIBE(FadeToBGTag, Component) {}

void FadeToBGTag::OnCreated() {
  Scenes::loaded.Add(this, &FadeToBGTag::OnSceneLoaded);
}

void FadeToBGTag::OnSceneLoaded(Scene*, LoadKind) {
  const SceneObject* const background = Scenes::FindTagged("background_image");
  const Image* const image = background ? background->Get<Image>() : nullptr;
  if (image) Get<Image>()->SetSprite(image->sprite());
}
