/*
 * Draws the meshes of the shapes and measures them by their light, which finds both gaps and
 * places covered twice. Area draws one mesh alone, returns its size in pixels and leaves the
 * brightest value in a member, so that has to be read before the next call. Degenerate input is
 * only checked for finite corners.
 */
#include "engine/draw/Shapes.h"
#include "tests/engine/draw/Screen.h"

#include <numbers>

namespace {

constexpr float kPi = std::numbers::pi_v<float>;

class ShapesTest : public Screen {
 protected:
  // Draws in half-transparent white on black and adds up the light.
  float Area(const Mesh& mesh) {
    list.Begin(renderer->fit());
    list.Add(mesh, {}, {1, 1, 1, 0.5f});
    Show();
    double sum = 0;
    // One layer of half-transparent white gives 127.5, so the sum divided by that counts pixels,
    // with soft edges in part. Two layers would give about 191.
    brightest = 0;
    for (int i = 0; i < picture.width() * picture.height(); ++i) {
      sum += picture.data()[i].r;
      brightest = std::max<int>(brightest, picture.data()[i].r);
    }
    return static_cast<float>(sum / 127.5);
  }
  int brightest = 0;
};

TEST_F(ShapesTest, CoverTheirAreaOnce) {
  const Color white;
  const Vec2 corner[] = {{100, 100}, {300, 100}, {300, 300}};
  const Vec2 sharp[] = {{100, 100}, {400, 100}, {100, 200}};
  const Vec2 curve[] = {{100, 100}, {200, 130}, {300, 190}, {380, 280}, {430, 400}};
  // The lengths of the four pieces: the first goes 100 across and 30 up, which is 104.4.
  const float curveLength = 104.4f + 116.6f + 120.4f + 130;
  struct Case {
    const char* name;
    // A plain function pointer takes only lambdas without captures, which is why the points are
    // handed in.
    void (*add)(Mesh&, const Color&, std::span<const Vec2>);
    std::span<const Vec2> points;
    float area;
  };
  const auto line = [](Mesh& m, const Color& c, std::span<const Vec2> p) {
    Shapes::AddLine(m, p, {40, c}, {40, c});
  };
  // Lines are 40 wide, and their two round ends make one circle of radius 20. At the right-angled
  // corner the pieces share a square of 400, and a quarter circle fills the outside: 16000 + 1257
  // - 400 + 314 = 17171.
  const Case cases[] = {
      {"square",
       [](Mesh& m, const Color& c, auto) {
         Shapes::AddRoundedRect(m, {50, 50, 200, 100}, 0, c);
       },
       {},
       20000},
      {"rounded",
       [](Mesh& m, const Color& c, auto) {
         // The radius is cut to half of the shorter side, 50. The ends then form a circle, with
         // 100 x 100 between them.
         Shapes::AddRoundedRect(m, {50, 50, 200, 100}, 500, c);
       },
       {},
       10000 + kPi * 2500},
      {"circle",
       [](Mesh& m, const Color& c, auto) {
         Shapes::AddCircle(m, {200, 200}, 100, c);
       },
       {},
       kPi * 10000},
      {"ring",
       [](Mesh& m, const Color&, auto) {
         // The radius runs to the middle of the band: from 90 to 110, which is 4000 pi.
         Shapes::AddRing(m, {200, 200}, 100, 20);
       },
       {},
       2 * kPi * 2000},
      {"dot", line, std::span(corner, 1), kPi * 400},
      {"line with a corner", line, corner, 400 * 40 + kPi * 400 - (1 - kPi / 4) * 400},
      {"line with a sharp turn", line, sharp, 0},
      {"curve", line, curve, curveLength * 40 + kPi * 400},
  };
  for (const Case& c : cases) {
    Mesh mesh;
    c.add(mesh, white, c.points);
    const float area = Area(mesh);
    // The sharp turn has no area given; it is only checked for covering twice.
    if (c.area > 0) {
      EXPECT_NEAR(area / c.area, 1, 0.015) << c.name;
    }
    EXPECT_LE(brightest, 130) << c.name << " covers something twice";
  }
}

TEST_F(ShapesTest, DegenerateInputDrawsNothingBad) {
  Mesh mesh;
  // Equal points have no direction, and a line that turns straight back has no finite mitre; both
  // easily end in a division by zero.
  const Vec2 same[] = {{5, 5}, {5, 5}, {5, 5}}, back[] = {{0, 0}, {100, 0}, {0, 0}};
  Shapes::AddRoundedRect(mesh, {0, 0, 0, 10}, 3);
  const Shapes::LineLook look{.width = 10};
  Shapes::AddLine(mesh, {}, look, look);
  Shapes::AddLine(mesh, same, look, look);
  Shapes::AddLine(mesh, back, look, look);
  Shapes::AddRing(mesh, {}, 10, 0);
  for (const Vertex& vertex : mesh.vertices) {
    EXPECT_TRUE(std::isfinite(vertex.position.x) && std::isfinite(vertex.position.y));
  }
}

}  // namespace
