#pragma once
// For who draws pets: the scene "PWQ_AnimationTester" shows one of the catalogue at a time, and
// steps through its animations.

#include "engine/scene/Component.h"

namespace Pawlexa {
class Snugpaw;
}

class PWQAnimationTester : public Component {
 public:
  Ref<SceneObject> allpets, petTransform;
  Ref<Pawlexa::Snugpaw> snugpaw;  // none: the first
  Ref<Label> displayText;

  void ChangePet();
  void NextPet();
  void Home();
  void Next();
  void AnimateIdle();
  void AnimateRun();
  Routine AnimateFallSquash();
  float LandingDelay() const;

  void OnStart() override;

 private:
  std::vector<Ref<Pawlexa::Snugpaw>> pawlexa;
  int currentAnim = 0;
};
