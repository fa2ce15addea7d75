/*
 * Makes tweens and steers them through a shared state. A factory pairs a way to read and write a
 * value with an end value, and sometimes a Course that shapes the way there, then hands the state
 * to RunningTweens, which moves it once a frame. The returned handle points to that same state, so
 * options set after the start still reach it before the next frame moves it. A sequence takes over
 * tweens that were already started this way and moves them itself.
 */
#include "engine/scene/tweens/Tween.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/World.h"
#include "engine/scene/tweens/RunningTweens.h"
#include "engine/scene/tweens/ValueTween.h"

namespace {

// Plain function pointers, so that a property can be a constant shared by all tweens that move it.
struct Property {
  Values (*read)(const SceneObject& object);
  void (*write)(SceneObject& object, const Values& values);
};

using PointGetter = Vec2 (SceneObject::*)() const;
using PointSetter = void (SceneObject::*)(Vec2);

// Getter and setter are template arguments, not captures; only a lambda that captures nothing
// converts to the function pointers in Property.
template <PointGetter get, PointSetter set>
constexpr Property Point() {
  return {[](const SceneObject& o) { return Values((o.*get)()); },
          [](SceneObject& o, const Values& v) { (o.*set)(v.point()); }};
}
template <PointGetter get, PointSetter set, float Vec2::*axis>
constexpr Property Axis() {
  return {[](const SceneObject& o) { return Values((o.*get)().*axis); },
          [](SceneObject& o, const Values& v) {
            // Reads the whole point again at each write and replaces one axis. The other axis
            // keeps whatever it has by then, so a MoveX and a MoveY can run on one object at the
            // same time.
            Vec2 point = (o.*get)();
            point.*axis = v.number();
            (o.*set)(point);
          }};
}

constexpr PointGetter kGetPosition = &SceneObject::position, kGetAnchored = &SceneObject::anchored,
                      kGetWorld = &SceneObject::worldPosition, kGetScale = &SceneObject::scale;
constexpr PointSetter kSetPosition = &SceneObject::SetPosition,
                      kSetAnchored = &SceneObject::SetAnchored,
                      kSetWorld = &SceneObject::SetWorldPosition,
                      kSetScale = &SceneObject::SetScale;

// ObjectTween keeps a reference to its property, so these must outlive every tween. Pass one of
// these constants to Change or Swing, not a Property built on the spot.
constexpr Property kPosition = Point<kGetPosition, kSetPosition>();
constexpr Property kPositionX = Axis<kGetPosition, kSetPosition, &Vec2::x>();
constexpr Property kPositionY = Axis<kGetPosition, kSetPosition, &Vec2::y>();
constexpr Property kAnchored = Point<kGetAnchored, kSetAnchored>();
constexpr Property kAnchoredX = Axis<kGetAnchored, kSetAnchored, &Vec2::x>();
constexpr Property kAnchoredY = Axis<kGetAnchored, kSetAnchored, &Vec2::y>();
constexpr Property kWorldPosition = Point<kGetWorld, kSetWorld>();
constexpr Property kWorldX = Axis<kGetWorld, kSetWorld, &Vec2::x>();
constexpr Property kWorldY = Axis<kGetWorld, kSetWorld, &Vec2::y>();
constexpr Property kSize = Point<&SceneObject::size, &SceneObject::SetSize>();
constexpr Property kPivot = Point<&SceneObject::pivot, &SceneObject::SetPivot>();
constexpr Property kScale = Point<kGetScale, kSetScale>();
constexpr Property kScaleX = Axis<kGetScale, kSetScale, &Vec2::x>();
constexpr Property kScaleY = Axis<kGetScale, kSetScale, &Vec2::y>();
constexpr Property kRotation = {[](const SceneObject& o) { return Values(o.rotation()); },
                                [](SceneObject& o, const Values& v) { o.SetRotation(v.number()); }};

struct ObjectTween final : ValueTween {
  // Dereferences `object` at once, so callers have to rule out null first, as Change and Swing do.
  ObjectTween(SceneObject* object, const Property& property, const Values& to, float seconds)
      : ValueTween(object, to, seconds), object(*object), property(property) {}
  Values Read() override { return property.read(object); }
  void Write(const Values& values) override { property.write(object, values); }

