#pragma once
// How a movement speeds up and slows down: the usual eases by name, and curves drawn by hand.
// Tweens take them, and so does whatever else moves by itself.

#include "engine/data/Geometry.h"
#include "engine/data/Names.h"

#include <string>
#include <string_view>
#include <vector>

enum class Ease {
  kLinear,
  kInSine,
  kOutSine,
  kInOutSine,
  kInQuad,
  kOutQuad,
  kInOutQuad,
  kInCubic,
  kOutCubic,
  kInOutCubic,
  kInQuart,
  kOutQuart,
  kInOutQuart,
  kInQuint,
  kOutQuint,
  kInOutQuint,
  kInExpo,
  kOutExpo,
  kInOutExpo,
  kInCirc,
  kOutCirc,
  kInOutCirc,
  kInBack,
  kOutBack,
  kInOutBack,
  kInElastic,
  kOutElastic,
  kInOutElastic,
  kInBounce,
  kOutBounce,
  kInOutBounce,
};
// 0 at 0 and 1 at 1; Back and Elastic leave that range in between.
float Apply(Ease ease, float t);

template <>
struct EnumNames<Ease> {
  using enum Ease;
  static constexpr EnumName<Ease> kAll[] = {
      {kLinear, "Linear"},           {kInSine, "InSine"},
      {kOutSine, "OutSine"},         {kInOutSine, "InOutSine"},
      {kInQuad, "InQuad"},           {kOutQuad, "OutQuad"},
      {kInOutQuad, "InOutQuad"},     {kInCubic, "InCubic"},
      {kOutCubic, "OutCubic"},       {kInOutCubic, "InOutCubic"},
      {kInQuart, "InQuart"},         {kOutQuart, "OutQuart"},
      {kInOutQuart, "InOutQuart"},   {kInQuint, "InQuint"},
      {kOutQuint, "OutQuint"},       {kInOutQuint, "InOutQuint"},
      {kInExpo, "InExpo"},           {kOutExpo, "OutExpo"},
      {kInOutExpo, "InOutExpo"},     {kInCirc, "InCirc"},
      {kOutCirc, "OutCirc"},         {kInOutCirc, "InOutCirc"},
      {kInBack, "InBack"},           {kOutBack, "OutBack"},
      {kInOutBack, "InOutBack"},     {kInElastic, "InElastic"},
      {kOutElastic, "OutElastic"},   {kInOutElastic, "InOutElastic"},
      {kInBounce, "InBounce"},       {kOutBounce, "OutBounce"},
      {kInOutBounce, "InOutBounce"},
  };
};

// A drawn curve: points (time 0 to 1, value) in order of time, joined smoothly without swinging
// past them. In templates: "0 0, 0.4 1.2, 1 1".
class Curve {
 public:
  Curve() = default;
  Curve(std::vector<Vec2> points) : points_(std::move(points)) {}
  // The flash ease: all the way there, all the way back, and so on, `flashes` ways in all. An even
  // number ends where it began: Tween::Tint(lamp, white, 1).SetEase(Curve::Flash(2)).
  static Curve Flash(int flashes);
  float At(float t) const;
  const std::vector<Vec2>& points() const { return points_; }

 private:
  std::vector<Vec2> points_;
};
std::string ToText(const Curve& curve);
bool FromText(std::string_view text, Curve& curve);
