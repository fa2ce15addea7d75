/*
 * Checks notices that are posted by name to whoever observes them. An observer is registered
 * through one component, but each component of its object that has a function of that name is
 * called. Posting goes on while observers leave, join or throw.
 */
#include "engine/data/Log.h"
#include "engine/scene/Notices.h"
#include "engine/scene/Type.h"
#include "tests/engine/scene/Probe.h"

#include <stdexcept>

namespace {
struct Points : Notice {
  int points = 3;
};

class Hearer : public Probe {
 public:
  void Heard() { Note("heard"); }
  // Raises the number in the notice itself, so the next hearer and the sender see the change.
  void Scored(Points& notice) { Note("scored" + std::to_string(notice.points++)); }
};

// Makes the functions known by name, which is how Observe and Post refer to them.
DESCRIBE_AS("NoticesTest.Hearer", Hearer, Component) {
  FUNCTIONS(Heard, Scored);
}
}  // namespace

class NoticesTest : public FreshWorld {
 protected:
  static Hearer* Make(std::string_view name, SceneObject* parent = nullptr) {
    Hearer* made = SceneObject::Make(name, parent)->Add<Hearer>();
    Notices::Observe(made, "Heard");
    Probe::Take();
    return made;
  }
};

TEST_F(NoticesTest, CallsEveryComponentOfEachObserverOnce) {
  Hearer* a = Make("A");
  Notices::Observe(a, "Heard");
  Hearer* second = a->object()->Add<Hearer>();
  Notices::Observe(second, "Heard");
  a->object()->Add<Probe>();  // knows no such function
  Make("B");
  Probe::Take();
  Notices::Post("Heard");
  // A was registered three times but has two components that know the function, so it is heard
  // twice.
  EXPECT_EQ(Probe::Take(), "A.heard A.heard B.heard");

  Points points;
  Notices::Observe(a, "Scored");
  Notices::Post("Scored", &points);
  EXPECT_EQ(Probe::Take(), "A.scored3 A.scored4");
  EXPECT_EQ(points.points, 5);

  Notices::Post("Nobody");
  EXPECT_TRUE(Notices::Send(a->object(), "Heard"));
  EXPECT_FALSE(Notices::Send(a->object(), "Nobody"));
}

TEST_F(NoticesTest, ObserversMayComeAndGoWhileItRuns) {
  Make("A");
  Hearer* b = Make("B");
  Make("C");
  Hearer* dies = Make("Dies");
  Probe::reactions["A.heard"] = [&](Probe& a) {
    Notices::Forget(&a, "Heard");
    Notices::Forget(b, "Heard");
    dies->object()->Destroy();
    Notices::Observe(SceneObject::Make("New")->Add<Hearer>(), "Heard");
    // Empties the record, so A's own call is missing from the result below.
    Probe::Take();
    throw std::runtime_error("broken");
  };
  const LogCapture log;
  Notices::Post("Heard");
  // Unlike a listener added to a running Event, New is called in the same run.
  EXPECT_EQ(Probe::Take(), "C.heard New.heard");
  EXPECT_TRUE(log.Has("A: broken"));
  Notices::Post("Heard");
  EXPECT_EQ(Probe::Take(), "C.heard New.heard");
}
