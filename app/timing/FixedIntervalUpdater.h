#pragma once
// Work that is due every so many seconds: runs when the component starts or its object comes back,
// and then at each interval. Derive and override UpdateLogic, or add it to an object and set
// updateLogic.

#include "engine/scene/Component.h"

class FixedIntervalUpdater : public Component {
 public:
  Action updateLogic;        // before UpdateLogic
  float updateInterval = 1;  // seconds of game time

  void OnEnabled() override;
  void OnStart() override;

 protected:
  virtual void UpdateLogic() {}

 private:
  Routine Run();

  bool started_ = false;
  RoutineHandle running_;
};
