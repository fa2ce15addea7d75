#pragma once
// Progress bars: each sets the width of its own object to the part that is done. Let the object
// grow from its left end:
//
//   <use template="ui/progressBar" name="Bar">
//     <at path="Fill" anchor="0 0 0 1" pivot="0 0.5"><ExtraProgress sourceTransform="Bar"/></at>
//   </use>

#include "engine/scene/Component.h"

class ExtraProgress : public Component {
 public:
  Ref<SceneObject> sourceTransform;  // as wide as the full bar; none: this object at first
  float target = 0;                  // the value of a full bar; set it first

  float current() const { return current_; }
  void SetCurrent(float value);
  void UpdateUI();

 protected:
  float maxWidth_ = -1;  // not measured yet

 private:
  float current_ = 0;
};

// For bars in layouts whose width changes.
class ExtraProgressFlexible : public ExtraProgress {
 public:
  void OnLateUpdate() override;
};
