#pragma once
// The lives counter, with the time until the next one. It also collects those that have come back.

#include "app/timing/FixedIntervalUpdater.h"

namespace Pawlexa {

class PWQLivesDisplayUI : public FixedIntervalUpdater {
 public:
  static std::string TimerText();  // "14:59" or "MAX"

  Ref<Label> livesCounter, livesCooldownTimer;

 protected:
  void UpdateLogic() override;
};

}  // namespace Pawlexa
