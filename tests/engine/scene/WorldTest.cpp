/*
 * Tests what happens in a frame and in which order, by letting probes, world hooks, timers and a
 * routine write words to one shared log, Probe::calls. A test sets things up, calls Take to drop
 * what was written so far, runs World::Frame and compares the log with the expected words. Others
 * check the clocks, quitting and a reset.
 */
#include "engine/scene/Scenes.h"
#include "engine/scene/World.h"
#include "tests/engine/scene/Probe.h"

class WorldTest : public FreshWorld {
 protected:
  static void Note(const std::string& what) {
    // The space goes between words and not before the first, so the log can be compared as one
    // string.
    Probe::calls += (Probe::calls.empty() ? "" : " ") + what;
  }
  static void NoteHooks() {
    World::input.Add([] { Note("input"); });
    World::physics.Add([] { Note("physics"); });
    World::tweens.Add([] { Note("tweens"); });
    World::layout.Add([] { Note("layout"); });
    World::draw.Add([] { Note("draw"); });
    World::flush.Add([] { Note("flush"); });
  }
};

namespace {
Routine NoteWaits() {
  co_await NextFrame();
  Probe::calls += " routine";
  co_await EndOfFrame();
  Probe::calls += " end";
}
}  // namespace

TEST_F(WorldTest, DoesEverythingInOrder) {
  NoteHooks();
  FrameProbe* a = SceneObject::Make("A")->Add<FrameProbe>();
  a->StartRoutine(NoteWaits());
  a->After(0, "timer", [] { Note("timer"); });
  // Sets the same size in each frame, so A.resized comes in the first and not in the second. Where
  // it comes, layout runs once more before drawing.
  Probe::reactions["A.update"] = [](Probe& a) { a.object()->SetSize({1, 2}); };
  Probe::reactions["A.late"] = [](Probe&) { MakeProbe("Dies")->Destroy(); };
  Probe::Take();
  // At 50 fixed steps a second, each takes 0.02. A frame of 0.05 holds two and leaves 0.01, which
  // the next frame of 0.01 fills up to one more.
  World::Frame(0.05);
  EXPECT_EQ(Probe::Take(),
            "input A.start A.fixed physics A.fixed physics A.update routine tweens timer A.late "
            "Dies.created Dies.enabled Dies.disabled Dies.destroyed "
            "layout A.resized layout draw end flush");
  World::Frame(0.01);
  EXPECT_EQ(Probe::Take(),
            "input A.fixed physics A.update tweens A.late "
            "Dies.created Dies.enabled Dies.disabled Dies.destroyed layout draw flush");
}

TEST_F(WorldTest, NothingIsDrawnBeforeItsStart) {
  World::draw.Add([] { Note("draw"); });
  SceneObject::Make("A")->Add<FrameProbe>();
  Probe::reactions["A.start"] = [](Probe& a) { a.After(0, "open", [] { MakeProbe("Window"); }); };
  Probe::Take();
  World::Frame(0.01);
  EXPECT_EQ(Probe::Take(),
            "A.start A.update Window.created Window.enabled A.late Window.start draw");
}

TEST_F(WorldTest, UpdatesOnlyWhatRuns) {
  SceneObject* a = SceneObject::Make("A");
  FrameProbe* probe = a->Add<FrameProbe>();
  // Lets A start first, so that the rows see just updates and changes.
  World::Frame(0);
  Probe::Take();
  struct Case {
    const char* what;
    std::function<void()> change;
    const char* calls;
  };
  // The rows go on from one another: a size changed while A was off is reported once it is on
  // again, and the last resize ends at the 7, 7 it already had, so nothing is reported.
  const Case cases[] = {
      {"switched off", [&] { probe->SetEnabled(false); }, "A.disabled"},
      {"resized meanwhile",
       [&] {
         a->SetSize({5, 5});
       },
       ""},
      {"on again", [&] { probe->SetEnabled(true); }, "A.enabled A.update A.late A.resized"},
      {"off and on", [&] { a->SetActive(false), a->SetActive(true); },
       "A.disabled A.enabled A.update A.late"},
      {"resized twice",
       [&] {
         a->SetSize({6, 6}), a->SetSize({7, 7});
       },
       "A.update A.late A.resized"},
      {"resized and back",
       [&] {
         a->SetSize({6, 6}), a->SetSize({7, 7});
       },
       "A.update A.late"},
      {"destroyed", [&] { a->Destroy(); }, "A.disabled A.destroyed"},
  };
  for (const Case& c : cases) {
    c.change();
    World::Frame(0);
    EXPECT_EQ(Probe::Take(), c.calls) << c.what;
  }
}

