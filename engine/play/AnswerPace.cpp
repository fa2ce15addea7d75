#include "engine/play/AnswerPace.h"

#include "engine/net/Http.h"

#include <chrono>
#include <thread>

using namespace std::chrono;

static constexpr milliseconds kPatience(750);

void AnswerPace::BeforeFrame() {
  if (!Http::underWay()) {
    gaveUp_ = false;
    return;
  }
  const auto end = steady_clock::now() + kPatience;
  while (!gaveUp_ && Http::underWay()) {
    std::this_thread::sleep_for(microseconds(250));
    gaveUp_ = steady_clock::now() > end;
  }
}