  SceneObject& object;  // stands while `target` does
  const Property& property;
};

// Fades, colours or fills the components of an object. It looks them up once and keeps them, so
// that reading and writing go to the same ones for the whole tween.
struct TintTween final : ValueTween {
  enum Kind { kAlpha, kTint, kFill };
  // One component seen from two sides: `component` tells whether it still exists, `tintable` is
  // the bare pointer to call. Test the first before using the second.
  struct Shown {
    Ref<Component> component;
    Tintable* tintable;
  };

  TintTween(SceneObject* object, Kind kind, const Values& to, float seconds)
      : ValueTween(object, to, seconds), kind(kind) {}

  // Only when first needed: components may be added until the tween starts.
  void Find() {
    // Uses `target` without a test, so it may run only while the target exists.
    for (Component* component : static_cast<SceneObject*>(target.get())->components()) {
      auto* tintable = As<Tintable>(component);
      if (!tintable) continue;
      if (!tintable->fadesAll()) {
        // Alpha gathers all graphics, tint and fill only the first. With two images on the object,
        // Alpha keeps both and Tint keeps one.
        if (kind == kAlpha || shown.empty()) shown.push_back({component, tintable});
      } else if (kind == kAlpha) {
        // A fade group replaces the graphics gathered so far and ends the search; fading both
        // would apply the alpha twice to what lies below the group.
        shown = {{component, tintable}};
        return;
      }
    }
  }
  Values Read() override {
    if (shown.empty()) Find();
    // With nothing to read, the end value stands in as the start. An empty `shown` is searched
    // again at the next call, so a component added later can still be found.
    if (shown.empty() || !shown[0].component) return to;
    const Tintable& first = *shown[0].tintable;
    if (kind == kTint) return first.tint();
    return {kind == kAlpha ? first.alpha() : first.fill()};
  }
  void Write(const Values& v) override {
    if (shown.empty()) Find();
    for (const Shown& one : shown) {
      // A component that died on the way is passed over, and the others go on.
      if (!one.component) continue;
      if (kind == kTint) one.tintable->SetTint(v.color());
      if (kind == kAlpha) one.tintable->SetAlpha(v.number());
      if (kind == kFill) one.tintable->SetFill(v.number());
    }
  }

  Kind kind;
  std::vector<Shown> shown;
};

// Reads and writes through the caller's own functions. Both run under Guard with the target, and
// when Guard answers false the tween is killed, so a failing callback isn't called again frame
// after frame.
struct CallbackTween final : ValueTween {
  CallbackTween(Object* owner, Callback<float()> get, Callback<void(float)> set, float to,
                float seconds)
      : ValueTween(owner, {to}, seconds), get(std::move(get)), set(std::move(set)) {}
  Values Read() override {
    // Stays 0 when `get` doesn't run through, so that Read has something to return after Kill.
    float value = 0;
    if (!Guard::Run(target, [&] { value = get(); })) Kill();
    return value;
  }
  void Write(const Values& values) override {
    if (!Guard::Run(target, [&] { set(values.number()); })) Kill();
  }

  Callback<float()> get;
  Callback<void(float)> set;
};

// Shows nothing: only its length and its hooks matter. Being no ValueTween, it is passed over by
// options such as SetEase and From.
struct DelayTween final : TweenState {
  using TweenState::TweenState;
  void Show(double) override {}
};

// Until here the tween has one owner. Start turns it into a shared state, held by the list of
// running tweens and by the handle, so it runs on when the caller drops the handle.
std::shared_ptr<TweenState> StartValue(std::unique_ptr<ValueTween> tween,
                                       std::unique_ptr<Course> course = nullptr) {
  tween->course = std::move(course);
  return RunningTweens::Start(std::move(tween));
}

std::shared_ptr<TweenState> Change(SceneObject* target, const Property& property, const Values& to,
                                   float seconds, std::unique_ptr<Course> course = nullptr) {
  // A null state becomes an empty Tween, on which options can still be chained without effect.
  if (!target) return nullptr;
  return StartValue(std::make_unique<ObjectTween>(target, property, to, seconds),
                    std::move(course));
}

// Ends where it began.
std::shared_ptr<TweenState> Swing(SceneObject* target, const Property& property, float seconds,
                                  std::unique_ptr<Course> course) {
  if (!target) return nullptr;
  // The end is zero, and relative to the start, so the tween comes back to wherever the object was
  // when it began. The course supplies all the movement in between.
  auto tween = std::make_unique<ObjectTween>(target, property, Values{}, seconds);
  tween->relative = true;
  return StartValue(std::move(tween), std::move(course));
}

std::shared_ptr<TweenState> ChangeTint(SceneObject* target, TintTween::Kind kind, const Values& to,
                                       float seconds) {
  if (!target) return nullptr;
  return StartValue(std::make_unique<TintTween>(target, kind, to, seconds));
}

}  // namespace

