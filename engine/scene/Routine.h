#pragma once
// A routine is a function that can wait: it runs over several frames, top to bottom.
//
//   Routine Popup::Show() {
//     co_await Tween::Alpha(card, 1, 0.25f);
//     co_await Seconds(2);
//     Close();
//   }
//   ... StartRoutine(Show());
//
// Any function may return one, for a component to start or another routine to wait for.
// Traps of our compiler: keep co_await out of conditional expressions and argument lists, take
// parameters by value, and never make a routine from a capturing lambda (pass what it needs). A
// lambda written inside a co_await expression may capture `this`, pointers, numbers and references
// only: a captured text, Ref or vector would be freed twice. The routine's own variables outlive
// its waits, so capture them by reference.

#include "engine/scene/Callback.h"

#include <coroutine>
#include <exception>
#include <memory>
#include <utility>

class Component;
class Tween;

// Something that runs elsewhere and can be asked whether it is done (a scene load, a request).
class AsyncOperation {
 public:
  virtual ~AsyncOperation() = default;
  virtual bool done() const = 0;
};

// One wait of a routine; made by the functions below.
struct Wait {
  enum Kind { kNextFrame, kEndOfFrame, kSeconds, kRealSeconds, kFixedStep, kUntil, kRoutine };
  Kind kind = kNextFrame;
  double seconds = 0;
  Callback<bool()> condition = {};
};

inline Wait NextFrame() {
  return {Wait::kNextFrame};
}
// After layout and drawing.
inline Wait EndOfFrame() {
  return {Wait::kEndOfFrame};
}
// Game time.
inline Wait Seconds(double seconds) {
  return {Wait::kSeconds, seconds};
}
inline Wait RealSeconds(double seconds) {
  return {Wait::kRealSeconds, seconds};
}
inline Wait NextFixedStep() {
  return {Wait::kFixedStep};
}
// Asked once a frame, from this frame on.
template <class F>
requires std::is_invocable_r_v<bool, F&> Wait Until(F condition) {
  static_assert(std::is_trivially_destructible_v<F>, "capture this by reference, see above");
  return {Wait::kUntil, 0, Callback<bool()>(std::move(condition))};
}
Wait While(auto condition) {
  return Until([condition]() mutable { return !condition(); });
}
inline Wait Until(Callback<bool()> condition) {
  return {Wait::kUntil, 0, std::move(condition)};
}
Wait Until(std::shared_ptr<AsyncOperation> operation);

class Routine {
 public:
  struct promise_type;
  using Handle = std::coroutine_handle<promise_type>;

  Routine() = default;
  explicit Routine(Handle handle) : handle_(handle) {}
  Routine(Routine&& other) noexcept : handle_(std::exchange(other.handle_, nullptr)) {}
  Routine& operator=(Routine&& other) noexcept {
    std::swap(handle_, other.handle_);
    return *this;
  }
  ~Routine() {
    if (handle_) handle_.destroy();
  }
  explicit operator bool() const { return static_cast<bool>(handle_); }
  Handle Release() { return std::exchange(handle_, nullptr); }

 private:
  Handle handle_ = nullptr;
};

// A started routine, as its starter may keep it: ask whether it runs, wait for it, or stop it.
class RoutineHandle {
 public:
  bool running() const;
  void Stop() const;

 private:
  friend class Routines;
  std::weak_ptr<struct RunningRoutine> routine_;
};

struct Routine::promise_type {
  struct WaitPoint {
    bool ready = false;
    bool await_ready() const noexcept { return ready; }
    void await_suspend(Handle) const noexcept {}
    void await_resume() const noexcept {}
  };

  Routine get_return_object() { return Routine(Handle::from_promise(*this)); }
  std::suspend_always initial_suspend() noexcept { return {}; }
  std::suspend_always final_suspend() noexcept { return {}; }
  void return_void() {}
  // Kept, not thrown on: an endless routine left by an exception would free its variables twice.
  void unhandled_exception() { error = std::current_exception(); }

  // The next thing to wait for, read by the one who runs the routine.
  WaitPoint await_transform(Wait wait);
  WaitPoint await_transform(Routine inner);  // runs at once up to its first wait
  WaitPoint await_transform(RoutineHandle started);
  WaitPoint await_transform(const Tween& tween);  // goes on when it completes or is killed
  template <class T>
  requires std::is_base_of_v<AsyncOperation, T> WaitPoint
  await_transform(std::shared_ptr<T> operation) {
    return await_transform(Until(std::shared_ptr<AsyncOperation>(std::move(operation))));
  }

  Wait wait;
  Routine inner;
  RoutineHandle started;
  Handle outer;  // waits for this one
  std::exception_ptr error;
};
