#pragma once
// <BackKeyButton/> on a button: while that is in sight, the back key is a tap on it, and before it
// comes the key does nothing. Each window that has more to do than close, and so says
// <KVQWindowSetting backButtonCanClose="false"/>, has one: nobody needs a finger to get on. At the
// end of a level it stands on the way on, or on the one home where the next level has a price.

#include "engine/scene/Component.h"

class BackKeyButton : public Component {
 public:
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  bool OnKey(const KeyPress& press);
  bool IsInSight() const;
};
