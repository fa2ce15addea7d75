#pragma once
// The debug panel's tab at the edge of the screen, which opens it by a double tap, and the button
// that makes the tab invisible for screenshots and videos.

#include "engine/scene/Component.h"

class DebugTab : public Component {
 public:
  static constexpr std::string_view kTag = "VantryButton";

  Ref<SceneObject> look;

  // An invisible one does not flash, but still answers.
  void SetVisible(bool visible) { visible_ = visible; }
  void OnTap();
  void OnUpdate() override;

 private:
  bool visible_ = true;
  bool errorSeen_ = false;  // it flashes from the first error until the panel is opened
  double lastTap_ = -1;
};

class HideKVQDebug : public Component {
 public:
  static bool& hidden;

  Ref<SceneObject> strikeThrough;

  static void ToggleHideButton(std::string_view overrideMessage);
  void OnClick();

  void OnCreated() override;
  void OnEnabled() override {
    if (hidden) OnClick();
  }
};
