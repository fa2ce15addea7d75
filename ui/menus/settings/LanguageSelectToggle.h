#pragma once
// One language in the list of WGLanguageSelectPopup: its flag and its name.

#include "engine/scene/Component.h"
#include "engine/ui/Sprites.h"

#include <string_view>
#include <vector>

class LanguageSelectToggle : public Component {
 public:
  Ref<Toggle> toggle;
  Ref<SceneObject> english_only_group, selectable_group;  // for the only language, and for others
  std::vector<Ref<Label>> language_texts;
  std::vector<Ref<Image>> image_flags;

  // Without a flag the pictures keep theirs.
  void Setup(std::string_view locLanguage, bool isSolo, const SpriteRef& flag);
};
