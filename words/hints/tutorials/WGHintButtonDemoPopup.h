#pragma once
// Teaches a kind of hint by letting the player use it once for free: dims the screen, lifts the
// button above it and closes once the hint was used. Games with the newer tutorials explain the
// button in an FTUXFeatureWindow instead. Derived popups teach another button.

#include "engine/scene/Component.h"

#include <string>
#include <typeindex>

class WGHintButtonDemoPopup : public Component {
 public:
  static bool IsShowing();
  static bool CheckAvailable();  // the player is at its level and never used a regular hint

  Ref<SceneObject> Transform_UseHint;  // lies over the button and takes its taps

  virtual void SetupButton();      // chooses targetButtonObject
  virtual void OnKeyBoardPress();  // the marker was tapped
  virtual void OnClick_UseHint();  // the hint was used: closes all
  void OnHintUsed(const std::string&, int, bool, bool) { OnClick_UseHint(); }

  void OnEnabled() override;
  void OnStart() override;
  void OnDisabled() override;
  void OnDestroyed() override;

 protected:
  static bool IsShowingByType(std::type_index type);
  void MarkShowing();  // until it is destroyed

  Ref<SceneObject> targetButtonObject;

 private:
  Routine FollowHome();
};
