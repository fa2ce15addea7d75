#include "engine/scene/World.h"

#include "engine/scene/Routines.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Timers.h"

#include <algorithm>
#include <cmath>

Event<> World::input;
Event<> World::rest;
Event<> World::physics;
Event<> World::tweens;
Event<> World::layout;
Event<> World::draw;
Event<> World::flush;

// The components that override one of the callbacks of each frame. Those that stop running leave
// the list the next time it is gone through, so that switching on and off costs nothing.
struct World::CallList {
  unsigned char wants;
  void (Component::*callback)();
  std::vector<Component*> components;

  void Add(Component* component) {
    if (!(component->wants_ & wants) || component->listed_ & wants) return;
    component->listed_ |= wants;
    components.push_back(component);
  }

  void ForEach(const auto& visit) {
    bool untidy = false;
    for (size_t i = 0, count = components.size(); i < count; ++i) {
      Component* const component = components[i];
      if (component->running() && component->alive()) visit(component);
      untidy |= !Belongs(component);
    }
    if (untidy) Tidy();
  }
  void Run() {
    ForEach([this](Component* c) { Guard::Run(c, [&] { (c->*callback)(); }); });
  }

  bool Belongs(const Component* c) const { return c->running() && c->alive() && c->wants_ & wants; }
  void Tidy() {
    std::erase_if(components, [this](Component* component) {
      if (Belongs(component)) return false;
      component->listed_ &= ~wants;
      return true;
    });
  }
};

struct World::Grave {
  SceneObject* object;
  Component* component;  // one of the two
};

struct World::State {
  double now = 0, realNow = 0;
  float delta = 0, realDelta = 0, scale = 1, fixedStep = 0.02f;
  double untilFixedStep = 0;  // game time that fixed steps have not covered yet
  int64_t frame = 0;
  bool paused = false, focused = true, quitting = false;

  std::vector<Component*> toStart;
  CallList updates{Component::kUpdate, &Component::OnUpdate, {}};
  CallList lateUpdates{Component::kLateUpdate, &Component::OnLateUpdate, {}};
  CallList fixedSteps{Component::kFixedStep, &Component::OnFixedStep, {}};
  CallList resized{Component::kResized, &Component::OnResized, {}};
  unsigned sizesSeen = 0;  // SceneObject::sizeChanges() when they were compared last

  std::vector<Grave> dying;  // last callbacks still due
  std::vector<Grave> dead;
};

// ---- time ----

float Time::delta() {
  return World::state().delta;
}
float Time::realDelta() {
  return World::state().realDelta;
}
double Time::now() {
  return World::state().now;
}
double Time::realNow() {
  return World::state().realNow;
}
int64_t Time::frame() {
  return World::state().frame;
}
float Time::scale() {
  return World::state().scale;
}
void Time::SetScale(float scale) {
  World::state().scale = std::max(scale, 0.f);
}
float Time::fixedStep() {
  return World::state().fixedStep;
}
void Time::SetFixedStep(float seconds) {
  if (seconds > 0) World::state().fixedStep = seconds;
}

// ---- the frame ----

void World::Frame(double seconds) {
  State& s = state();
  seconds = std::max(seconds, 0.0);
  ++s.frame;
  s.realDelta = static_cast<float>(seconds);
  s.delta = s.realDelta * s.scale;
  s.realNow += seconds;
  s.now += seconds * s.scale;

  input();
  Scenes::Continue();
  StartAll();

  FixedSteps();
  s.updates.Run();
  Routines::Continue(Routines::Moment::kFrame);
  tweens();
  Timers::RunDue();
  s.lateUpdates.Run();
  StartAll();

  LastCallbacks();
  FreeMemory();

  Layout();
  draw();
  Routines::Continue(Routines::Moment::kEndOfFrame);
  flush();
}

void World::Enlist(Component* component) {
  State& s = state();
  if (component->started_) {
    s.sizesSeen = 0;  // its size may have changed while it was off
    for (CallList* list : {&s.updates, &s.lateUpdates, &s.fixedSteps, &s.resized})
      list->Add(component);
  } else if (!component->awaitsStart_) {
    component->awaitsStart_ = true;
    s.toStart.push_back(component);
  }
}

// Starts may make things that have to start, too. An endless chain of them goes on next frame.
void World::StartAll() {
  constexpr int kMostRounds = 10;
  auto& toStart = state().toStart;
  for (int round = 0; round < kMostRounds && !toStart.empty(); ++round) {
    const auto before = [](Component* a, Component* b) {
      return a->startOrder() < b->startOrder();
    };
    std::vector<Component*> batch = std::exchange(toStart, {});
    std::stable_sort(batch.begin(), batch.end(), before);
    for (Component* component : batch) Start(component);
  }
}

