/*
 * Draws small scenes through the real renderer and checks single pixels of the screenshot, and in
 * places the number of draw calls. The fixture opens a hidden window of 1080 x 1920, where a
 * design unit is a pixel; a test fills the list, Show draws it and keeps the picture, and At reads
 * it with y counting up. Show leaves the list as it is, so a second Show draws the same again.
 * After a change of window or size the list has to begin anew with the new fit.
 */
#include "engine/data/Files.h"
#include "engine/data/Log.h"
#include "tests/engine/draw/Screen.h"

#include <SDL.h>

namespace {

using RendererTest = Screen;

constexpr Color kRed{1, 0, 0, 1}, kGreen{0, 1, 0, 1}, kBlue{0, 0, 1, 1};

TEST_F(RendererTest, BlendsAsNamed) {
  struct Case {
    Blend blend;
    Color color;
    Rgba expected;  // over (0.4, 0.4, 0.4)
  };
  // The background 0.4 is 102. Normal at half alpha gives 127.5 + 51 = 179 for red, Add at a
  // quarter gives 102 + 64 = 166. Multiply at half alpha goes only half of the way to the product:
  // red 0 leaves 51.
  const Case cases[] = {
      {Blend::Normal, {1, 0, 0, 1}, {255, 0, 0}},
      {Blend::Normal, {1, 0, 0, 0.5f}, {179, 51, 51}},
      {Blend::Add, {0.5f, 0, 0, 1}, {230, 102, 102}},
      {Blend::Add, {1, 0, 0, 0.25f}, {166, 102, 102}},
      {Blend::Multiply, {0.5f, 1, 0, 1}, {51, 102, 0}},
      {Blend::Multiply, {0, 1, 1, 0.5f}, {51, 102, 102}},
  };
  const TextureRef white = Texture::FromPicture(Picture(4, 4, {255, 255, 255, 255}));
  float x = 0;
  for (const Case& c : cases) {
    Fill({x, 0, 10, 10}, c.color, c.blend);
    // A white texture must change nothing, so this row has to look like the plain one below it.
    Fill({x, 20, 10, 10}, c.color, c.blend, white);
    x += 20;
  }
  Show({0.4f, 0.4f, 0.4f, 1});
  x = 5;
  for (const Case& c : cases) {
    EXPECT_COLOR(At(x, 5), c.expected);
    EXPECT_COLOR(At(x, 25), c.expected);
    x += 20;
  }
}

TEST_F(RendererTest, SoftPictureEdgesDoNotDarken) {
  // Transparent pixels are black in many files; none of that may bleed into the white ones.
  Picture picture(2, 1, {0, 0, 0, 0});
  picture.At(0, 0) = {255, 255, 255, 255};
  // White on white: whatever the clear black pixel adds to the soft edge would show as grey.
  Fill({0, 0, 100, 100}, {}, Blend::Normal, Texture::FromPicture(picture));
  Show({1, 1, 1, 1});
  for (float x = 0; x < 100; x += 5) EXPECT_COLOR(At(x, 50), 255, 255, 255);
}

TEST_F(RendererTest, JoinsCallsWithoutChangingWhatLiesAbove) {
  const TextureRef a = Texture::FromPicture(Picture(4, 4, {255, 255, 255, 255}));
  const TextureRef b = Texture::FromPicture(Picture(4, 4, {255, 255, 255, 255}));
  for (int i = 0; i < 60; ++i) {  // tiles with a letter each
    // The division is done in whole numbers and gives the row: tile 59 stands at (450, 250).
    const float x = i % 10 * 50.f, y = i / 10 * 50.f;
    Fill({x, y, 40, 40}, kRed, Blend::Normal, a);
    Fill({x + 10, y + 10, 20, 20}, kGreen, Blend::Normal, b);
  }
  Fill({0, 0, 20, 20}, kBlue, Blend::Normal, a);  // above one letter: has to wait for it
  Show();
  // All tiles, then all letters, then the blue square. Blue shares the texture of the tiles but
  // covers part of the first letter, so it cannot join their call. 60 tiles and 60 letters of two
  // triangles each, and two for blue, make 242.
  EXPECT_EQ(renderer->drawCalls(), 3);
  EXPECT_EQ(renderer->triangles(), 242);
  EXPECT_COLOR(At(15, 15), 0, 0, 255);
  EXPECT_COLOR(At(25, 25), 0, 255, 0);
  EXPECT_COLOR(At(475, 275), 0, 255, 0);
  EXPECT_COLOR(At(455, 255), 255, 0, 0);
}

TEST_F(RendererTest, PlainShapesGoAlongWithAPictureThatHasAWhitePoint) {
  Picture picture(8, 8, {0, 0, 255, 255});
  picture.At(7, 7) = {255, 255, 255, 255};
  const TextureRef texture = Texture::FromPicture(picture);
  // The middle of pixel (7, 7), so that filtering does not mix in the blue beside it.
  texture->SetWhite({7.5f / 8, 7.5f / 8});
  Mesh blue;
  blue.AddQuad({0, 0, 100, 100}, {0, 0, 0.5f, 0.5f});
  // The three shapes overlap, so their order must hold. Plain, textured, plain costs three calls,
  // unless the plain ones can take their white from the same texture.
  for (const int calls : {3, 1}) {  // the first time it is not on the card yet
    list.Begin(renderer->fit());
    Fill({0, 0, 200, 200}, kRed);
    list.Add(blue, {}, {}, texture);
    Fill({50, 50, 100, 100}, kGreen);
    Show();
    EXPECT_EQ(renderer->drawCalls(), calls);
    EXPECT_COLOR(At(25, 25), 0, 0, 255);
    EXPECT_COLOR(At(75, 75), 0, 255, 0);
    EXPECT_COLOR(At(175, 175), 255, 0, 0);
  }
}

TEST_F(RendererTest, ClipsNestAndTakeNothingFromTheirNeighbours) {
  // The matrix moves this clip to 50 to 150 both ways. The inner one allows 0 to 100 across, and
  // only what both allow is seen. The green square at 120 shows only if the first PopClip brings
  // back the outer clip alone.
  list.PushClip({0, 0, 100, 100}, {1, 0, 0, 1, 50, 50});
  list.PushClip({0, 0, 100, 1000}, {});
  Fill({0, 0, 500, 500}, kRed);  // seen from 50 to 100 across, 50 to 150 up
  list.PopClip();
  Fill({120, 120, 10, 10}, kGreen);
  list.PopClip();
  Fill({300, 300, 10, 10}, kBlue);
  Show();
  struct {
    float x, y;
    Rgba expected;
  } cases[] = {{49, 100, {0, 0, 0}},   {51, 51, {255, 0, 0}}, {99, 149, {255, 0, 0}},
               {101, 100, {0, 0, 0}},  {75, 151, {0, 0, 0}},  {125, 125, {0, 255, 0}},
               {305, 305, {0, 0, 255}}};
  for (const auto& c : cases) EXPECT_COLOR(At(c.x, c.y), c.expected) << c.x << ", " << c.y;
}

TEST_F(RendererTest, TurnsAndScalesWithTheMatrix) {
  Mesh mesh;
  mesh.AddQuad({0, 0, 10, 20});
  // A point (x, y) lands at (100 - 2y, 100 + 2x), so the quad covers 60 to 100 across and 100 to
  // 120 up.
  const Matrix quarterTurn{0, 2, -2, 0, 100, 100};  // and twice as large
  list.Add(mesh, quarterTurn, kRed);
  Show();
  EXPECT_COLOR(At(62, 118), 255, 0, 0);
  EXPECT_COLOR(At(98, 102), 255, 0, 0);
  EXPECT_COLOR(At(102, 102), 0, 0, 0);
  EXPECT_COLOR(At(90, 122), 0, 0, 0);
}

TEST_F(RendererTest, UpdatesPartOfATexture) {
  const TextureRef texture = Texture::FromPicture(Picture(100, 100, {255, 0, 0, 255}));
  Fill({0, 0, 100, 100}, {}, Blend::Normal, texture);
  Show();
  // Picture rows count from the top: columns 80 to 99 and rows 0 to 19 are left of it, on the
  // screen the upper right corner from 80 up. The Show before makes this a change to a texture
  // already in use.
  texture->Update(80, -10, Picture(50, 30, {0, 255, 0, 255}));  // reaches out at two sides
  Show();
  EXPECT_COLOR(At(90, 95), 0, 255, 0);
  EXPECT_COLOR(At(90, 70), 255, 0, 0);
  EXPECT_COLOR(At(70, 95), 255, 0, 0);
}

TEST_F(RendererTest, DrawsIntoATextureInTheMiddleOfAFrame) {
  const TextureRef target = Texture::Target(64, 32);
  // A target counts as lost until something is drawn into it.
  EXPECT_TRUE(target->lost());
  DrawList inside;
  inside.Begin(ScreenFit::For({64, 32}, {}, {64, 32}));
  Mesh corner;
  corner.AddQuad({0, 0, 32, 16});
  inside.Add(corner, {}, {1, 0, 0, 0.5f});

  Fill({100, 100, 64, 32}, {}, Blend::Normal, target);
  renderer->Begin({0, 0, 1, 1});
  // Has to come after Begin, to be in the middle of a frame, and before the list that shows the
  // target. The blue background must survive it.
  renderer->DrawInto(*target, inside);
  renderer->Draw(list);
  picture = renderer->Screenshot();
  EXPECT_FALSE(target->lost());
  EXPECT_COLOR(At(110, 105), 128, 0, 128);
  EXPECT_COLOR(At(150, 105), 0, 0, 255);
  EXPECT_COLOR(At(110, 125), 0, 0, 255);
  // Read gives rows from the top, so row 30 lies in the lower half where the red is, and the
  // colour comes back without alpha multiplied in.
  EXPECT_COLOR(renderer->Read(*target).At(5, 30), 255, 0, 0, 128);
}

TEST_F(RendererTest, TexturesComeBackAfterALoss) {
  const std::string path = testing::TempDir() + "draw-loss-test.png";
  ASSERT_TRUE(Picture(8, 8, {0, 255, 0, 255}).SavePng(path));
  const TextureRef kept = Texture::FromPicture(Picture(8, 8, {255, 0, 0, 255}));
  const TextureRef file = Texture::Load(path), target = Texture::Target(8, 8);
  Fill({0, 0, 10, 10}, {}, Blend::Normal, kept);
  Fill({20, 0, 10, 10}, {}, Blend::Normal, file);
  renderer->DrawInto(*target, {}, kBlue);
  Show();

  SDL_Event loss{};
  loss.type = SDL_RENDER_DEVICE_RESET;
  // The next Show has to deal with the loss. Textures from a picture or a file come back by
  // themselves; what was drawn into a target is gone, and lost() tells its owner to draw it again.
  SDL_PushEvent(&loss);
  Show();
  EXPECT_COLOR(At(5, 5), 255, 0, 0);
  EXPECT_COLOR(At(25, 5), 0, 255, 0);
  EXPECT_TRUE(target->lost());
  Files::Remove(path);
}

TEST_F(RendererTest, TexturesOutliveTheirWindow) {
  const TextureRef texture = Texture::FromPicture(Picture(8, 8, {255, 0, 0, 255}));
  Fill({0, 0, 10, 10}, {}, Blend::Normal, texture);
  Show();
  // The old renderer has to go first, so that current() can be seen to be empty before the next
  // one opens.
  renderer.reset();
  EXPECT_EQ(Renderer::current(), nullptr);
  renderer = Renderer::Open({.width = 540, .height = 960, .hidden = true});
  list.Begin(renderer->fit());
  Fill({0, 0, 100, 100}, {}, Blend::Normal, texture);
  Show();
  // This window has half a pixel per unit, and At takes pixels here: the square of 100 units ends
  // at 50.
  EXPECT_COLOR(At(45, 45), 255, 0, 0);
  EXPECT_COLOR(At(55, 45), 0, 0, 0);
}

TEST_F(RendererTest, WithoutACardALargeAreaShowsItsOwnPlaceOfALargeTexture) {
  renderer.reset();
  // The override beats a driver set from outside. It is taken back only after the first Begin, so
  // that later tests get their usual driver.
  SDL_SetHintWithPriority(SDL_HINT_RENDER_DRIVER, "software", SDL_HINT_OVERRIDE);
  renderer = Renderer::Open({.width = 1080, .height = 1920, .hidden = true});
  renderer->Begin();
  SDL_ResetHint(SDL_HINT_RENDER_DRIVER);
  list.Begin(renderer->fit());
  Picture large(1660, 1024, {0, 0, 255, 255});
  for (int y = 560; y < 600; ++y)
    for (int x = 1600; x < 1660; ++x) large.At(x, y) = {255, 255, 255, 255};
  // Ten pixels inside the white block on every side. Blue in the result would mean that another
  // part of the texture was shown.
  const Rect white{1610 / 1660.f, 570 / 1024.f, 20 / 1660.f, 10 / 1024.f};
  Mesh mesh;
  mesh.AddQuad({0, 0, 1080, 1200}, white);
  // Runs before the second quad is added, so that one stays yellow. Red grows from left to right:
  // 255 * 5 / 1080 gives 1 at x = 5.
  for (Vertex& corner : mesh.vertices)
    corner.color = corner.position.x > 0 ? Rgba{255, 0, 0, 255} : Rgba{0, 255, 0, 255};
  mesh.AddQuad({0, 1200, 1080, 720}, white, {255, 255, 0, 255});
  list.Add(mesh, {}, {}, Texture::FromPicture(large));
  Show();
  for (const float y : {10.f, 600.f, 1190.f}) {
    EXPECT_COLOR(At(5, y), 1, 254, 0);
    EXPECT_COLOR(At(540, y), 127, 128, 0);
    EXPECT_COLOR(At(1075, y), 254, 1, 0);
  }
  for (const float x : {5.f, 540.f, 1075.f}) EXPECT_COLOR(At(x, 1500), 255, 255, 0);
}

TEST_F(RendererTest, AMissingFileIsLoggedOnceAndDrawsNothing) {
  Fill({0, 0, 10, 10}, {}, Blend::Normal, Texture::LoadLater("/tmp/no-such-picture.png", 8, 8));
  // Starts after the texture was asked for, so the one warning has to come from drawing; the
  // second Show must not repeat it.
  LogCapture log;
  Show();
  Show();
  EXPECT_COLOR(At(5, 5), 0, 0, 0);
  EXPECT_EQ(log.lines(LogLevel::Warning).size(), 1u);
}

TEST_F(RendererTest, FollowsItsSize) {
  renderer->Resize(300, 400);
  EXPECT_EQ(renderer->fit().pixels, (Vec2{300, 400}));
  list.Begin(renderer->fit());
  // The visible area is wider than the design in this shape, so only filling all of it reaches
  // both corners.
  Fill(renderer->fit().visible, kGreen);
  Show();
  ASSERT_EQ(picture.width(), 300);
  EXPECT_COLOR(At(0, 0), 0, 255, 0);
  EXPECT_COLOR(At(299, 399), 0, 255, 0);
}

}  // namespace
