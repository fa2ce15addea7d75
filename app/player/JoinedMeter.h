#pragma once
// What comes every so many times, such as a super hint with each fourth hint. What his devices have
// counted adds up (Tally.h).
//
//   static const JoinedMeter videos("videos_for_a_life");
//   videos.Set(videos.Count(3) + 1, 3);

#include "app/player/CKeystash.h"
#include "app/player/JoinedSetting.h"
#include "app/player/Tally.h"

#include <algorithm>

class JoinedMeter {
 public:
  explicit JoinedMeter(std::string_view key) : key_(key), joined_(key) {}

  int Count(int full) const { return std::max(Reached(full), 0); }
  // A full one begins anew, with what two devices have counted beyond that.
  void Set(int count, int full) const {
    Json tally = Stored();
    Tally::Add(tally, count - Reached(full));
    if (count >= full) Tally::Add(tally, -full);
    CKeystash::SetJson(key_, tally);
  }

 private:
  Json Stored() const {
    const Json stored = CKeystash::GetJson(key_);
    return stored.IsObject() ? stored : Json().Set("before", stored.Int());  // until 1.0.0
  }
  // Below 0 when two devices have used up the same.
  int Reached(int full) const { return std::min(Tally::Left(Stored()), std::max(full, 1) - 1); }

  std::string_view key_;
  JoinedSetting joined_;
};
