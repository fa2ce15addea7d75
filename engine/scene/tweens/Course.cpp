#include "engine/data/Random.h"
#include "engine/scene/tweens/ValueTween.h"

#include <numbers>

namespace {

constexpr float kCoursePi = std::numbers::pi_v<float>;

struct ShortestTurnCourse final : Course {
  Values At(const Values& start, const Values& end, float t) const override {
    return start.number() + std::remainder(end.number() - start.number(), 360.f) * t;
  }
};

struct PunchCourse final : Course {
  PunchCourse(const Values& strength, int swings, float elasticity)
      : strength(strength), swings(swings), elasticity(elasticity) {}
  Values At(const Values& start, const Values&, float t) const override {
    const float out = std::sin(kCoursePi * t * static_cast<float>(swings)) * (1 - t);
    return Lerp(start, start + strength, out < 0 ? out * elasticity : out);
  }
  Values strength;
  int swings;
  float elasticity;
};

// Wanders from offset to offset.
struct ShakeCourse final : Course {
  explicit ShakeCourse(int swings) : offsets(static_cast<size_t>(swings) + 1) {}
  void Fill(Shaking shaking, auto offset) {
    for (size_t i = 1; i + 1 < offsets.size(); ++i) {
      const float calm = static_cast<float>(i - 1) / static_cast<float>(offsets.size());
      offsets[i] = offset(i) * (shaking == Shaking::kFading ? 1 - calm : 1);
    }
  }
  Values At(const Values& start, const Values&, float t) const override {
    const float place = std::clamp(t, 0.f, 1.f) * static_cast<float>(offsets.size() - 1);
    const size_t index = std::min(static_cast<size_t>(place), offsets.size() - 2);
    const float between = Apply(Ease::kInOutSine, place - static_cast<float>(index));
    return start + Lerp(offsets[index], offsets[index + 1], between);
  }
  std::vector<Vec2> offsets;  // the first and the last stay zero
};

struct JumpCourse final : Course {
  JumpCourse(float height, int count) : height(height), count(static_cast<float>(count)) {}
  Values At(const Values& start, const Values& end, float t) const override {
    const float jump = t * count - std::floor(t * count);
    return Lerp(start, end, t) + Vec2{0, height * 4 * jump * (1 - jump)};
  }
  float height, count;
};

// A line through all points, walked at an even pace.
struct LineCourse : Course {
  struct Step {
    Vec2 point;
    float way;  // from the start
  };

  explicit LineCourse(std::vector<Vec2> points) : corners(std::move(points)) {}

  void Begin(const Values& start, const Values& end) override {
    const Vec2 shift = end.point() - corners.back();  // of a path relative to its start
    for (Vec2& corner : corners) corner += shift;
    corners.insert(corners.begin(), start.point());
    steps = {{corners[0], 0}};
    for (size_t i = 0; i + 1 < corners.size(); ++i) Join(i);
  }

  virtual void Join(size_t i) { StepTo(corners[i + 1]); }  // a corner and the next
  void StepTo(Vec2 point) {
    steps.push_back({point, steps.back().way + point.DistanceTo(steps.back().point)});
  }

  Values At(const Values&, const Values&, float t) const override {
    const float way = std::clamp(t, 0.f, 1.f) * steps.back().way;
    const auto next = std::lower_bound(steps.begin() + 1, steps.end() - 1, way,
                                       [](const Step& step, float w) { return step.way < w; });
    const Step& last = *(next - 1);
    const float length = next->way - last.way;
    return Lerp(last.point, next->point, length > 0 ? (way - last.way) / length : 1);
  }

  std::vector<Vec2> corners;
  std::vector<Step> steps;
};

struct BentLineCourse final : LineCourse {
  using LineCourse::LineCourse;

  // From one corner to the next, leaving and arriving in the direction of their neighbours.
  void Join(size_t i) override {
    constexpr int kSteps = 24;
    const Vec2 a = corners[i], b = corners[i + 1];
    const Vec2 leave = (b - corners[i ? i - 1 : 0]) / 2;
    const Vec2 arrive = (corners[std::min(i + 2, corners.size() - 1)] - a) / 2;
    for (int step = 1; step <= kSteps; ++step) {
      const float u = static_cast<float>(step) / kSteps, rest = 1 - u;
      const Vec2 point = a * (rest * rest * (1 + 2 * u)) + b * (u * u * (3 - 2 * u)) +
                         leave * (u * rest * rest) - arrive * (u * u * rest);
      StepTo(point);
    }
  }
};

}  // namespace

std::unique_ptr<Course> Course::ShortestTurn() {
  return std::make_unique<ShortestTurnCourse>();
}

std::unique_ptr<Course> Course::Punch(const Values& strength, int swings, float elasticity) {
  return std::make_unique<PunchCourse>(strength, std::max(swings, 1),
                                       std::clamp(elasticity, 0.f, 1.f));
}

std::unique_ptr<Course> Course::Shake(Vec2 strength, int swings, Shaking shaking) {
  auto course = std::make_unique<ShakeCourse>(std::max(swings, 2));
  // Each swing goes roughly back through the middle, or a shake would look like a drift.
  const bool oneAxis = strength.x == 0 || strength.y == 0;
  float angle = Random().FloatFromTo(0, 2 * kCoursePi);
  course->Fill(shaking, [&](size_t i) {
    if (oneAxis) return strength * ((i % 2 ? 1 : -1) * Random().FloatFromTo(0.5f, 1));
    angle += kCoursePi * Random().FloatFromTo(0.5f, 1.5f);
    return Vec2{std::cos(angle), std::sin(angle)} * strength;
  });
  return course;
}

std::unique_ptr<Course> Course::Jumps(float height, int count) {
  return std::make_unique<JumpCourse>(height, std::max(count, 1));
}

std::unique_ptr<Course> Course::BentLine(std::vector<Vec2> points) {
  return std::make_unique<BentLineCourse>(std::move(points));
}

std::unique_ptr<Course> Course::StraightLine(std::vector<Vec2> points) {
  return std::make_unique<LineCourse>(std::move(points));
}
