/*
 * Applies the server's settings to values, row by row of a table. FollowKnobs skips rows whose
 * path leads to nothing; for the others, FindIn walks the path and the row's own function writes
 * the value. A misfit is logged and the remaining rows still run.
 */
#include "app/econ/Knobs.h"

#include "app/econ/AdSegmentation.h"
#include "app/econ/GiftRewards.h"
#include "engine/data/Log.h"

#include <cmath>

bool FromKnob(const Json& knob, GiftRewardTier& tier) {
  GiftRewardTier read;
  if (!FromKnob(knob["cb"], read.threshold) || !FromKnob(knob["cr"], read.rewards)) return false;
  tier = std::move(read);
  return true;
}

bool Knob::InBounds(const Json& knob) const {
  const double number = knob.Double(NAN);
  return !bounds_ || (number >= bounds_->first && number <= bounds_->second);
}

const Json& Knob::FindIn(const Json& group) const {
  const Json* knob = &group;
  // For "tl.ch_p_bk", of size 10, begin is 0, then 3, then 11, which ends the loop.
  for (size_t begin = 0; begin <= path_.size();) {
    const size_t end = std::min(path_.find('.', begin), path_.size());
    std::string_view name = path_.substr(begin, end - begin);
    const bool bySegment = name.ends_with('*');
    if (bySegment) name.remove_suffix(1);
    knob = bySegment ? &AdSegmentation::GetSegementedConfig(name, *knob) : &(*knob)[name];
    begin = end + 1;
  }
  return *knob;
}

void Knob::Read(const Json& group) const {
  const Json& knob = FindIn(group);
  // The bounds come first because read_ already writes the value.
  if (!InBounds(knob) || !read_(knob)) Log::Warning("The knob ", path_, " does not fit: ", knob);
}

void FollowKnobs(const Json& object, const KnobTable& table) {
  for (const Knob& knob : table)
    if (knob.IsIn(object)) knob.Read(object);
}

KnobTable Joined(KnobTable table, const KnobTable& more) {
  table.insert(table.end(), more.begin(), more.end());
  return table;
}

bool HasKnobs(const Json& group) {
  if (group.size() == 1)
    Log::Warning("App.getGameEcon.ReadFromKnobs: Knobs Not Found! This should never be the case!");
  return group.size() > 1;
}
