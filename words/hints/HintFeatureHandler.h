#pragma once
// A feature that gives hints away. Handlers stand on the object of the HintFeatureManager; of those
// that have a free hint to give, the first one does.

#include "engine/scene/Component.h"

class WGHintButton;

class HintFeatureHandler : public Component {
 public:
  virtual bool freeHintEligable() const { return false; }
  virtual bool hasFreeHintsRemaining() const { return false; }
  virtual void DoButtonStartBehavior(WGHintButton*) {}  // while it is the one chosen
  virtual void OnLevelStarted() {}
  virtual void OnLevelComplete() {}
  virtual void OnSceneChanged() {}
  virtual void OnMyFreeHintUsed() {}                          // the hint just used was its own
  virtual void OnHintUsed(bool freeHint) { (void)freeHint; }  // it was another one
};