Tween Tween::Move(SceneObject* target, Vec2 to, float seconds) {
  return Tween(Change(target, kPosition, to, seconds));
}
Tween Tween::MoveWorld(SceneObject* target, Vec2 to, float seconds) {
  return Tween(Change(target, kWorldPosition, to, seconds));
}
Tween Tween::MoveAnchored(SceneObject* target, Vec2 to, float seconds) {
  return Tween(Change(target, kAnchored, to, seconds));
}
Tween Tween::MoveX(SceneObject* target, float to, float seconds) {
  return Tween(Change(target, kPositionX, {to}, seconds));
}
Tween Tween::MoveY(SceneObject* target, float to, float seconds) {
  return Tween(Change(target, kPositionY, {to}, seconds));
}
Tween Tween::WorldX(SceneObject* target, float to, float seconds) {
  return Tween(Change(target, kWorldX, {to}, seconds));
}
Tween Tween::WorldY(SceneObject* target, float to, float seconds) {
  return Tween(Change(target, kWorldY, {to}, seconds));
}
Tween Tween::AnchoredX(SceneObject* target, float to, float seconds) {
  return Tween(Change(target, kAnchoredX, {to}, seconds));
}
Tween Tween::AnchoredY(SceneObject* target, float to, float seconds) {
  return Tween(Change(target, kAnchoredY, {to}, seconds));
}
Tween Tween::Size(SceneObject* target, Vec2 to, float seconds) {
  return Tween(Change(target, kSize, to, seconds));
}
Tween Tween::Pivot(SceneObject* target, Vec2 to, float seconds) {
  return Tween(Change(target, kPivot, to, seconds));
}
Tween Tween::Scale(SceneObject* target, Vec2 to, float seconds) {
  return Tween(Change(target, kScale, to, seconds));
}
Tween Tween::Scale(SceneObject* target, float to, float seconds) {
  return Scale(target, Vec2{to, to}, seconds);
}
Tween Tween::ScaleX(SceneObject* target, float to, float seconds) {
  return Tween(Change(target, kScaleX, {to}, seconds));
}
Tween Tween::ScaleY(SceneObject* target, float to, float seconds) {
  return Tween(Change(target, kScaleY, {to}, seconds));
}
// The turn is chosen by the course, whereas RotateBy has none and simply adds: by 720 it makes two
// full turns.
Tween Tween::Rotate(SceneObject* target, float to, float seconds) {
  return Tween(Change(target, kRotation, {to}, seconds, Course::ShortestTurn()));
}
Tween Tween::RotateBy(SceneObject* target, float by, float seconds) {
  return Tween(Change(target, kRotation, {by}, seconds)).Relative();
}

Tween Tween::Alpha(SceneObject* target, float to, float seconds) {
  return Tween(ChangeTint(target, TintTween::kAlpha, {to}, seconds));
}
Tween Tween::Tint(SceneObject* target, Color to, float seconds) {
  return Tween(ChangeTint(target, TintTween::kTint, to, seconds));
}
Tween Tween::Fill(SceneObject* target, float to, float seconds) {
  return Tween(ChangeTint(target, TintTween::kFill, {to}, seconds));
}

