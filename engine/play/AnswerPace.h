#pragma once
// Frames that run as fast as they can outrun any server: seconds of the game pass before an answer
// that took a millisecond, and another number of them in every run. So a fast game waits for its
// answers before each frame. A server that is slow on purpose is not waited for, until it lets go.

class AnswerPace {
 public:
  void BeforeFrame();

 private:
  bool gaveUp_ = false;  // until nothing is held back any more
  int framesSince_ = 0;
};
