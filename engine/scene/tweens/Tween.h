#pragma once
// Moves values over time: places, colours, numbers. A tween starts by itself in the frame it was
// made, reads its start value then, and ends silently when its owner or target dies.
//
//   Tween::Move(card, {0, 0}, 0.25f).SetEase(Ease::kOutBack).OnComplete(this, &Popup::Shown);
//   Sequence(this).Append(Tween::Alpha(card, 1, 0.2f)).Wait(1).Call([this] { Close(); });
//   co_await Tween::Scale(tile, 1.2f, 0.1f);

#include "engine/data/Geometry.h"
#include "engine/scene/Callback.h"
#include "engine/scene/tweens/Ease.h"

#include <memory>
#include <string_view>
#include <vector>

class SceneObject;

enum class Loop { kRestart, kBackAndForth };
enum class Shaking { kFading, kSteady };  // less and less, or as hard to the end

// What Alpha, Tint and Fill change: components that show something, or fade all below them, are
// one of these besides being a Component.
class Tintable {
 public:
  virtual bool fadesAll() const { return false; }  // a fade group: Alpha prefers it
  virtual Color tint() const { return {}; }
  virtual void SetTint(const Color&) {}
  virtual float alpha() const { return tint().a; }
  virtual void SetAlpha(float alpha) { SetTint(tint().WithAlpha(alpha)); }
  virtual float fill() const { return 1; }
  virtual void SetFill(float) {}

 protected:
  ~Tintable() = default;
};

class Tween {
 public:
  Tween() = default;  // none; every call on it does nothing

  static Tween Move(SceneObject* target, Vec2 to, float seconds);  // `position`
  static Tween MoveWorld(SceneObject* target, Vec2 to, float seconds);
  static Tween MoveAnchored(SceneObject* target, Vec2 to, float seconds);
  static Tween MoveX(SceneObject* target, float to, float seconds);
  static Tween MoveY(SceneObject* target, float to, float seconds);
  static Tween WorldX(SceneObject* target, float to, float seconds);
  static Tween WorldY(SceneObject* target, float to, float seconds);
  static Tween AnchoredX(SceneObject* target, float to, float seconds);
  static Tween AnchoredY(SceneObject* target, float to, float seconds);
  static Tween Size(SceneObject* target, Vec2 to, float seconds);
  static Tween Pivot(SceneObject* target, Vec2 to, float seconds);
  static Tween Scale(SceneObject* target, Vec2 to, float seconds);
  static Tween Scale(SceneObject* target, float to, float seconds);
  static Tween ScaleX(SceneObject* target, float to, float seconds);
  static Tween ScaleY(SceneObject* target, float to, float seconds);
  static Tween Rotate(SceneObject* target, float to, float seconds);    // the shortest way
  static Tween RotateBy(SceneObject* target, float by, float seconds);  // any number of turns
  // Fade group if the target has one, else all graphics on it; colour and fill of its first
  // graphic.
  static Tween Alpha(SceneObject* target, float to, float seconds);
  static Tween Tint(SceneObject* target, Color to, float seconds);
  static Tween Fill(SceneObject* target, float to, float seconds);
  // Through all points at an even pace, in world coordinates: in bends, or from corner to corner.
  static Tween Path(SceneObject* target, std::vector<Vec2> points, float seconds);
  static Tween StraightPath(SceneObject* target, std::vector<Vec2> points, float seconds);
  // Out by `strength` and back, `swings` times in all (at least once). Every other swing goes the
  // opposite way, as far as `elasticity` lets it: from 0, not at all, to 1.
  static Tween PunchPosition(SceneObject* target, Vec2 strength, float seconds, int swings = 10,
                             float elasticity = 1);
  static Tween PunchScale(SceneObject* target, Vec2 strength, float seconds, int swings = 10,
                          float elasticity = 1);
  static Tween PunchRotation(SceneObject* target, float degrees, float seconds, int swings = 10,
                             float elasticity = 1);
  // Wander at random and end where they began. A strength for each axis: {15, 0} says no.
  static Tween Shake(SceneObject* target, float strength, float seconds, int swings = 10,
                     Shaking shaking = Shaking::kFading);
  static Tween Shake(SceneObject* target, Vec2 strength, float seconds, int swings = 10,
                     Shaking shaking = Shaking::kFading);
  static Tween ShakeScale(SceneObject* target, float strength, float seconds, int swings = 10,
                          Shaking shaking = Shaking::kFading);
  static Tween ShakeScale(SceneObject* target, Vec2 strength, float seconds, int swings = 10,
                          Shaking shaking = Shaking::kFading);
  static Tween ShakeRotation(SceneObject* target, float degrees, float seconds, int swings = 10,
                             Shaking shaking = Shaking::kFading);
  static Tween Jump(SceneObject* target, Vec2 to, float height, int jumps, float seconds);
  // Any number; `step` gets each value. These take any owner; without one they run to their end.
  static Tween Number(Object* owner, float from, float to, float seconds,
                      Callback<void(float)> step);
  static Tween Value(Object* owner, Callback<float()> get, Callback<void(float)> set, float to,
                     float seconds);
  static Tween Delay(Object* owner, float seconds, Action then);

