#pragma once
// Tells when its object's rectangle comes onto the screen, and when it leaves it or is switched
// off. What lies in front of it does not count.

#include "engine/scene/Component.h"

class InView : public Component {
 public:
  Event<> seen, unseen;

  void OnLateUpdate() override;
  void OnDisabled() override { Become(false); }

 private:
  void Become(bool inView);

  bool inView_ = false;
};
