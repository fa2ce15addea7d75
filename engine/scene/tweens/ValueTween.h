#pragma once
// A tween that moves a value from a start to an end, straight or on some course between them. What
// the value belongs to is up to the classes derived from it, in Tween.cpp.

#include "engine/scene/tweens/TweenState.h"

#include <array>
#include <memory>
#include <optional>
#include <vector>

// Up to four numbers that move together.
struct Values {
  std::array<float, 4> v{};

  Values() = default;
  Values(float x, float y = 0) : v{x, y} {}
  Values(Vec2 p) : v{p.x, p.y} {}
  Values(const Color& c) : v{c.r, c.g, c.b, c.a} {}

  float number() const { return v[0]; }
  Vec2 point() const { return {v[0], v[1]}; }
  Color color() const { return {v[0], v[1], v[2], v[3]}; }
};
Values operator+(Values a, const Values& b);
Values Lerp(Values a, const Values& b, float t);

// Where a tween is between its start and its end; not asked at the two ends themselves.
struct Course {
  virtual ~Course() = default;
  virtual void Begin(const Values& start, const Values& end) { (void)start, (void)end; }
  virtual Values At(const Values& start, const Values& end, float t) const = 0;

  static std::unique_ptr<Course> ShortestTurn();  // of degrees
  static std::unique_ptr<Course> Punch(const Values& strength, int swings, float elasticity);
  static std::unique_ptr<Course> Shake(Vec2 strength, int swings, Shaking shaking);
  static std::unique_ptr<Course> Jumps(float height, int count);
  // The last point is the end.
  static std::unique_ptr<Course> BentLine(std::vector<Vec2> points);
  static std::unique_ptr<Course> StraightLine(std::vector<Vec2> points);
};

struct ValueTween : TweenState {
  ValueTween(Object* target, const Values& to, float seconds)
      : TweenState(target, seconds), to(to) {}

  virtual Values Read() = 0;
  virtual void Write(const Values& values) = 0;

  std::optional<Values> from;  // read when it begins, unless given
  Values to;
  bool relative = false, snapped = false;
  Ease ease = Ease::kOutQuad;
  Curve curve;  // instead of the ease, when it has points
  std::unique_ptr<Course> course;

 protected:
  void Begin() override;
  void Show(double part) override;

 private:
  Values At(float t) const;
};
