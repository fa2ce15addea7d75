#pragma once
// Counts down to the end of the season: "02:05:09:33".

#include "app/timing/FrameSkipper.h"

#include <string_view>

namespace KVQ::Social::Leagues {

class LeaguesUISeasonTimer : public FrameSkipper {
 public:
  static constexpr std::string_view timeFormat_dhms = "{0}:{1}:{2}:{3}";  // two digits each
  static constexpr std::string_view timeFormat_dhm = "{0}:{1}:{2}";

  Ref<Label> timerText;
  bool showSeconds = true;

 protected:
  void UpdateLogic() override;
};

}  // namespace KVQ::Social::Leagues