TEST_F(WorldTest, CountsGameTimeAndRealTime) {
  FrameProbe* probe = SceneObject::Make("A")->Add<FrameProbe>();
  int steps = 0;
  World::physics.Add([&] { ++steps; });
  for (int i = 0; i < 60; ++i) World::Frame(1 / 60.0);
  EXPECT_EQ(steps, 50);
  Time::SetScale(0.5f);
  World::Frame(1);
  EXPECT_EQ(steps, 75);
  EXPECT_FLOAT_EQ(Time::delta(), 0.5f);
  EXPECT_FLOAT_EQ(Time::realDelta(), 1);
  Time::SetScale(0);
  World::Frame(1);
  EXPECT_NEAR(Time::now(), 1.5, 1e-6);
  EXPECT_NEAR(Time::realNow(), 3, 1e-6);
  EXPECT_EQ(Time::frame(), 62);

  Time::SetScale(1);
  steps = 0;
  Time::SetFixedStep(0.1f);
  World::Frame(1);
  EXPECT_EQ(steps, 10);
  steps = 0;
  // Without a limit, 3600 seconds at 0.1 would take 36000 steps.
  World::Frame(3600);
  EXPECT_LE(steps, 100) << "a long halt is not made up for step by step";
  EXPECT_TRUE(probe->running());
}

namespace {
struct Application : Probe {
  void OnPause(bool paused) override { Note(paused ? "pause" : "resume"); }
  void OnFocus(bool focused) override { Note(focused ? "focus" : "blur"); }
  void OnQuit() override { Note("quit"); }
};
}  // namespace

TEST_F(WorldTest, TellsOfPauseFocusAndQuit) {
  World::flush.Add([] { Note("flush"); });
  SceneObject::Make("A")->Add<Application>();
  SceneObject* inactive = SceneObject::Make("Inactive");
  inactive->SetActive(false);
  inactive->Add<Application>();
  SceneObject::Make("Stays")->Survive();
  Probe::Take();
  World::Pause(true);
  World::Pause(true);
  World::Pause(false);
  World::Focus(false);
  World::Focus(true);
  EXPECT_EQ(Probe::Take(), "A.pause flush A.resume A.blur A.focus");

  // From inside a frame, as a tap on "Quit" does it.
  Probe::reactions["Last.update"] = [](Probe& last) {
    // Quit does its work before it returns: the objects are destroyed and flush runs, then this
    // update goes on to its last line, and the frame ends with a flush of its own.
    World::Quit();
    last.calls += " finishes";
  };
  SceneObject::Make("Last")->Add<FrameProbe>();
  Probe::Take();
  World::Frame(0.01);
  EXPECT_EQ(Probe::Take(),
            "A.start Last.start Last.update A.quit flush A.disabled Last.disabled A.destroyed "
            "Last.destroyed flush finishes flush");
  EXPECT_TRUE(World::quitting());
  EXPECT_TRUE(Scenes::all().empty());
}

TEST_F(WorldTest, StartsAfreshAfterAReset) {
  static int cached = 0;
  static int& lives = PerWorld(3);
  static std::string& lastWord = PerWorld();
  // cached is a plain static and goes back to 0 through this action, while lives and lastWord get
  // their first values back through PerWorld.
  World::OnReset([] { cached = 0; });
  NoteHooks();
  Scenes::loaded.Add([](Scene*, LoadKind) {});
  MakeProbe("A")->Get<Probe>()->Every(0, "timer", [] { Note("timer"); });
  Scenes::surviving();
  World::Frame(1);
  cached = lives = 5;
  lastWord = "SNOW";
  World::Reset();
  // Drops what was written up to the reset, so the last check sees just the new frame, where the
  // old hooks and timer must be silent.
  Probe::Take();
  EXPECT_EQ(cached, 0);
  EXPECT_EQ(lives, 3);
  EXPECT_EQ(lastWord, "");
  EXPECT_TRUE(Scenes::all().empty() && Scenes::loaded.empty());
  EXPECT_EQ(Time::now(), 0);
  EXPECT_FALSE(World::quitting());
  World::Frame(1);
  EXPECT_EQ(Probe::Take(), "");
}
