#pragma once
// During a player's very first run it keeps one reminder half an hour ahead, which so comes half an
// hour after they have stopped.

#include "app/timing/FrameSkipper.h"

#include <string_view>

class QZRLPNManager : public FrameSkipper {
 public:
  static constexpr std::string_view PP_Sent_QZR_KEEPP = "PP_Sent_QZR_KEEPP";
  static constexpr int frequency = 30;  // minutes

  void SendNotification();

  void OnStart() override;

 protected:
  void UpdateLogic() override { SendNotification(); }
};
