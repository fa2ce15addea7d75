/*
 * Takes a component through its life: created once, then enabled and disabled as its state
 * changes, and finished at the end. Each step tests its flag and sets it before the callback runs,
 * so a repeated or nested call finds the step already taken. Routines and timers are handed on to
 * their own classes.
 */
#include "engine/scene/Component.h"

#include "engine/data/Log.h"
#include "engine/scene/Routines.h"
#include "engine/scene/Timers.h"
#include "engine/scene/World.h"

const std::string& Component::name() const {
  return object_->name();
}

void Component::SetEnabled(bool enabled) {
  enabled_ = enabled;
  if (alive() && object_) UpdateEnabled();
}

void Component::Create() {
  if (created_ || !alive() || !object_->activeInTree()) return;
  created_ = true;
  Guard::Run(this, [this] { OnCreated(); });
}

void Component::UpdateEnabled() {
  // The state that should hold now; when it equals the one last reported, nothing is called.
  // Before Create has run it is false, so SetEnabled then only stores the flag.
  const bool due = enabled_ && created_ && alive() && object_->activeInTree();
  if (due == enabledCalled_) return;
  enabledCalled_ = due;
  if (due) {
    World::Enlist(this);
    Guard::Run(this, [this] { OnEnabled(); });
  } else {
    Guard::Run(this, [this] { OnDisabled(); });
  }
}

void Component::Finish() {
  // Clears the flag as it reads it: a second call does nothing.
  if (!std::exchange(created_, false)) return;
  Guard::Run(this, [this] { OnDestroyed(); });
}

RoutineHandle Component::StartRoutine(Routine routine) {
  if (alive() && object_->activeInTree()) return Routines::Start(this, std::move(routine));
  Log::Warning("No routine started on ", object_->Path(), ", which is not active");
  return {};
}

void Component::StopRoutine(const RoutineHandle& routine) {
  routine.Stop();
}

void Component::StopAllRoutines() {
  if (hasRoutines_) Routines::StopAll(this);
}

void Component::After(float seconds, std::string_view timer, Action action) {
  Timers::Add(this, timer, seconds, false, std::move(action));
}

void Component::Every(float seconds, std::string_view timer, Action action) {
  Timers::Add(this, timer, seconds, true, std::move(action));
}

void Component::CancelTimer(std::string_view timer) {
  Timers::Cancel(this, timer);
}

void Component::CancelTimers() {
  Timers::CancelAll(this);
}

bool Component::HasTimer(std::string_view timer) const {
  return Timers::Has(this, timer);
}
