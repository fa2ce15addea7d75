/*
 * Turns what a routine awaits into state in its promise, which Routines reads once the routine is
 * suspended; a ready WaitPoint skips the suspension.
 */
#include "engine/scene/Routine.h"

#include "engine/scene/tweens/Tween.h"

Wait Until(std::shared_ptr<AsyncOperation> operation) {
  return Until(Callback<bool()>([operation] { return !operation || operation->done(); }));
}

using WaitPoint = Routine::promise_type::WaitPoint;

WaitPoint Routine::promise_type::await_transform(Wait next) {
  wait = std::move(next);
  return {};
}

// An empty routine counts as finished: suspending for it would leave only the previous wait to go
// by.
WaitPoint Routine::promise_type::await_transform(Routine next) {
  inner = std::move(next);
  return {!inner};
}

WaitPoint Routine::promise_type::await_transform(RoutineHandle next) {
  started = std::move(next);
  wait = {Wait::kRoutine};
  return {!started.running()};
}

WaitPoint Routine::promise_type::await_transform(const Tween& tween) {
  wait = Until(Callback<bool()>([tween] { return !tween.active(); }));
  return {!tween.active()};
}
