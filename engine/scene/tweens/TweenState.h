#pragma once
// One tween behind the handles that Tween.h gives out: its time, its loops and its hooks. What it
// moves is up to the classes derived from it. Only the Tween sources include this.

#include "engine/scene/tweens/Tween.h"

#include <string>
#include <vector>

struct TweenState {
  using HookKind = Tween::HookKind;

  // Without a target, it runs until it has ended.
  TweenState(Object* target, double seconds) : target(target), seconds(seconds), free_(!target) {}
  virtual ~TweenState() = default;

  // ---- options ----
  Ref<Object> target, owner;
  bool owned = false;  // `owner` was set besides the target
  std::string name;
  double delay = 0;
  double seconds;  // of one loop
  int loops = 1;
  Loop order = Loop::kRestart;
  bool realTime = false;
  bool paused = false;
  std::vector<std::pair<HookKind, Action>> hooks;
  bool inSequence = false;  // which moves it, then
  int64_t madeInFrame = 0;

  // ---- state ----
  bool gone() const { return killed_ || (!free_ && !target) || (owned && !owner); }
  bool active() const { return !completed_ && !gone(); }
  bool begun() const { return begun_; }
  bool completed() const { return completed_; }
  double at() const { return at_; }
  bool Is(const Object* object, std::string_view only) const {
    return object && (target == object || owner == object) && (only.empty() || name == only);
  }
  // With delay and all loops. Endless ones last longer than any game.
  double total() const { return delay + (loops < 0 ? 1e9 : Length() * loops); }

  // Moves to a time since it was made, forwards or backwards, and calls all hooks on the way
  // unless `quiet`. A time below 0 means that it has not come to its turn yet.
  void Seek(double time, bool quiet = false);
  void Complete();
  void Kill();
  void Restart();
  void Forget();  // ends for good and frees its hooks, which may hold this very tween

  virtual double Length() const { return seconds; }  // of one loop, as well as known by now
  virtual std::vector<std::shared_ptr<TweenState>> nested() const { return {}; }

 protected:
  virtual void Begin() {}                           // reads the start value
  virtual void Show(double part) = 0;               // of one loop, 0 to 1
  virtual void Rewind(bool toEnd) { (void)toEnd; }  // quietly, before a loop runs again

  bool quiet() const { return quiet_; }
  unsigned seeks() const { return seeks_; }

 private:
  int64_t LoopAt(double played) const;
  void ShowInLoop(double part);
  void Call(HookKind kind);

  static constexpr int64_t kMostLoops = 100;
  static constexpr double kNearly = 1e-5;  // frames do not add up to round numbers

  const bool free_;
  double at_ = 0;
  int64_t loop_ = 0;
  unsigned seeks_ = 0;
  bool quiet_ = false;
  bool begun_ = false, completed_ = false, completing_ = false, killed_ = false;
};

struct SequenceState final : TweenState {
  enum Place { kAppend, kJoin, kInsert };
  struct Part {
    Place place;
    double start;
    std::shared_ptr<TweenState> tween;

    double end() const { return start + tween->total(); }
  };

  explicit SequenceState(Object* owner) : TweenState(owner, 0) {}
  void Add(Place place, std::shared_ptr<TweenState> tween, double at = 0);
  std::vector<std::shared_ptr<TweenState>> nested() const override;

 protected:
  void Show(double part) override;
  void Rewind(bool toEnd) override;

 private:
  void Arrange();
  double NextEdge(double to) const;
  void Forward(double to);
  void Back(double to);

  std::vector<Part> parts_;
  double shown_ = 0;
};
