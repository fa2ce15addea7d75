/*
 * Checks routines, which are coroutines that a component starts and World::Frame carries on. The
 * small routines here write what they do into one list of calls, and a Leaves object in them adds
 * "-name" when their frame is destroyed, so the list shows both how far a routine came and when it
 * was let go. Tests start routines on the owner, run frames of 0.1 s and compare the list, which
 * TakeCalls empties as it reads. The list is a variable of its own, apart from the one in Probe.
 */
#include "engine/data/Log.h"
#include "engine/scene/Routine.h"
#include "engine/scene/tweens/Tween.h"
#include "tests/engine/scene/Probe.h"

#include <memory>
#include <stdexcept>

namespace {
std::string calls;

void Note(const std::string& what) {
  calls += (calls.empty() ? "" : " ") + what;
}
std::string TakeCalls() {
  return std::exchange(calls, {});
}

// Notes when it leaves, however the routine ends.
struct Leaves {
  std::string name;
  ~Leaves() { Note("-" + name); }
};

// Takes its text by value, because the coroutine outlives the call that made it. Run to its end it
// writes "a a! -a"; ended during the wait it writes only "a -a".
Routine Say(std::string what, Wait wait) {
  const Leaves leaves{what};
  Note(what);
  co_await wait;
  Note(what + "!");
}

Routine Nest(int depth) {
  if (depth > 0) co_await Nest(depth - 1);
}

Routine Fail() {
  const Leaves leaves{"fail"};
  co_await NextFrame();
  throw std::runtime_error("broken");
}

struct Download : AsyncOperation {
  bool done() const override { return over; }
  bool over = false;
};
}  // namespace

class RoutineTest : public FreshWorld {
 protected:
  void SetUp() override {
    FreshWorld::SetUp();
    owner = MakeProbe("Owner")->Get<Probe>();
    // One frame lets the owner start before a test begins.
    World::Frame(0.1);
    calls.clear();
  }
  Probe* owner = nullptr;
};

TEST_F(RoutineTest, GoesOnWhenItsWaitIsOver) {
  bool open = false;
  const auto download = std::make_shared<Download>();
  struct Case {
    const char* what;
    Wait wait;
    int frames;  // of 0.1 s, until it goes on
  };
  // At half speed a frame of 0.1 s brings 0.05 s of game time, so Seconds(0.5) takes 10 frames and
  // RealSeconds(0.5) takes 5.
  const Case cases[] = {
      {"a frame", NextFrame(), 1},
      {"no time at all", Seconds(0), 1},
      {"half a second, at half speed", Seconds(0.5), 10},
      {"half a second of real time", RealSeconds(0.5), 5},
      {"a fixed step", NextFixedStep(), 1},
      {"the end of the frame", EndOfFrame(), 1},
      {"a condition", Until([&] { return open; }), 3},
      {"while something lasts", While([&] { return !open; }), 3},
      {"a download", Until(download), 3},
  };
  Time::SetScale(0.5f);
  for (const Case& c : cases) {
    open = download->over = false;
    RoutineHandle routine = owner->StartRoutine(Say("a", c.wait));
    int frames = 0;
    // The limit of 20 makes a routine that does not end fail the test instead of hanging it.
    for (; routine.running() && frames < 20; ++frames) {
      // Set before the third frame, hence the 3 for the last three cases.
      if (frames == 2) open = download->over = true;
      World::Frame(0.1);
    }
    EXPECT_EQ(frames, c.frames) << c.what;
    EXPECT_EQ(TakeCalls(), "a a! -a") << c.what;
  }
}

TEST_F(RoutineTest, EndsWithItsObjectButNotWithItsComponentSwitchedOff) {
  struct Case {
    const char* what;
    std::function<void()> end;
    bool goesOn;
  };
  SceneObject* object = owner->object();
  // The cases share one owner, so their order matters: it stays switched off after the first,
  // which does not hinder new routines, and destroying it must come last.
  const Case cases[] = {
      {"component switched off", [&] { owner->SetEnabled(false); }, true},
      {"stopped", [&] { owner->StopAllRoutines(); }, false},
      {"deactivated", [&] { object->SetActive(false), object->SetActive(true); }, false},
      {"destroyed", [&] { object->Destroy(); }, false},
  };
  for (const Case& c : cases) {
    RoutineHandle routine = owner->StartRoutine(Say("a", NextFrame()));
    c.end();
    EXPECT_EQ(routine.running(), c.goesOn) << c.what;
    World::Frame(0.1);
    EXPECT_EQ(TakeCalls(), c.goesOn ? "a a! -a" : "a -a") << c.what;
  }
}

TEST_F(RoutineTest, IsNotStartedOnAnInactiveObject) {
  owner->object()->SetActive(false);
  const LogCapture log;
  EXPECT_FALSE(owner->StartRoutine(Say("a", NextFrame())).running());
  EXPECT_EQ(TakeCalls(), "");
  EXPECT_EQ(log.lines().size(), 1u);
  EXPECT_TRUE(log.Has("Owner"));
}