  // ---- options, before it starts ----
  Tween& SetDelay(float seconds);
  Tween& SetEase(Ease ease);  // out-quad when none is named
  Tween& SetEase(const Curve& curve);
  Tween& SetLoops(int times, Loop loop = Loop::kRestart);  // -1: endless
  Tween& From(float start);  // jumps there at once instead of reading the start value
  Tween& From(Vec2 start);
  Tween& Relative();  // `to` is added to the start value
  Tween& Snapped();   // on its way it is whole units from where it began
  Tween& InRealTime();
  Tween& SetOwner(Object* owner);         // besides the target
  Tween& SetName(std::string_view name);  // for KillAll(target, name)
  Tween& OnStart(auto... then) { return Hook(kStart, Action(std::move(then)...)); }
  // After each change of the value.
  Tween& OnStep(auto... then) { return Hook(kStep, Action(std::move(then)...)); }
  // At the end of each loop, the last one too.
  Tween& OnLoop(auto... then) { return Hook(kLoop, Action(std::move(then)...)); }
  Tween& OnComplete(auto... then) { return Hook(kComplete, Action(std::move(then)...)); }

  // ---- while it lives ----
  void Play();
  void Pause();
  void Restart();       // from the first start value; legal in its own OnComplete
  void Kill();          // stops where it is, no completion
  void Complete();      // jumps to the end and says so
  bool active() const;  // neither completed nor killed
  bool playing() const;
  float duration() const;

  // All tweens of a target or owner (with that name only, when one is given).
  static void KillAll(const Object* target, std::string_view name = {});
  static void CompleteAll(const Object* target, std::string_view name = {});
  static bool IsTweening(const Object* target, std::string_view name = {});

 protected:
  enum HookKind { kStart, kStep, kLoop, kComplete };
  Tween& Hook(HookKind kind, Action then);
  friend struct TweenState;
  friend class Sequence;
  explicit Tween(std::shared_ptr<struct TweenState> state) : state_(std::move(state)) {}
  std::shared_ptr<struct TweenState> state_;
};

// Several tweens in one; it is a tween itself. Starts in the next frame, so build it in one go.
// Completing it runs all that is left in it, calls included.
class Sequence : public Tween {
 public:
  explicit Sequence(Object* owner);
  Sequence& Append(Tween tween);  // after all before it
  Sequence& Join(Tween tween);    // together with the one appended last
  Sequence& Insert(float at, Tween tween);
  Sequence& Wait(float seconds);
  Sequence& Call(auto... then) { return AppendCall(Action(std::move(then)...)); }

 private:
  Sequence& AppendCall(Action then);
  Sequence& Add(int place, Tween tween, float at = 0);
};
