/*
 * Checks callbacks and events whose listeners belong to an object. A call first makes sure that
 * the owner still exists, and an event can find or remove listeners by owner, or by owner and
 * function. Listeners may change or even delete the event while it runs, and one that throws does
 * not stop those after it.
 */
#include "engine/data/Log.h"
#include "engine/scene/Callback.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/World.h"

#include <gtest/gtest.h>
#include <memory>
#include <stdexcept>

namespace {
struct Listener : Object {
  void First(int n) { sum += n; }
  void Second(int n) { sum += 100 * n; }
  int sum = 0;
};
}  // namespace

TEST(CallbackTest, DoesNothingOnceItsOwnerIsGone) {
  auto owner = std::make_unique<Listener>();
  owner->sum = 5;
  Listener* raw = owner.get();
  const Callback<int()> sum(raw, [raw] { return raw->sum; });
  const Callback<void(int)> add(raw, &Listener::First);
  add(1);
  EXPECT_EQ(sum(), 6);
  // The lambda still holds a raw pointer to the deleted listener, so it must not run; the call
  // gives a default value, 0, instead.
  owner.reset();
  add(1);
  EXPECT_EQ(sum(), 0);
  EXPECT_FALSE(sum || add || Action());
}

TEST(EventTest, FindsListenersByOwnerAndFunction) {
  Listener a, b;
  Event<int> event;
  event.Add(&a, &Listener::First);
  // First is already there for this owner, so it is not added again: 1 + 100 = 101, not 102.
  event.AddOnce(&a, &Listener::First);
  event.AddOnce(&a, &Listener::Second);
  event.Add(&b, &Listener::First);
  event(1);
  EXPECT_EQ(a.sum, 101);
  EXPECT_EQ(b.sum, 1);

  event.Remove(&a, &Listener::First);
  EXPECT_FALSE(event.Has(&a, &Listener::First));
  EXPECT_TRUE(event.Has(&a, &Listener::Second) && event.Has(&b, &Listener::First));
  event.Remove(&a);
  event(1);
  EXPECT_EQ(a.sum, 101);
  EXPECT_EQ(b.sum, 2);

  // Set replaces all listeners, whoever owns them, so b stays at 2.
  event.Set(&a, &Listener::First);
  event(1);
  EXPECT_EQ(a.sum, 102);
  EXPECT_EQ(b.sum, 2);
  event.Clear();
  EXPECT_TRUE(event.empty());
}

TEST(EventTest, ListenersMayChangeItWhileItRuns) {
  std::string calls;
  auto dies = std::make_unique<Listener>();
  Listener removed, stays;
  auto event = std::make_unique<Event<>>();
  // Listeners removed or orphaned during a run are skipped in that run, and the one added waits
  // for the next.
  event->Add([&] {
    calls += "a";
    event->Remove(&removed);
    dies.reset();
    event->Add([&] { calls += "new"; });
  });
  event->Add(&removed, [&] { calls += "removed"; });
  event->Add(dies.get(), [&] { calls += "dead"; });
  event->Add(&stays, [&] { calls += "b"; });
  (*event)();
  EXPECT_EQ(calls, "ab");

  calls.clear();
  event->Set([&] {
    event.reset();
    calls += "c";
  });
  event->Add([&] { calls += "d"; });
  (*event)();
  EXPECT_EQ(calls, "cd") << "the event itself was deleted by its first listener";
}

TEST(EventTest, AnExceptionEndsOnlyItsListener) {
  World::Reset();
  SceneObject* object = SceneObject::Make("Button", SceneObject::Make("Menu"));
  int reached = 0;
  Event<> event;
  event.Add(object, [] { throw std::runtime_error("no words left"); });
  // An empty Ref throws when used, after the object owning the first listener has been destroyed.
  event.Add([&, gone = Ref<SceneObject>()] {
    object->Destroy();
    gone->SetActive(true);
  });
  // Not a std::exception, yet it has to be caught and logged as well.
  event.Add([] { throw 1; });
  event.Add([&] { ++reached; });

  const LogCapture log;
  event();
  EXPECT_EQ(reached, 1);
  EXPECT_TRUE(log.Has("Menu/Button: no words left"));
  EXPECT_EQ(log.lines(LogLevel::Error).size(), 3u);
  World::Reset();
}
