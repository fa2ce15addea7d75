#pragma once
// What hides the screen while one scene gives way to the next. CUtils changes scenes through the
// one in the loaded scenes, and at once where there is none.

#include "engine/scene/Component.h"

#include <string_view>

class SceneFader : public Component {
 public:
  virtual bool busy() const = 0;  // fading or loading
  virtual void GotoScene(std::string_view sceneName) = 0;
};