Tween Tween::Path(SceneObject* target, std::vector<Vec2> points, float seconds) {
  // An empty path has no last point to end at, so it gives an empty tween.
  if (points.empty()) return Tween();
  // Copied before the points are moved into the course. Both in one call would depend on the order
  // in which arguments are evaluated.
  const Values end = points.back();
  return Tween(Change(target, kWorldPosition, end, seconds, Course::BentLine(std::move(points))));
}
Tween Tween::StraightPath(SceneObject* target, std::vector<Vec2> points, float seconds) {
  if (points.empty()) return Tween();
  const Values end = points.back();
  return Tween(
      Change(target, kWorldPosition, end, seconds, Course::StraightLine(std::move(points))));
}
Tween Tween::PunchPosition(SceneObject* target, Vec2 strength, float seconds, int swings,
                           float elasticity) {
  return Tween(Swing(target, kPosition, seconds, Course::Punch(strength, swings, elasticity)));
}
Tween Tween::PunchScale(SceneObject* target, Vec2 strength, float seconds, int swings,
                        float elasticity) {
  return Tween(Swing(target, kScale, seconds, Course::Punch(strength, swings, elasticity)));
}
Tween Tween::PunchRotation(SceneObject* target, float degrees, float seconds, int swings,
                           float elasticity) {
  return Tween(Swing(target, kRotation, seconds, Course::Punch({degrees}, swings, elasticity)));
}
Tween Tween::Shake(SceneObject* target, float strength, float seconds, int swings,
                   Shaking shaking) {
  return Shake(target, Vec2{strength, strength}, seconds, swings, shaking);
}
Tween Tween::Shake(SceneObject* target, Vec2 strength, float seconds, int swings, Shaking shaking) {
  return Tween(Swing(target, kPosition, seconds, Course::Shake(strength, swings, shaking)));
}
Tween Tween::ShakeScale(SceneObject* target, float strength, float seconds, int swings,
                        Shaking shaking) {
  return ShakeScale(target, Vec2{strength, strength}, seconds, swings, shaking);
}
Tween Tween::ShakeScale(SceneObject* target, Vec2 strength, float seconds, int swings,
                        Shaking shaking) {
  return Tween(Swing(target, kScale, seconds, Course::Shake(strength, swings, shaking)));
}
Tween Tween::ShakeRotation(SceneObject* target, float degrees, float seconds, int swings,
                           Shaking shaking) {
  // An angle is a single number, so the second axis gets no strength.
  return Tween(Swing(target, kRotation, seconds, Course::Shake({degrees, 0}, swings, shaking)));
}
Tween Tween::Jump(SceneObject* target, Vec2 to, float height, int jumps, float seconds) {
  return Tween(Change(target, kPosition, to, seconds, Course::Jumps(height, jumps)));
}

Tween Tween::Number(Object* owner, float from, float to, float seconds,
                    Callback<void(float)> step) {
  // There is no getter to ask, so the start value is put into `from` directly. Unlike From, this
  // doesn't write it: `step` isn't called before the tween moves.
  Tween tween = Value(owner, nullptr, std::move(step), to, seconds);
  if (tween.state_) static_cast<ValueTween&>(*tween.state_).from = Values{from};
  return tween;
}
Tween Tween::Value(Object* owner, Callback<float()> get, Callback<void(float)> set, float to,
                   float seconds) {
  return Tween(StartValue(
      std::make_unique<CallbackTween>(owner, std::move(get), std::move(set), to, seconds)));
}
Tween Tween::Delay(Object* owner, float seconds, Action then) {
  // The action is an ordinary completion hook, so killing the delay drops it and completing the
  // delay early runs it early.
  return Tween(RunningTweens::Start(std::make_shared<DelayTween>(owner, seconds)))
      .Hook(kComplete, std::move(then));
}

// ---- options ----

Tween& Tween::SetDelay(float seconds) {
  if (state_) state_->delay = std::max(seconds, 0.f);
  return *this;
}

// Calls `change` with the tween if it moves a value; delays and sequences have none.
static void ChangeValue(TweenState* state, auto change) {
  // The cast gives null for a null state too, so empty handles need no test of their own.
  if (auto* tween = dynamic_cast<ValueTween*>(state)) change(*tween);
}

Tween& Tween::SetEase(Ease ease) {
  // Empties the curve, so that one set earlier doesn't stay beside the named ease.
  ChangeValue(state_.get(), [&](ValueTween& tween) { tween.ease = ease, tween.curve = {}; });
  return *this;
}
Tween& Tween::SetEase(const Curve& curve) {
  ChangeValue(state_.get(), [&](ValueTween& tween) { tween.curve = curve; });
  return *this;
}
Tween& Tween::SetLoops(int times, Loop loop) {
  if (!state_) return *this;
  // No loops at all counts as one. Negative numbers pass unchanged, since -1 means endless.
  state_->loops = times == 0 ? 1 : times;
  state_->order = loop;
  return *this;
}
Tween& Tween::From(float start) {
  // Fills both axes: From(0) on a Scale tween starts it at {0, 0}.
  return From(Vec2{start, start});
}
Tween& Tween::From(Vec2 start) {
  ChangeValue(state_.get(), [&](ValueTween& tween) {
    tween.from = start;
    // Written at once, so that the old value isn't seen until the tween first moves. For tint
    // tweens this also looks up the components: once it has found some, graphics added afterwards
    // are left out.
    tween.Write(*tween.from);
  });
  return *this;
}
Tween& Tween::Relative() {
  ChangeValue(state_.get(), [](ValueTween& tween) { tween.relative = true; });
  return *this;
}
Tween& Tween::Snapped() {
  ChangeValue(state_.get(), [](ValueTween& tween) { tween.snapped = true; });
  return *this;
}
Tween& Tween::InRealTime() {
  // Makes RunningTweens go by real time, and go on while the time scale is 0. It looks only at the
  // outermost tween, so inside a sequence the flag of the sequence counts.
  if (state_) state_->realTime = true;
  return *this;
}
Tween& Tween::SetOwner(Object* owner) {
  if (!state_) return *this;
  state_->owner = owner;
  // Set even when `owner` is null, which keeps "an owner was named" apart from "there is no
  // owner".
  state_->owned = true;
  return *this;
}
Tween& Tween::SetName(std::string_view name) {
  if (state_) state_->name = name;
  return *this;
}
Tween& Tween::Hook(HookKind kind, Action then) {
  // Hooks add up: a second OnComplete joins the first and doesn't replace it.
  if (state_) state_->hooks.emplace_back(kind, std::move(then));
  return *this;
}

