/*
 * Drives the started routines of components. Start lists a routine and lets Step run it to its
 * first wait; Continue then asks IsDue about the listed ones at each moment and steps those whose
 * wait is over. End destroys the coroutine frames and clears `innermost`, which is the mark of a
 * finished entry. The entry itself stays in the list until the frame pass of Continue removes it,
 * so stopping a routine in the middle of a loop shifts no indices.
 */
#include "engine/scene/Routines.h"

#include "engine/scene/Component.h"
#include "engine/scene/World.h"

#include <vector>

struct RunningRoutine {
  Component* owner;
  Routine::Handle innermost;  // the one to go on with; none once it is over
  double due = 0;             // for waits that take time
  int64_t since = 0;          // frame in which the wait began
  bool stepping = false;      // its code is running right now
  bool stopped = false;
};

// End sets `someEnded`, and the frame pass of Continue takes it back.
struct Routines::State {
  std::vector<std::shared_ptr<RunningRoutine>> routines;
  bool someEnded = false;
};

// A routine that is stopped from its own code counts as not running at once, though its frames
// live until Step returns.
bool RoutineHandle::running() const {
  const auto routine = routine_.lock();
  return routine && routine->innermost && !routine->stopped;
}

void RoutineHandle::Stop() const {
  if (const auto routine = routine_.lock()) Routines::Stop(*routine);
}

// Takes the frames over from `routine`, so from here on only End or Step destroys them. The entry
// is listed before the first Step, so that StopAll, called by the routine's own code, finds it. An
// empty routine gives a handle that is not running.
RoutineHandle Routines::Start(Component* owner, Routine routine) {
  RoutineHandle handle;
  if (!routine) return handle;
  const auto started = std::make_shared<RunningRoutine>(owner, routine.Release());
  handle.routine_ = started;
  owner->hasRoutines_ = true;
  state().routines.push_back(started);
  Step(*started);
  return handle;
}

// Frames whose code is running must not be destroyed, so then only the flag is set and Step calls
// End afterwards.
void Routines::Stop(RunningRoutine& routine) {
  routine.stopped = true;
  if (!routine.stepping) End(routine);
}

void Routines::StopAll(Component* owner) {
  owner->hasRoutines_ = false;
  auto& routines = state().routines;
  for (size_t i = 0, count = routines.size(); i < count; ++i)
    if (routines[i]->owner == owner) Stop(*routines[i]);
}

// Runs up to the next wait. Routines inside one another are a chain on the heap, so that neither
// deep nor many short ones need any stack.
void Routines::Step(RunningRoutine& routine) {
  routine.stepping = true;
  bool waits = false;
  while (routine.innermost && !routine.stopped && !waits) {
    const Routine::Handle current = routine.innermost;
    Routine::promise_type& promise = current.promise();
    // The promise keeps the exception until resume() has returned; thrown again here, it reaches
    // Guard together with the owner.
    const bool fine = Guard::Run(routine.owner, [&] {
      current.resume();
      if (promise.error) std::rethrow_exception(promise.error);
    });
    // Finished or failed, the routine that waited for this one goes on in the next turn of the
    // loop. `outer` is read first because the promise dies with the frame.
    if (!fine || current.done()) {
      routine.innermost = promise.outer;
      current.destroy();
    } else if (promise.inner) {
      // If A awaits B, B becomes innermost with A as its outer, and the loop starts B right away.
      // Release() also empties A's `inner`, so that A's next wait is not taken for another
      // routine.
      routine.innermost = promise.inner.Release();
      routine.innermost.promise().outer = current;
    } else {
      waits = true;
      routine.since = Time::frame();
      const bool real = promise.wait.kind == Wait::kRealSeconds;
      // Seconds(2) begun at 10 is due at 12. Other kinds have 0 seconds and do not look at `due`.
      routine.due = (real ? Time::realNow() : Time::now()) + promise.wait.seconds;
    }
  }
  routine.stepping = false;
  if (!waits || routine.stopped) End(routine);
}

void Routines::End(RunningRoutine& routine) {
  state().someEnded = true;
  // Emptied before the frames go, so that destructors running here already see the routine as
  // over. Frames are destroyed from the innermost outwards.
  for (auto handle = std::exchange(routine.innermost, nullptr); handle;) {
    const Routine::Handle outer = handle.promise().outer;
    handle.destroy();
    handle = outer;
  }
}

bool Routines::IsDue(RunningRoutine& routine, Moment moment) {
  if (!routine.innermost || routine.stepping) return false;
  const Routine::promise_type& promise = routine.innermost.promise();
  // A timed wait lasts at least until the next frame, even Seconds(0). Conditions and started
  // routines are asked without this check.
  const bool nextFrame = moment == Moment::kFrame && routine.since < Time::frame();
  switch (promise.wait.kind) {
    case Wait::kNextFrame:
      return nextFrame;
    case Wait::kSeconds:
      return nextFrame && Time::now() + kTimeSlack >= routine.due;
    case Wait::kRealSeconds:
      return nextFrame && Time::realNow() + kTimeSlack >= routine.due;
    case Wait::kFixedStep:
      return moment == Moment::kFixedStep;
    case Wait::kEndOfFrame:
      return moment == Moment::kEndOfFrame;
    case Wait::kRoutine:
      return moment == Moment::kFrame && !promise.started.running();
    case Wait::kUntil: {
      if (moment != Moment::kFrame) return false;
      bool met = false;
      // A condition that fails ends its routine instead of being asked again. Stop destroys the
      // promise, so nothing below may read it.
      if (!Guard::Run(routine.owner, [&] { met = promise.wait.condition(); })) Stop(routine);
      return met && routine.innermost;  // the condition may have stopped the routine
    }
  }
  return false;
}

void Routines::Continue(Moment moment) {
  auto& routines = state().routines;  // grows while it runs
  // The count is taken beforehand: routines started meanwhile have already run to their first
  // wait. Starting one may move the vector's storage, but not the entries, which the pointers hold
  // on the heap.
  for (size_t i = 0, count = routines.size(); i < count; ++i) {
    RunningRoutine& routine = *routines[i];
    if (IsDue(routine, moment)) Step(routine);
  }
  if (moment != Moment::kFrame) return;

  // Whoever waited for a routine that ended goes on in the same frame.
  while (std::exchange(state().someEnded, false)) {
    // If A waits for B and B for C, the end of C lets B go on here; should B end too, the flag is
    // set again and another pass reaches A.
    for (size_t i = 0, count = routines.size(); i < count; ++i) {
      RunningRoutine& routine = *routines[i];
      const bool waits =
          routine.innermost && routine.innermost.promise().wait.kind == Wait::kRoutine;
      if (waits && IsDue(routine, moment)) Step(routine);
    }
    std::erase_if(routines, [](const auto& routine) { return !routine->innermost; });
  }
}

void Routines::Reset() {
  // The size is read anew each time, so that a routine started while others are being stopped is
  // stopped as well.
  for (size_t i = 0; i < state().routines.size(); ++i) Stop(*state().routines[i]);
  state() = {};
}
