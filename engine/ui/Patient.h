#pragma once
// Work that can wait for a frame with little else to do, though not for ever: new letters, and art
// on its way to the card. Where all frames are long, it has as much of their time. `Screen` has one
// for each.

#include <algorithm>
#include <chrono>
#include <utility>

class Patient {
 public:
  using Time = std::chrono::duration<float>;

  // In this frame; the last piece of work may take longer.
  Time Share(Time frame, bool busy) {
    constexpr Time kUsual(1 / 60.f), kPatience(0.11f);
    constexpr float kPart = 0.12f;
    const Time last = std::exchange(last_, frame);
    const Time usual = std::max(std::min(last, frame), kUsual);  // one long frame is an accident
    waited_ = busy && waited_ + usual < kPatience ? waited_ + usual : Time(0);
    return waited_ > Time(0) ? Time(0) : usual * kPart;
  }

 private:
  Time last_{}, waited_{};
};
