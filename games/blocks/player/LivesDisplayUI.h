#pragma once
// The player's lives and the time to the next one. While it is seen, lives come back by the clock.

#include "app/timing/FrameSkipper.h"

namespace Tessarock {

class LivesDisplayUI : public FrameSkipper {
 public:
  Ref<Label> livesCounter, livesCooldownTimer;

  static std::string CooldownText();  // "14:59", or "MAX"

  void OnStart() override { SetupUpdateLogic(); }

 protected:
  void SetupUpdateLogic();
  void UpdateLogic() override;
};

}  // namespace Tessarock
