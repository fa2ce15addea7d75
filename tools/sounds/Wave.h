// The arithmetic beneath every sound. It uses nothing but plain sums and products, never the
// maths library, so that a sound comes out the same, bit for bit, on every machine.
#pragma once

#include <cstdint>

// The sine of an angle given in whole turns.
double Sine(double turns);

double PowerOfTwo(double exponent);

// A fixed sequence of numbers from -1 to 1.
class Noise {
 public:
  explicit Noise(uint32_t seed) : state_(seed * 2654435761u + 1) {}
  double Next();

 private:
  uint32_t state_;
};

// A gentle filter of second order that lets pass what lies below, or above, a frequency.
class Filter {
 public:
  double Low(double input, double cutoff, double rate);
  double High(double input, double cutoff, double rate);

 private:
  void Step(double input, double cutoff, double rate);

  double low_ = 0, band_ = 0, high_ = 0;
  double memory1_ = 0, memory2_ = 0;
  double cutoff_ = 0, slope_ = 0;
};
