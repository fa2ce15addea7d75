#pragma once
// How long the frames of the running program hold the main thread. The script command `frames`
// tells the figures; bench/program reads them.

// Lives as long as a frame's work. It counts the thread's processor time, which a busy machine and
// the wait for the display do not lengthen.
class FrameTimer {
 public:
  FrameTimer();
  ~FrameTimer();

 private:
  double began_;  // milliseconds
};
