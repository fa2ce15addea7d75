/*
 * Checks when components are told that they are created, enabled, started, disabled and destroyed,
 * and how their timers run. Probes write each call into a shared record, which Take() returns and
 * empties, so a test compares the exact order since the last look. Reactions hooked to a named
 * call change the scene from within it.
 */
#include "engine/data/Log.h"
#include "engine/scene/Scenes.h"
#include "tests/engine/scene/Probe.h"

#include <stdexcept>

class ComponentTest : public FreshWorld {};

TEST_F(ComponentTest, StartsInTheNextFrameWhereItIsActive) {
  MakeProbe("A");
  EXPECT_EQ(Probe::Take(), "A.created A.enabled");
  World::Frame(0.1);
  EXPECT_EQ(Probe::Take(), "A.start");
  World::Frame(0.1);
  EXPECT_EQ(Probe::Take(), "");
}

TEST_F(ComponentTest, WaitsForItsFirstActivation) {
  SceneObject* parent = SceneObject::Make("Parent");
  parent->SetActive(false);
  SceneObject* a = MakeProbe("A", parent);
  SceneObject* off = MakeProbe("Off", parent);
  off->Get<Probe>()->SetEnabled(false);
  // Off is only disabled, so it is still created with its parent; Inactive is itself switched off
  // and hears nothing.
  MakeProbe("Inactive", parent, false);
  World::Frame(0.1);
  EXPECT_EQ(Probe::Take(), "");

  parent->SetActive(true);
  // All are created before the first is enabled.
  EXPECT_EQ(Probe::Take(), "A.created Off.created A.enabled");
  parent->SetActive(false);
  parent->SetActive(true);
  EXPECT_EQ(Probe::Take(), "A.disabled A.enabled");
  World::Frame(0.1);
  EXPECT_EQ(Probe::Take(), "A.start") << "once, though it was enabled twice";

  off->Get<Probe>()->SetEnabled(true);
  EXPECT_EQ(Probe::Take(), "Off.enabled");
  // A has started already, so being enabled again brings no second start. Off starts now, in its
  // own first frame.
  a->SetActive(false);
  a->SetActive(true);
  World::Frame(0.1);
  EXPECT_EQ(Probe::Take(), "A.disabled A.enabled Off.start");
}

TEST_F(ComponentTest, FollowsItsObjectToAnotherParent) {
  SceneObject* active = SceneObject::Make("Active");
  SceneObject* inactive = SceneObject::Make("Inactive");
  inactive->SetActive(false);
  SceneObject* a = MakeProbe("A", active);
  Probe::Take();
  a->SetParent(inactive);
  EXPECT_EQ(Probe::Take(), "A.disabled");
  World::Frame(0.1);
  EXPECT_EQ(Probe::Take(), "");
  // Without a parent the object stands at the top and is active again. Its start was still due, as
  // it was moved away before its first frame.
  a->SetParent(nullptr);
  World::Frame(0.1);
  EXPECT_EQ(Probe::Take(), "A.enabled A.start");
}

TEST_F(ComponentTest, StartsInTheOrderOfItsNumber) {
  // The numbers are set after creation but before the frame that reads them. A and B share 0 and
  // keep the order they were made in.
  for (const auto& [name, order] : {std::pair{"Last", 5}, {"A", 0}, {"B", 0}, {"First", -1}})
    MakeProbe(name)->Get<Probe>()->order = order;
  Probe::Take();
  World::Frame(0.1);
  EXPECT_EQ(Probe::Take(), "First.start A.start B.start Last.start");
}

