/*
 * Holds a frame back while requests are unanswered, unless WorldServer says it is slow on purpose.
 * That is asked after each 750 ms of waiting.
 */
#include "engine/play/AnswerPace.h"

#include "engine/net/Http.h"
#include "engine/play/WorldServer.h"

#include <chrono>
#include <thread>

using namespace std::chrono;

void AnswerPace::BeforeFrame() {
  constexpr milliseconds kPatience(750);
  constexpr int kBeforeAskingAgain = 60;
  if (!Http::underWay()) gaveUp_ = false;
  // Having given up, frames run on, and every 60th asks whether waiting makes sense again.
  if (gaveUp_ && ++framesSince_ % kBeforeAskingAgain == 0) gaveUp_ = WorldServer::IsSlowOnPurpose();
  auto end = steady_clock::now() + kPatience;
  while (!gaveUp_ && Http::underWay()) {
    std::this_thread::sleep_for(microseconds(250));
    if (steady_clock::now() < end) continue;
    gaveUp_ = WorldServer::IsSlowOnPurpose();
    end = steady_clock::now() + kPatience;
  }
}
