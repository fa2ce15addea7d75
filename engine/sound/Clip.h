#pragma once
// A sound in memory. Its file is opened on a thread of its own, so asking for one never holds up a
// frame; until it is ready, or when the file is missing or broken, it is silent.

#include <atomic>
#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <string_view>

class Clip;
using ClipRef = std::shared_ptr<Clip>;

class Clip {
 public:
  static constexpr int kRate = 44100;  // frames a second

  // The file "sounds/NAME.wav". Sounds and Music ask here; others ask them.
  static ClipRef Load(std::string_view name);
  // Returns when all asked for so far are open: for a loading screen, and before the device
  // closes.
  static void FinishLoading();

  const std::string& name() const { return name_; }
  bool loading() const { return state_ == kLoading; }
  bool ready() const { return state_ == kReady; }
  bool broken() const { return state_ == kBroken; }  // or missing
  size_t frames() const { return ready() ? samples_.size() * (halfRate_ ? 2 : 1) / channels_ : 0; }
  float seconds() const { return static_cast<float>(frames()) / kRate; }
  int Sample(size_t frame, size_t side) const;  // 0 is left; once ready

 private:
  friend class ClipLoader;
  enum State { kLoading, kReady, kBroken };

  std::string name_;
  std::atomic<State> state_ = kLoading;
  // As the file has them, which for music is a quarter of what is played. Not touched once ready.
  std::span<const int16_t> samples_;
  std::shared_ptr<const void> owner_;  // of the samples: the file
  size_t channels_ = 2;
  bool halfRate_ = false;  // only with one channel
};
