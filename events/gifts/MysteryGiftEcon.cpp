/*
 * Ties three named knobs to the fields of MysteryGiftEcon, with limits given for the interval and
 * the reward.
 */
#include "events/gifts/MysteryGiftEcon.h"

static const FeatureKnobs mysteryGiftKnobs([]() -> KnobTable {
  MysteryGiftEcon& econ = MysteryGiftEcon::Get();
  return {
      {"m_g_v2.u_l", econ.mysteryGiftUnlockLevel},
      {"m_g_v2.f_l_i", econ.mysteryGiftFlyoutLevelInterval, 1, Knob::kMostTimes},
      {"m_g_v2.r", econ.mysteryGiftReward, 0, Knob::kMostCoins},
  };
});
