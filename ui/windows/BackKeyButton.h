#pragma once
// <BackKeyButton/> on a button: while that is in sight, the back key is a tap on it, and before it
// comes the key does nothing. For windows that have more to do than close, and so say
// <KVQWindowSetting backButtonCanClose="false"/>. At the end of a level it stands on the way on,
// or on the one home where the next level has a price.

#include "engine/scene/Component.h"

struct KeyPress;

class BackKeyButton : public Component {
 public:
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  bool OnKey(const KeyPress& press);
  bool IsInSight() const;
};
