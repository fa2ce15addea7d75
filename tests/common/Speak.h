#pragma once
// Lets the game of a test speak a language, without its texts.

#include "common/Localization.h"
#include "engine/scene/SceneObject.h"

inline void Speak(std::string_view language) {
  if (!Localization::instance()) SceneObject::Make("Localization")->Add<Localization>();
  Localization::instance()->Load({std::string(language), ""});
}
