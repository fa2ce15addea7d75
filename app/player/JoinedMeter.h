#pragma once
// What comes every so many times, such as a super hint with each fourth hint. The stored number
// counts on when the meter is full, so of two saves the higher one knows more (JoinedSetting.h).
//
//   static const JoinedMeter videos("videos_for_a_life");
//   videos.Set(videos.Count(3) + 1, 3);

#include "app/player/CKeystash.h"
#include "app/player/JoinedSetting.h"

#include <algorithm>

class JoinedMeter {
 public:
  explicit JoinedMeter(std::string_view key) : key_(key), joined_(key) {}

  int Count(int full) const { return CKeystash::GetInt(key_) % std::max(full, 1); }
  // A full one is at 0 again.
  void Set(int count, int full) const {
    CKeystash::SetInt(key_, CKeystash::GetInt(key_) - Count(full) + count);
  }

 private:
  std::string_view key_;
  JoinedSetting joined_;
};