TEST_F(ComponentTest, CallbacksMayChangeWhatIsBeingActivated) {
  struct Case {
    const char* what;
    const char* when;
    std::function<void(Probe&)> reaction;
    const char* calls;
  };
  // Where A closes the parent from its created call, B is not even created. A destroyed object
  // hears of it only after the others have started, and one destroyed before it was created hears
  // nothing. New, made under an active parent, is created and enabled at once, in the middle of
  // A's own call.
  const Case cases[] = {
      {"destroys its own object", "A.created", [](Probe& p) { p.object()->Destroy(); },
       "A.created B.created B.enabled B.start A.destroyed"},
      {"destroys the next one", "A.created",
       [](Probe& p) { p.object()->parent()->child(1)->Destroy(); }, "A.created A.enabled A.start"},
      {"closes all again", "A.created", [](Probe& p) { p.object()->parent()->SetActive(false); },
       "A.created"},
      {"closes all again when enabled", "A.enabled",
       [](Probe& p) { p.object()->parent()->SetActive(false); },
       "A.created B.created A.enabled A.disabled"},
      {"switches itself off", "A.created", [](Probe& p) { p.SetEnabled(false); },
       "A.created B.created B.enabled B.start"},
      {"throws", "A.created", [](Probe&) { throw std::runtime_error("broken"); },
       "A.created B.created A.enabled B.enabled A.start B.start"},
      {"adds another", "A.created", [](Probe& p) { MakeProbe("New", p.object()->parent()); },
       "A.created New.created New.enabled B.created A.enabled B.enabled New.start A.start B.start"},
      {"makes another at its start", "A.start", [](Probe&) { MakeProbe("New"); },
       "A.created B.created A.enabled B.enabled A.start New.created New.enabled B.start New.start"},
  };
  const LogCapture log;
  for (const Case& c : cases) {
    SCOPED_TRACE(c.what);
    Clear();
    SceneObject* parent = SceneObject::Make("Parent");
    // The parent stays closed until the reaction is in place, so that one SetActive brings both
    // probes to life.
    parent->SetActive(false);
    MakeProbe("A", parent);
    MakeProbe("B", parent);
    Probe::reactions[c.when] = c.reaction;
    parent->SetActive(true);
    World::Frame(0.1);
    EXPECT_EQ(Probe::Take(), c.calls);
  }
  EXPECT_TRUE(log.Has("Parent/A: broken"));
}

TEST_F(ComponentTest, ReopenedWhileItClosesStaysOpen) {
  SceneObject* parent = SceneObject::Make("Parent");
  MakeProbe("A", parent);
  MakeProbe("B", parent);
  Probe::Take();
  // The parent opens again while A is being disabled, before B has been reached. B therefore hears
  // nothing and simply keeps running.
  Probe::reactions["A.disabled"] = [&](Probe&) { parent->SetActive(true); };
  parent->SetActive(false);
  EXPECT_EQ(Probe::Take(), "A.disabled A.enabled");
  EXPECT_TRUE(parent->child(0)->Get<Probe>()->running());
  EXPECT_TRUE(parent->child(1)->Get<Probe>()->running());
}

TEST_F(ComponentTest, TimersCountGameTimeAndEndWithTheirOwner) {
  SceneObject* a = MakeProbe("A");
  Probe* probe = a->Get<Probe>();
  std::string calls;
  const auto note = [&](const char* what) { return [&calls, what] { calls += what; }; };
  probe->After(0.25f, "once", note("never"));
  // A second timer of the same name replaces the first.
  probe->After(0.25f, "once", note("1"));
  probe->Every(0.1f, "often", note("."));
  probe->After(0.15f, "cancelled", note("never"));
  probe->CancelTimer("cancelled");
  EXPECT_TRUE(probe->HasTimer("once") && !probe->HasTimer("cancelled"));
  // Timers go on while their object is inactive.
  a->SetActive(false);
  for (int i = 0; i < 30; ++i) World::Frame(0.01);
  // Thirty frames make 0.3 seconds: dots at 0.1 and 0.2, the 1 at 0.25, and a dot at 0.3.
  EXPECT_EQ(calls, "..1.");
  EXPECT_FALSE(probe->HasTimer("once"));

  calls.clear();
  Time::SetScale(0);
  World::Frame(10);
  EXPECT_EQ(calls, "");
  Time::SetScale(1);
  World::Frame(10);
  // Ten seconds hold a hundred intervals of 0.1, but a frame calls the timer once at most.
  EXPECT_EQ(calls, ".") << "a long frame does not make up for every missed call";

  probe->After(0, "again", [&, probe] {
    calls += "a";
    // The new timer takes the name of the one now running and must outlast it. Even with no delay
    // it waits for the next frame.
    probe->After(0, "again", note("b"));
    probe->CancelTimer("often");
  });
  World::Frame(0);
  EXPECT_EQ(calls, ".a");
  World::Frame(1);
  EXPECT_EQ(calls, ".ab");

  probe->After(0, "late", note("never"));
  a->Destroy();
  World::Frame(1);
  EXPECT_EQ(calls, ".ab");
}
