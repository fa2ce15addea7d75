/*
 * Fetches one asset from a bundle and hands it to the matching component on the same object.
 * OnCreated makes the attempt, and success removes this component.
 */
#include "common/pictures/UIParasite.h"

#include "common/resources/ResourceLoader.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/TextureImage.h"

DESCRIBE(UIParasite, Component) {
  FIELDS(toOverride, bundleName, assetName);
}

void UIParasite::Setup(UIType uiToOverride, std::string_view bundle, std::string_view asset) {
  toOverride = uiToOverride;
  bundleName = bundle;
  assetName = asset;
}

void UIParasite::OnCreated() {
  // Override is called from nowhere else, so Setup has an effect only if it comes before this.
  if (Override()) SceneObject::Destroy(this);
}

template <class Host, class Asset>
static bool Give(Host* host, void (Host::*set)(Asset), const Asset& asset) {
  // With no asset the setter is not called, which leaves the host's look alone. A missing host,
  // such as a Sprite override on an object without an Image, also counts as failure.
  if (!host || !asset) return false;
  (host->*set)(asset);
  return true;
}

bool UIParasite::Override() {
  switch (toOverride) {
    case UIType::Sprite:
      return Give(Get<Image>(), &Image::SetSprite,
                  ResourceLoader::GetSpriteFromBundle(bundleName, assetName));
    case UIType::Texture:
      return Give(Get<TextureImage>(), &TextureImage::SetPicture,
                  ResourceLoader::GetTextureFromBundle(bundleName, assetName));
    case UIType::Font:
      return Give(Get<Label>(), &Label::SetFont,
                  ResourceLoader::GetFontFromBundle(bundleName, assetName));
  }
  return false;
}
