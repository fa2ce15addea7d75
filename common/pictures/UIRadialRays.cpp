/*
 * Builds light effects from coloured quads. The sunburst first lays a ring of glow wedges around
 * the origin, then puts three strips for each ray over them: a solid middle and two edges that
 * fade out. Both graphics use AddQuad, which expects the two far corners before the two near ones.
 */
#include "common/pictures/UIRadialRays.h"

#include "engine/draw/Shapes.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"

#include <numbers>

const bool UIRadialRays::described_ = [] {
  Describe<UIRadialRays, Graphic>("UIRadialRays")
      .Field("innerColor", &UIRadialRays::innerColor_)
      .Field("outerColor", &UIRadialRays::outerColor_)
      .Field("innerGlowColor", &UIRadialRays::innerGlowColor_)
      .Field("rayCount", &UIRadialRays::rayCount_)
      .Field("rotation", &UIRadialRays::rotation_)
      .Field("innerGlowRadius", &UIRadialRays::innerGlowRadius_);
  return true;
}();
const bool BasicRay::described_ = [] {
  Describe<BasicRay, Graphic>("BasicRay")
      .Field("innerColor", &BasicRay::innerColor_)
      .Field("outerColor", &BasicRay::outerColor_)
      .Field("shrinkSource", &BasicRay::shrinkSource_);
  return true;
}();

// Far left, far right, near right, near left, as the light falls; the texture upright on it.
static void AddQuad(Mesh& mesh, const Vec2 (&corners)[4], const Color (&colors)[4], float left = 0,
                    float right = 1) {
  const Vec2 uv[] = {{left, 0}, {right, 0}, {right, 1}, {left, 1}};
  // The mesh may hold earlier quads, so the triangles count from here.
  const int first = static_cast<int>(mesh.vertices.size());
  for (int i = 0; i < 4; ++i) mesh.vertices.push_back({corners[i], colors[i], uv[i]});
  mesh.AddTriangle(first, first + 1, first + 2);
  mesh.AddTriangle(first, first + 2, first + 3);
}

static Vec2 At(float radians, float radius) {
  return Vec2{std::cos(radians), std::sin(radians)} * radius;
}

void UIRadialRays::Build(Mesh& mesh, const Rect& rect) {
  // The count is a divisor below.
  if (rayCount_ <= 0) return;
  constexpr float kRadians = std::numbers::pi_v<float> / 180, kHeart = 5;
  const float size = std::min(rect.w, rect.h), left = object()->pivot().x * size;
  // 16 rays stand 22.5 degrees apart. Each reaches a quarter of that, 5.625 degrees, to either
  // side of its middle, so rays and gaps are equally wide.
  const float step = 360 * kRadians / static_cast<float>(rayCount_), quarter = step / 4;
  const float turned = rotation_ * kRadians;

  // Lengths below 0 put each piece opposite its angle.
  const float rim = -left * innerGlowRadius_;
  const Color faded = innerGlowColor_.WithAlpha(0);
  for (int i = 0; i < rayCount_; ++i) {
    const float angle = step * static_cast<float>(i) - quarter + turned;
    // Both near corners lie in the origin, so the quad closes to a triangle. The wedges are a full
    // step wide and together make a closed disc.
    AddQuad(mesh, {At(angle, rim), At(angle + step, rim), {}, {}},
            {faded, faded, innerGlowColor_, innerGlowColor_});
  }

  // With the pivot in the middle and a size of 200, these are -100 and -5: rays run from 5 to 100
  // away from the origin.
  const float outer = -left, inner = size / 2 - kHeart - left;
  // How far the edges of a ray fade on either side, as an angle at that length.
  const auto soft = [quarter](float length) {
    // A width divided by the radius is its angle, so the fade looks equally wide along the ray.
    // The lower bound of 1 avoids a division by 0. The cap of a quarter step keeps a fade from
    // crossing the ray's middle or reaching into the next ray's.
    return std::min(Shapes::kSoftEdge / 2 / std::max(std::abs(length), 1.f), quarter);
  };
  for (int i = 0; i < rayCount_; ++i) {
    const float middle = step * static_cast<float>(i) + turned;
    struct Edge {
      float side, fade, alpha, u;
    };
    // The edges in order across the ray: clear, solid, solid, clear. As u changes only between the
    // two solid ones, the texture spans the middle strip and the fading strips repeat its border.
    constexpr Edge kEdges[] = {{-1, -1, 0, 0}, {-1, 1, 1, 0}, {1, -1, 1, 1}, {1, 1, 0, 1}};
    for (int e = 0; e < 3; ++e) {
      const Edge &a = kEdges[e], &b = kEdges[e + 1];
      const auto corner = [&](const Edge& edge, float length) {
        return At(middle + edge.side * quarter + edge.fade * soft(length), length);
      };
      const auto shade = [](const Color& color, float alpha) {
        return color.WithAlpha(color.a * alpha);
      };
      // The far end takes the outer colour and the near end the inner one; alpha varies only
      // across the ray.
      AddQuad(mesh, {corner(a, outer), corner(b, outer), corner(b, inner), corner(a, inner)},
              {shade(outerColor_, a.alpha), shade(outerColor_, b.alpha),
               shade(innerColor_, b.alpha), shade(innerColor_, a.alpha)},
              a.u, b.u);
    }
  }
}

void BasicRay::Build(Mesh& mesh, const Rect& rect) {
  // At 0.5 on a width of 100, half is 25: the bottom is 50 wide and centred.
  const float middle = rect.centre().x, half = (1 - shrinkSource_) * rect.w / 2;
  AddQuad(mesh,
          {{rect.left(), rect.top()},
           {rect.right(), rect.top()},
           {middle + half, rect.bottom()},
           {middle - half, rect.bottom()}},
          {outerColor_, outerColor_, innerColor_, innerColor_});
}
