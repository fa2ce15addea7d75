#pragma once
// A button that stays on or off: a switch whose knob slides, a box to tick, or one of several
// choices in a group, of which one is on.

#include "engine/ui/controls/Button.h"

#include <vector>

class Toggle : public Button {
 public:
  bool on() const { return on_; }
  void SetOn(bool on);         // tells `changed` if it did
  void SetOnQuietly(bool on);  // to show what is saved

  Event<bool> changed;
  // Slides between its place in the template and the mirrored one; the right-hand one is "on".
  Ref<SceneObject> knob;
  Ref<SceneObject> onLook, offLook;  // shown in one of the states
  // An object above all toggles of the group: turning one on turns off the others.
  Ref<SceneObject> group;

  void OnCreated() override { Show(false); }

 protected:
  void Click() override;

 private:
  static const bool described_;
  std::vector<Toggle*> OthersOn() const;  // in the group
  void Show(bool slide);

  bool on_ = false;
};
