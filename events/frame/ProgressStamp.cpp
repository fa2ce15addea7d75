/*
 * Reads and writes the stamp: a member goes before a key; with neither, it reads 0.
 */
#include "events/frame/ProgressStamp.h"

#include "app/player/Prefs.h"

int ProgressStamp::seconds() const {
  if (member_) return *member_;
  return key_.empty() ? 0 : Prefs::GetInt(key_);
}

void ProgressStamp::SetSeconds(int seconds) const {
  if (member_) *member_ = seconds;
  if (!key_.empty()) Prefs::SetInt(key_, seconds);
}
