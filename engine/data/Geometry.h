#pragma once
// Points, rectangles and colours, as small values that everything from drawing to game code
// passes around. Lengths are design units (the screen is 1080 wide and 1920 high), y grows
// upwards, angles are degrees counted against the clock.

#include <algorithm>
#include <cmath>
#include <cstdint>

struct Vec2 {
  float x = 0, y = 0;

  constexpr Vec2 operator+(Vec2 o) const { return {x + o.x, y + o.y}; }
  constexpr Vec2 operator-(Vec2 o) const { return {x - o.x, y - o.y}; }
  constexpr Vec2 operator-() const { return {-x, -y}; }
  constexpr Vec2 operator*(Vec2 o) const { return {x * o.x, y * o.y}; }
  constexpr Vec2 operator*(float f) const { return {x * f, y * f}; }
  constexpr Vec2 operator/(float f) const { return {x / f, y / f}; }
  constexpr Vec2& operator+=(Vec2 o) { return *this = *this + o; }
  constexpr Vec2& operator-=(Vec2 o) { return *this = *this - o; }
  constexpr Vec2& operator*=(float f) { return *this = *this * f; }
  constexpr bool operator==(const Vec2&) const = default;

  float Length() const { return std::sqrt(x * x + y * y); }
  float DistanceTo(Vec2 o) const { return (*this - o).Length(); }
  Vec2 Normalised() const {
    const float length = Length();
    return length > 0 ? *this / length : Vec2{};
  }
};

inline constexpr Vec2 Lerp(Vec2 a, Vec2 b, float t) {
  return a + (b - a) * t;
}
inline constexpr float Lerp(float a, float b, float t) {
  return a + (b - a) * t;
}

// Lower left corner and size.
struct Rect {
  float x = 0, y = 0, w = 0, h = 0;

  constexpr float left() const { return x; }
  constexpr float right() const { return x + w; }
  constexpr float bottom() const { return y; }
  constexpr float top() const { return y + h; }
  constexpr Vec2 position() const { return {x, y}; }
  constexpr Vec2 size() const { return {w, h}; }
  constexpr Vec2 centre() const { return {x + w / 2, y + h / 2}; }
  constexpr bool Contains(Vec2 p) const {
    return p.x >= x && p.y >= y && p.x < x + w && p.y < y + h;
  }
  constexpr bool Overlaps(const Rect& o) const {
    return x < o.right() && o.x < right() && y < o.top() && o.y < top();
  }
  // The part that both cover; empty (no width and height) when they do not meet.
  constexpr Rect Intersection(const Rect& o) const {
    const float l = std::max(x, o.x), b = std::max(y, o.y);
    const float r = std::min(right(), o.right()), t = std::min(top(), o.top());
    return r > l && t > b ? Rect{l, b, r - l, t - b} : Rect{l, b, 0, 0};
  }
  constexpr bool operator==(const Rect&) const = default;
};

// Straight (not premultiplied) red, green, blue and alpha, each from 0 to 1.
struct Color {
  float r = 1, g = 1, b = 1, a = 1;

  static constexpr Color Hex(uint32_t rgb, float alpha = 1) {
    return {((rgb >> 16) & 255) / 255.f, ((rgb >> 8) & 255) / 255.f, (rgb & 255) / 255.f, alpha};
  }
  constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
  constexpr Color operator*(const Color& o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
  constexpr bool operator==(const Color&) const = default;
};

inline constexpr Color Lerp(const Color& a, const Color& b, float t) {
  return {Lerp(a.r, b.r, t), Lerp(a.g, b.g, t), Lerp(a.b, b.b, t), Lerp(a.a, b.a, t)};
}

// A transform of the plane: scale, turn and move in one.
struct Matrix {
  float a = 1, b = 0, c = 0, d = 1, x = 0, y = 0;  // (px, py) -> (a px + c py + x, b px + d py + y)

  constexpr Vec2 Apply(Vec2 p) const { return {a * p.x + c * p.y + x, b * p.x + d * p.y + y}; }
  // First `inner`, then this.
  constexpr Matrix operator*(const Matrix& inner) const {
    const Vec2 origin = Apply({inner.x, inner.y});
    return {a * inner.a + c * inner.b,
            b * inner.a + d * inner.b,
            a * inner.c + c * inner.d,
            b * inner.c + d * inner.d,
            origin.x,
            origin.y};
  }
  constexpr Matrix Inverse() const {
    const float det = a * d - b * c;
    if (det == 0) return {0, 0, 0, 0, 0, 0};
    const Matrix m{d / det, -b / det, -c / det, a / det, 0, 0};
    const Vec2 origin = m.Apply({-x, -y});
    return {m.a, m.b, m.c, m.d, origin.x, origin.y};
  }
  constexpr bool operator==(const Matrix&) const = default;
};
