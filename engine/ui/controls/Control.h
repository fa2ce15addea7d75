#pragma once
// What everything the player operates has in common: it can be switched off, and looks like it.

#include "engine/scene/Component.h"
#include "engine/ui/graphics/Graphic.h"

class Control : public Component {
 public:
  bool interactable() const { return interactable_; }
  void SetInteractable(bool interactable);
  // Whether it answers the player now: also the fade groups around it have a say.
  bool answers() const;

  Ref<Graphic> target;                 // changes its look; none: the first on the object
  Color disabledColor{1, 1, 1, 0.5f};  // tints the target while it is not interactable

  void OnEnabled() override { ShowState(); }

 private:
  static const bool described_;
  void ShowState();

  bool interactable_ = true;
  // Copies of a control that is switched off have to know both.
  bool dimmed_ = false;
  Color undimmed_;
};
