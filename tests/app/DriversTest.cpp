/*
 * Checks the timing helpers by stepping the world frame by frame and noting when their callbacks
 * run. The frame length is chosen by each test, so waits given in seconds become exact frame
 * counts. FrameSkipper and FixedIntervalUpdater repeat work at intervals, while AsyncExecution
 * delays calls or spreads a list over frames.
 */
#include "app/timing/AsyncExecution.h"
#include "app/timing/FixedIntervalUpdater.h"
#include "app/timing/FrameSkipper.h"
#include "tests/engine/scene/Probe.h"
#include "tests/support/GameTest.h"

class DriversTest : public GameTest {
 protected:
  static void Frames(int count, double seconds = 0.1) {
    for (int i = 0; i < count; ++i) World::Frame(seconds);
  }
};

TEST_F(DriversTest, SkipperRunsInTheFirstFrameAndEveryNthOfSixtyASecond) {
  const auto ran = [](double seconds) {
    std::vector<int> frames;
    auto* skipper = SceneObject::Make("A")->Add<FrameSkipper>();
    int frame = 0;
    skipper->updateLogic = [&] { frames.push_back(frame); };
    for (frame = 1; frame <= 61; ++frame) World::Frame(seconds);
    // From here on updateLogic is not called at all: frame has stopped at 62, and a further call
    // would add that number to the result.
    skipper->disableSkip = true;
    Frames(60);
    return frames;
  };
  // Half a second lies between runs: 30 frames at 1/60, 60 at 1/120, and 2 at 0.25, which gives
  // frames 1, 3 and so on up to 61.
  EXPECT_EQ(ran(1. / 60), (std::vector{1, 31, 61}));
  EXPECT_EQ(ran(1. / 120), (std::vector{1, 61}));
  EXPECT_EQ(ran(0.25).size(), 31u);  // twice a second
}

namespace {
struct Countdown : FixedIntervalUpdater {
  void UpdateLogic() override { ++ticks; }
  int ticks = 0;
};
}  // namespace

TEST_F(DriversTest, IntervalsCountGameTimeAndGoOnAfterAPause) {
  auto* countdown = SceneObject::Make("A")->Add<Countdown>();
  // Two seconds are twenty frames here. The first tick comes in frame 1 and the next about frame
  // 21, so 40 frames give two.
  countdown->updateInterval = 2;
  Frames(1);
  EXPECT_EQ(countdown->ticks, 1);  // at once
  Frames(39);
  EXPECT_EQ(countdown->ticks, 2);
  Time::SetScale(0);
  Frames(100);
  EXPECT_EQ(countdown->ticks, 2);
  Time::SetScale(1);

  countdown->object()->SetActive(false);
  Frames(100);
  // Activating the object ticks at once, without waiting for a frame.
  countdown->object()->SetActive(true);
  EXPECT_EQ(countdown->ticks, 3);  // a window that comes back shows no old time
  Frames(21);
  EXPECT_EQ(countdown->ticks, 4);  // and counts once, not twice
  countdown->SetEnabled(false);
  countdown->SetEnabled(true);
  Frames(20);
  EXPECT_EQ(countdown->ticks, 5);
}

TEST_F(DriversTest, DelayedCallsSkipDeadOwnersAndCanBeHalted) {
  int calls = 0;
  const Ref<Probe> owner = SceneObject::Make("Owner")->Add<Probe>();
  AsyncExecution* service = AsyncExecution::Instance();
  service->Async([&] { ++calls; }, 0.3f);
  // Bound to an owner that is destroyed before the 0.3 seconds are over. Had it run, calls would
  // be 101.
  service->Async({owner.get(), [&] { calls += 100; }}, 0.3f);
  Frames(1);
  owner->object()->Destroy();
  Frames(5);
  EXPECT_EQ(calls, 1);

  service->Async([&] { ++calls; }, 0.3f);
  AsyncExecution::StopAllExecution();
  Frames(5);
  EXPECT_EQ(calls, 1);
}

TEST_F(DriversTest, BatchesSpreadOverFrames) {
  const auto spread = [](int items, int batchSize) {
    // The -1 would show an item that was never handled.
    std::vector<int> list, frames(items, -1);
    for (int i = 0; i < items; ++i) list.push_back(i);
    int frame = 0;
    AsyncExecution* service = AsyncExecution::Instance();
    const Callback<void(int)> note([&](int item) { frames[item] = frame; });
    // The first batch runs inside StartRoutine, while frame is still 0.
    const RoutineHandle all = service->StartRoutine(service->MultiAsync(list, note, batchSize));
    for (frame = 1; all.running(); ++frame) World::Frame(0.1);
    return frames;
  };
  // Three full batches take frames 0 to 2. The tenth item, left over, is handled in frame 0 along
  // with the first batch. A batch size of 0 works like 1.
  EXPECT_EQ(spread(10, 3), (std::vector{0, 0, 0, 1, 1, 1, 2, 2, 2, 0}));
  EXPECT_EQ(spread(4, 0), (std::vector{0, 1, 2, 3}));
  EXPECT_EQ(spread(0, 5), std::vector<int>());
}
