#pragma once
// Nothing uses this yet. Gives the picture or text on its object a sprite, texture or font from a
// downloaded bundle, then leaves. While the bundle is not there, it stays and the object looks as
// before.

#include "engine/data/Names.h"
#include "engine/scene/Component.h"

#include <string>
#include <string_view>

enum class UIType { Sprite, Texture, Font };
ENUM_NAMES(UIType, Sprite, Texture, Font)

class UIParasite : public Component {
 public:
  UIType toOverride = UIType::Sprite;
  std::string bundleName, assetName;

  void Setup(UIType uiToOverride, std::string_view bundle, std::string_view asset);

  void OnCreated() override;

 private:
  bool Override();
};
