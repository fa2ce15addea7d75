#pragma once
// What comes every so many times, such as a super hint with each fourth hint. What his devices have
// counted adds up (Tally.h).
//
//   static const JoinedMeter videos("videos_for_a_life");
//   if (videos.Set(videos.Count(3) + 1, 3)) AddLife();

#include "app/player/CKeystash.h"
#include "app/player/JoinedSetting.h"
#include "app/player/Tally.h"

#include <algorithm>

class JoinedMeter {
 public:
  explicit JoinedMeter(std::string_view key) : key_(key), joined_(key, Join) {}

  int Count(int full) const { return std::max(Reached(full), 0); }
  // Whether it is full. Then it begins anew, not always at 0: with what two devices have counted
  // beyond that.
  bool Set(int count, int full) const {
    Json tally = TallyOf(CKeystash::GetJson(key_));
    Tally::Add(tally, count - Reached(full));
    if (count >= full) Tally::Add(tally, -full);
    CKeystash::SetJson(key_, tally);
    return count >= full;
  }

 private:
  // It may be a number, until something is counted.
  static Json TallyOf(const Json& stored) {
    return stored.IsObject() ? stored : Json().Set("before", stored.Int());
  }
  static Json Join(const Json& own, const Json& other) {
    return JoinedSetting::Fuller(TallyOf(own), TallyOf(other));
  }
  // Below 0 when two devices have used up the same.
  int Reached(int full) const {
    return std::min(Tally::Left(TallyOf(CKeystash::GetJson(key_))), std::max(full, 1) - 1);
  }

  std::string_view key_;
  JoinedSetting joined_;
};
