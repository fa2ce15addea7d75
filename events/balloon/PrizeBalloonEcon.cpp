#include "events/balloon/PrizeBalloonEcon.h"

static const FeatureKnobs prizeBalloonKnobs([]() -> KnobTable {
  PrizeBalloonEcon& econ = PrizeBalloonEcon::Get();
  return {
      {"p_b.en", econ.FeatureEnabled},
      {"p_b.lvl", econ.UnlockLevel},
      {"p_b.dl", econ.DailyLimit},
      {"p_b.mcb", econ.TriggerCoinBalance, 0, Knob::kMostCoins},
      {"p_b.lpd", econ.LapsedPayerDays, 0, Knob::kMostTimes},
      {"p_b.mlc", econ.MinLevelsToCompletePerSession},
      {"p_b.ost", econ.BalloonOnScreenInSec, 0, Knob::kMostTimes},
  };
});