namespace {
Routine EndFromInside(Probe* owner, std::function<void(Probe*)> end) {
  const Leaves leaves{"outer"};
  co_await NextFrame();
  end(owner);
  Note("finishes");
  co_await NextFrame();
  Note("never");
}
Routine Within(Routine inner) {
  const Leaves leaves{"within"};
  co_await std::move(inner);
  Note("never");
}
}  // namespace

// A routine that ends itself is not cut off in the middle of a step. It still writes "finishes"
// and goes at its next wait, the inner frame before the outer, while "other", which is only
// waiting, goes at once. DestroyNow stands last because the owner is gone after it.
TEST_F(RoutineTest, FinishesTheStepInWhichItIsEnded) {
  const std::function<void(Probe*)> ends[] = {
      [](Probe* owner) { owner->StopAllRoutines(); },
      [](Probe* owner) { owner->object()->SetActive(false), owner->object()->SetActive(true); },
      [](Probe* owner) { owner->object()->DestroyNow(); },
  };
  for (const auto& end : ends) {
    owner->StartRoutine(Say("other", EndOfFrame()));
    owner->StartRoutine(Within(EndFromInside(owner, end)));
    TakeCalls();
    World::Frame(0.1);  // ends "other", too
    World::Frame(0.1);
    EXPECT_EQ(TakeCalls(), "-other finishes -outer -within");
  }
}

namespace {
// Waits in turn for a routine of its own, for one started separately, for one that is over, for an
// empty one and for one that throws. The third and fourth cost no frame, so step 3 comes just one
// frame after step 2.
Routine WaitForOthers(Probe* owner, int* step) {
  co_await Say("inner", NextFrame());
  ++*step;
  RoutineHandle started = owner->StartRoutine(Say("started", NextFrame()));
  co_await started;
  ++*step;
  co_await started;  // over already
  co_await Routine();
  co_await Fail();
  ++*step;
}
}  // namespace

TEST_F(RoutineTest, WaitsForOtherRoutines) {
  int step = 0;
  const LogCapture log;
  RoutineHandle routine = owner->StartRoutine(WaitForOthers(owner, &step));
  EXPECT_EQ(TakeCalls(), "inner") << "runs at once up to its first wait";
  World::Frame(0.1);
  EXPECT_EQ(step, 1);
  EXPECT_EQ(TakeCalls(), "inner! -inner started");
  World::Frame(0.1);
  EXPECT_EQ(step, 2) << "goes on in the frame in which the other one ends";
  EXPECT_EQ(TakeCalls(), "started! -started");
  World::Frame(0.1);
  EXPECT_EQ(step, 3) << "an exception ends only the routine that threw it";
  EXPECT_EQ(TakeCalls(), "-fail");
  EXPECT_TRUE(log.Has("Owner: broken"));
  EXPECT_FALSE(routine.running());
}

namespace {
Routine Waits(int* frames) {
  for (;;) {
    co_await EndOfFrame();
    ++*frames;
  }
}
Routine Many(int count, int* done) {
  for (; *done < count; ++*done) co_await Nest(0);
}
// The condition refers to variables in the coroutine's own frame, so it holds only while that
// frame is kept alive between checks.
Routine Holds(std::shared_ptr<int> held, std::shared_ptr<Download> download) {
  const std::string text(100, 'x');
  co_await Until([&] { return *held > 0 && text.size() == 100; });
  ++*held;
  co_await std::shared_ptr<Download>(download);
  co_await Tween::Delay(nullptr, 0.05f, [] {});
  ++*held;
}
}  // namespace

TEST_F(RoutineTest, ResumesOnceAFrameAtItsEnd) {
  int frames = 0;
  owner->StartRoutine(Waits(&frames));
  for (int i = 0; i < 3; ++i) World::Frame(0.1);
  EXPECT_EQ(frames, 3);
}

// Nest is 100,000 routines deep, where resuming each from within the last would use up the stack.
// Many awaits as many in a row, each over at once. Both are done before StartRoutine returns.
TEST_F(RoutineTest, DeepAndManyRoutinesNeedNoStack) {
  EXPECT_FALSE(owner->StartRoutine(Nest(100'000)).running());
  int done = 0;
  EXPECT_FALSE(owner->StartRoutine(Many(100'000, &done)).running());
  EXPECT_EQ(done, 100'000);
}

TEST_F(RoutineTest, LetsGoOfWhatItHeld) {
  const auto held = std::make_shared<int>(0);
  const auto download = std::make_shared<Download>();
  owner->StartRoutine(Holds(held, download));
  // Stopped at its first wait; otherwise it would raise the number as well, and the 2 and 3 below
  // would not hold.
  owner->StartRoutine(Holds(held, download)).Stop();
  World::Frame(0.1);
  EXPECT_EQ(*held, 0);
  *held = 1;
  World::Frame(0.1);
  World::Frame(0.1);
  EXPECT_EQ(*held, 2);
  download->over = true;
  for (int i = 0; i < 4; ++i) World::Frame(0.1);
  EXPECT_EQ(*held, 3);
  // One count each for the two pointers of this test, so neither the finished nor the stopped
  // routine holds on to anything.
  EXPECT_EQ(held.use_count() + download.use_count(), 2);
}