void World::Start(Component* component) {
  component->awaitsStart_ = false;
  if (!component->running() || !component->alive()) return;
  component->started_ = true;
  component->knownSize_ = component->object()->size();
  Enlist(component);
  Guard::Run(component, [component] { component->OnStart(); });
}

void World::FixedSteps() {
  constexpr int kMostSteps = 100;  // after a long halt the rest is let go
  State& s = state();
  s.untilFixedStep += s.delta;
  for (int step = 0; s.untilFixedStep + kTimeSlack >= s.fixedStep; ++step) {
    if (step == kMostSteps) {
      s.untilFixedStep = 0;
      return;
    }
    s.untilFixedStep -= s.fixedStep;
    s.fixedSteps.Run();
    physics();
    Routines::Continue(Routines::Moment::kFixedStep);
  }
}

// A new size may ask for another layout, and that for new sizes; this settles after a few rounds.
void World::Layout() {
  constexpr int kMostRounds = 10;
  layout();
  for (int round = 1; round < kMostRounds && Resize(); ++round) layout();
}

bool World::Resize() {
  State& s = state();
  if (s.sizesSeen == SceneObject::sizeChanges()) return false;
  s.sizesSeen = SceneObject::sizeChanges();
  bool any = false;
  s.resized.ForEach([&](Component* component) {
    const Vec2 size = component->object()->size();
    if (size == component->knownSize_) return;
    component->knownSize_ = size;
    any = true;
    Guard::Run(component, [component] { component->OnResized(); });
  });
  return any;
}

// ---- destroying ----

void World::Bury(SceneObject* object) {
  state().dying.push_back({object, nullptr});
}

void World::Bury(Component* component) {
  state().dying.push_back({nullptr, component});
}

void World::BuryNow(SceneObject* object) {
  LastCallbacks({{object, nullptr}});
}

void World::LastCallbacks() {
  while (!state().dying.empty()) LastCallbacks(std::exchange(state().dying, {}));
}

void World::LastCallbacks(const std::vector<Grave>& graves) {
  std::vector<Component*> components;
  for (const Grave& grave : graves) {
    if (grave.component) {
      components.push_back(grave.component);
    } else {
      grave.object->ExpireTree();  // also what was put below it after its end
      grave.object->CollectBelow(components, true);
    }
  }
  for (Component* component : components) component->UpdateEnabled();
  for (Component* component : components) component->Finish();
  state().dead.insert(state().dead.end(), graves.begin(), graves.end());
}

void World::FreeMemory() {
  State& s = state();
  if (s.dead.empty()) return;
  std::erase_if(s.toStart, [](Component* component) { return !component->alive(); });
  for (CallList* list : {&s.updates, &s.lateUpdates, &s.fixedSteps, &s.resized}) list->Tidy();
  Timers::ForgetDead();
  for (const Grave& grave : std::exchange(s.dead, {})) {
    delete grave.object;
    delete grave.component;
  }
}

// ---- the application ----

void World::TellEveryone(auto tell) {
  for (Component* component : Scenes::FindAll<Component>()) {
    if (component->created_ && component->alive()) Guard::Run(component, [&] { tell(component); });
  }
}

void World::Pause(bool paused) {
  if (paused == std::exchange(state().paused, paused)) return;
  TellEveryone([paused](Component* component) { component->OnPause(paused); });
  if (paused) flush();
}

void World::Focus(bool focused) {
  if (focused == std::exchange(state().focused, focused)) return;
  TellEveryone([focused](Component* component) { component->OnFocus(focused); });
}

void World::Quit() {
  if (std::exchange(state().quitting, true)) return;
  TellEveryone([](Component* component) { component->OnQuit(); });
  flush();
  Scenes::CloseAll(nullptr);
  flush();
}

bool World::quitting() {
  return state().quitting;
}

bool World::away() {
  return state().paused || state().quitting;
}

static Lasting<std::vector<Action>> Resets;

void World::OnReset(Action reset) {
  Resets().push_back(std::move(reset));
}

void World::Reset() {
  state().quitting = true;  // nothing makes itself anew while all goes
  Scenes::Reset();
  Routines::Reset();
  for (Event<>* hook : {&input, &rest, &physics, &tweens, &layout, &draw, &flush}) *hook = {};
  for (size_t i = 0; i < Resets().size(); ++i) Action{Resets()[i]}();  // one may add another
  LastCallbacks();
  FreeMemory();
  Timers::Reset();
  state() = {};
}
