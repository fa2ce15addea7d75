/*
 * Lays the knobs over the game's prices, times and counts. A step runs whenever knobs have been
 * read and has the data controller tune its record: that goes back to the shipped values, then
 * Follow applies the knobs and bounds those that would upset the level arithmetic.
 */
#include "games/pairs/data/PSQEcon.h"

#include "app/Steps.h"
#include "app/econ/Knobs.h"
#include "games/pairs/Pairsnap.h"
#include "games/pairs/collections/PSQCollection.h"
#include "games/pairs/data/PSQDataController.h"

#include <algorithm>

namespace KVQ::Pairsnap {

void PSQEcon::Follow(const Json& knobs) {
  if (!HasKnobs(knobs)) return;
  constexpr int kMost = 1'000'000;
  FollowKnobs(knobs, {{"c_r.lpcr", LevelPerChestReward},
                      {"c_r.cpl", ChestPerLevel},
                      {"c_r.c_sr", ChestStarReq},
                      {"c_r.spv", StarsPerVideo, 0, kMost},
                      {"p_ups.h_c", HintCost, 0},
                      {"p_ups.sh_c", ShuffleCost, 0},
                      {"p_ups.ci_c", ChangeImagesCost, 0},
                      {"p_ups.et_c", ExtraTimeCost, 0},
                      {"p_ups.bs_c", BombSaveCost, 0},
                      {"p_ups.p_b_t", pUpBonusTime, 0, kMost},
                      {"p_ups.p_r_t", pUpReminderTime},
                      {"p_ups.bt_s", BombTime, 0},
                      {"psq_col.lp_ci", LevelPerCollection},
                      {"psq_col.ci_pl", CollectionItemPerLevel},
                      {"psq_col.rt", CollectionItemTime, 0},
                      {"psq_col.c_dp", CollectionDefaultPrize, 0, kMost}});
  // GetNewLevel takes a remainder by LevelPerChestReward, so zero would be a division by zero. A
  // knob of 0 counts as 1: every level.
  for (int* divisor : {&LevelPerChestReward, &ChestStarReq, &LevelPerCollection})
    *divisor = std::max(*divisor, 1);
  // A negative count becomes 0.
  for (int* tiles : {&ChestPerLevel, &CollectionItemPerLevel})
    *tiles = std::clamp(*tiles, 0, PSQCollection::CollectionSize);
}

// At the start of the game there is no controller yet: it asks by itself when it comes.
static const Step newKnobs(kPairsnap, GameEcon::KnobsRead(), 50, [] {
  if (auto* const data = PSQDataController::Instance()) data->Tune();
});

void PSQGameEcon::Tune(PSQEcon& econ, const PSQEcon& shipped) const {
  if (!HasKnobs(knobsConfigjs)) return;
  // Starts from the shipped record, not the last tuning: a HintCost raised from 40 to 60 doesn't
  // stay at 60 once its knob is gone.
  econ = shipped;
  econ.Follow(knobsConfigjs);
}

}  // namespace KVQ::Pairsnap
