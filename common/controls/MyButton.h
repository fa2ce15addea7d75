#pragma once
// What a button does when it is clicked. It stands beside the Button on an object and plays the
// click sound; subclasses override OnButtonClick, call it for the sound and add their action.

#include "app/Steps.h"
#include "engine/scene/Component.h"

class MyButton : public Component {
 public:
  bool useCustomSound = false;  // the subclass plays its own, or none
  Ref<Button> button;           // found when it starts

  virtual void OnButtonClick();

  // The click sound registers itself here.
  static inline Lasting<Steps<>> ClickSounds;

  void OnStart() override;  // overrides call it first
};