// ---- while it lives ----

void Tween::Play() {
  if (state_) state_->paused = false;
}
void Tween::Pause() {
  if (state_) state_->paused = true;
}
void Tween::Restart() {
  if (!state_) return;
  state_->Restart();
  // Counts as made in this frame, so that RunningTweens adds no time to it until the next one.
  // Otherwise a tween restarted before the tweens move would skip its first stretch by a whole
  // frame's time.
  state_->madeInFrame = Time::frame();
}
void Tween::Kill() {
  if (state_) state_->Kill();
}
void Tween::Complete() {
  if (state_) state_->Complete();
}
bool Tween::active() const {
  return state_ && state_->active();
}
bool Tween::playing() const {
  return active() && !state_->paused;
}
float Tween::duration() const {
  // The total includes the delay, which is taken off here: a total of 2 with a delay of 0.5 gives
  // 1.5.
  return state_ ? static_cast<float>(state_->total() - state_->delay) : 0;
}

void Tween::KillAll(const Object* target, std::string_view name) {
  RunningTweens::Any([&](TweenState& tween) {
    if (tween.Is(target, name)) tween.Kill();
    // Answering false keeps the search going; true would stop it after the first match. Tweens
    // inside sequences are visited as well.
    return false;
  });
}
void Tween::CompleteAll(const Object* target, std::string_view name) {
  // Completing can run hooks that start new tweens. They join the end of the same list, so this
  // pass visits them too and completes those that match.
  RunningTweens::Any([&](TweenState& tween) {
    if (tween.Is(target, name)) tween.Complete();
    return false;
  });
}
bool Tween::IsTweening(const Object* target, std::string_view name) {
  return RunningTweens::Any(
      [&](TweenState& tween) { return tween.Is(target, name) && tween.active(); });
}

// ---- sequences ----

Sequence::Sequence(Object* owner)
    : Tween(RunningTweens::Start(std::make_shared<SequenceState>(owner))) {}

// `place` is an int because the header doesn't know SequenceState; it must hold one of its Place
// values. An ended tween or sequence leaves everything as it was.
Sequence& Sequence::Add(int place, Tween tween, float at) {
  if (!active() || !tween.active()) return *this;
  // From now on RunningTweens neither moves this tween nor keeps it in its list, and the sequence
  // holds it instead. Without the flag it would be moved by both.
  tween.state_->inSequence = true;
  static_cast<SequenceState&>(*state_).Add(static_cast<SequenceState::Place>(place), tween.state_,
                                           at);
  return *this;
}
Sequence& Sequence::Append(Tween tween) {
  return Add(SequenceState::kAppend, std::move(tween));
}
Sequence& Sequence::Join(Tween tween) {
  return Add(SequenceState::kJoin, std::move(tween));
}
Sequence& Sequence::Insert(float at, Tween tween) {
  return Add(SequenceState::kInsert, std::move(tween), at);
}
Sequence& Sequence::Wait(float seconds) {
  // The pause belongs to the sequence's own target, and is a tween in the row like the others, so
  // what is appended next begins after it.
  return Append(Delay(state_->target, seconds, nullptr));
}
Sequence& Sequence::AppendCall(Action then) {
  // A call is a delay of no length whose completion runs it. It takes its place in the row without
  // making the sequence longer.
  return Append(Delay(state_->target, 0, std::move(then)));
}
