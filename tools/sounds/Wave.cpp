/*
 * Sine and PowerOfTwo sum short series after bringing their argument into a small range, and Noise
 * shuffles the bits of its state. Filter keeps its memory between calls, so samples must go
 * through it in order.
 */
#include "tools/sounds/Wave.h"

#include <algorithm>
#include <cmath>

double Sine(double turns) {
  double x = turns - std::floor(turns + 0.5);
  // Folding into a quarter turn to either side lets a short series do: 0.4 turns becomes 0.1, with
  // the same sine.
  if (x > 0.25) x = 0.5 - x;
  if (x < -0.25) x = -0.5 - x;
  double a = x * 6.283185307179586;
  double s = a * a;
  constexpr double k3 = 1.0 / 6, k5 = 1.0 / 20, k7 = 1.0 / 42, k9 = 1.0 / 72, k11 = 1.0 / 110;
  return a * (1 - s * k3 * (1 - s * k5 * (1 - s * k7 * (1 - s * k9 * (1 - s * k11)))));
}

double PowerOfTwo(double exponent) {
  double whole = std::floor(exponent);
  double x = (exponent - whole) * 0.6931471805599453;
  double sum = 1, term = 1;
  for (int i = 1; i <= 14; ++i) {
    term *= x / i;
    sum += term;
  }
  return std::ldexp(sum, static_cast<int>(whole));
}

double Noise::Next() {
  state_ ^= state_ << 13;
  state_ ^= state_ >> 17;
  state_ ^= state_ << 5;
  return state_ / 2147483648.0 - 1;
}

double Filter::Low(double input, double cutoff, double rate) {
  Step(input, cutoff, rate);
  return low_;
}

double Filter::High(double input, double cutoff, double rate) {
  Step(input, cutoff, rate);
  return high_;
}

void Filter::Step(double input, double cutoff, double rate) {
  // The slope, a tangent, is worked out again only when the cutoff moves. Holding the cutoff to
  // 0.45 of the rate keeps it finite.
  if (cutoff != cutoff_) {
    double half = std::min(cutoff / rate, 0.45) / 2;
    slope_ = Sine(half) / Sine(half + 0.25);
    cutoff_ = cutoff;
  }
  constexpr double kDamping = 1.4;
  high_ = (input - (kDamping + slope_) * memory1_ - memory2_) / (1 + slope_ * (kDamping + slope_));
  band_ = slope_ * high_ + memory1_;
  memory1_ = slope_ * high_ + band_;
  low_ = slope_ * band_ + memory2_;
  memory2_ = slope_ * band_ + low_;
}
