#pragma once
// The probe that the test bot attaches to a control: it knows the control's route, where a press
// would land and how often the bot has pressed it, and it counts and reports each press.

#include "engine/scene/Component.h"

class Control;

namespace quorvale::Autopilot {

class AutopilotButton : public Component {
 public:
  static constexpr std::string_view TEST_TEXT = "Hello, brave new world!!";

  const std::string& Route() const { return route; }
  // A control goes by its object's name, and by that of a marker: an object right below it.
  bool IsCalled(std::string_view name) const;
  bool Matches(std::string_view instruction) const;  // a piece of its route, or a marker

  int GetCount(bool hidden) const;  // hidden: the presses that followed an instruction
  int GetTotalCount() const { return GetCount(false) + GetCount(true); }
  bool CanBePressed() const;
  bool SkipExecuteClick() const { return bool(inputField); }

  SceneObject* Target() const;
  std::vector<SceneObject*> GetTargets() const;
  Vec2 GetWorldCenterPos() { return GetWorldCenterPos(Target()); }
  Vec2 GetWorldCenterPos(const SceneObject* target);
  static Vec2 CenterOfVectors(const std::vector<Vec2>& points);  // Nothing calls this yet.

  virtual void OnValueChanged(bool value) {
    if (value) OnButtonClick(false);
  }
  virtual void OnButtonClick(bool hiddenClick);
  std::string ToString() const;

  void OnStart() override;

 private:
  Vec2 centerPos;
  Ref<Control> selectable;
  std::string route;
  bool exclude = false;
  int count = 0, hiddenCount = 0;  // copies; the manager keeps them by route
  Ref<Button> button;              // or a toggle
  Ref<TextField> inputField;
};

}  // namespace quorvale::Autopilot
