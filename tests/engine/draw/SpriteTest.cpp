/*
 * Draws parts of a small picture with three colours, so that the colour of a pixel tells which
 * part of the sprite landed there. The fixture cuts it into nine fields with borders of 10; the
 * tests add meshes in different ways, draw them with the sprite's texture and look at single
 * points. The last test reads sprites from an atlas file instead.
 */
#include "engine/data/Files.h"
#include "engine/data/Log.h"
#include "engine/draw/Atlas.h"
#include "engine/draw/Sprite.h"
#include "tests/engine/draw/Screen.h"

namespace {

// Red corners of 10, green edges, blue middle: 30 x 30 pixels.
Picture Frame() {
  Picture picture(30, 30);
  for (int y = 0; y < 30; ++y) {
    for (int x = 0; x < 30; ++x) {
      // Counts in how many directions the pixel lies in the middle third: (5, 15) gives 1, an
      // edge.
      const int middles = (x / 10 == 1) + (y / 10 == 1);
      picture.At(x, y) = middles == 0   ? Rgba(255, 0, 0)
                         : middles == 1 ? Rgba(0, 255, 0)
                                        : Rgba(0, 0, 255);
    }
  }
  return picture;
}

class SpriteTest : public Screen {
 protected:
  SpriteTest() {
    Sprite frame = *Sprite::Of(Texture::FromPicture(Frame()));
    frame.borders = {10, 10, 10, 10};
    sprite = std::make_shared<Sprite>(frame);
  }
  void Draw(const Mesh& mesh) { list.Add(mesh, {}, {}, sprite->texture); }
  SpriteRef sprite;
};

constexpr Rgba kRedPixel{255, 0, 0}, kGreenPixel{0, 255, 0}, kBluePixel{0, 0, 255},
    kNoPixel{0, 0, 0};

TEST_F(SpriteTest, SlicedCornersKeepTheirSize) {
  Mesh mesh;
  sprite->AddSliced(mesh, {0, 0, 200, 100});
  // Two borders of 10 do not fit into 10, so each corner gets 5 and no edge or middle is left.
  sprite->AddSliced(mesh, {300, 0, 10, 10});  // too small: the corners shrink
  Draw(mesh);
  Show();
  struct {
    float x, y;
    Rgba expected;
  } cases[] = {{5, 5, kRedPixel},      {195, 95, kRedPixel}, {25, 5, kGreenPixel},
               {100, 95, kGreenPixel}, {5, 50, kGreenPixel}, {25, 25, kBluePixel},
               {175, 75, kBluePixel},  {302, 2, kRedPixel},  {308, 8, kRedPixel}};
  for (const auto& c : cases) EXPECT_COLOR(At(c.x, c.y), c.expected) << c.x << ", " << c.y;
}

TEST_F(SpriteTest, TilesRepeatAndEndCut) {
  Mesh mesh;
  // Tiles start at 0, 30 and 60, the last cut after 15: x = 65 is its column 5, red, and x = 72
  // its column 12, green.
  sprite->AddTiled(mesh, {0, 0, 75, 30});
  Draw(mesh);
  Show();
  EXPECT_COLOR(At(45, 15), kBluePixel);
  EXPECT_COLOR(At(65, 5), kRedPixel);
  EXPECT_COLOR(At(72, 5), kGreenPixel);  // the third tile shows half
  EXPECT_COLOR(At(76, 5), kNoPixel);
}

TEST_F(SpriteTest, FillsShowTheirPartUnstretched) {
  using Fill = Sprite::Fill;
  // The points lie close to either side of the cut. Clockwise starts at the top and turns around
  // the middle (15, 15): 0.6 is 216 degrees, so (13, 2) at about 189 is shown and (2, 4) at about
  // 230 is not.
  struct {
    Fill fill;
    float amount;
    Vec2 shown, hidden;
  } cases[] = {
      {Fill::FromLeft, 0.5f, {14, 15}, {16, 15}},   {Fill::FromBottom, 0.2f, {15, 5}, {15, 7}},
      {Fill::Clockwise, 0.25f, {20, 20}, {10, 20}}, {Fill::Clockwise, 0.6f, {13, 2}, {2, 4}},
      {Fill::Clockwise, 0.95f, {2, 25}, {14, 28}},
  };
  float x = 0;
  Mesh mesh;
  for (const auto& c : cases) {
    sprite->AddFilled(mesh, {x, 0, 30, 30}, c.fill, c.amount);
    x += 40;
  }
  // An amount above 1 counts as full, and 0 adds nothing.
  sprite->AddFilled(mesh, {x, 0, 30, 30}, Fill::Clockwise, 2);
  sprite->AddFilled(mesh, {x + 40, 0, 30, 30}, Fill::Clockwise, 0);
  Draw(mesh);
  Show();
  x = 0;
  const Picture frame = Frame();
  for (const auto& c : cases) {
    SCOPED_TRACE(x / 40);
    // The frame counts rows from the top and the screen from below; that is no matter, as the
    // frame looks the same upside down.
    EXPECT_COLOR(At(x + c.shown.x, c.shown.y), frame.At(int(c.shown.x), int(c.shown.y)));
    EXPECT_COLOR(At(x + c.hidden.x, c.hidden.y), kNoPixel);
    x += 40;
  }
  // Near the end of the turn, at about 351 degrees, so only a full sprite shows it.
  EXPECT_COLOR(At(x + 13, 28), kGreenPixel);
  EXPECT_COLOR(At(x + 55, 15), kNoPixel);
}

TEST_F(SpriteTest, AtlasFindsSpritesAndSkipsNonsense) {
  ASSERT_TRUE(Frame().SavePng(testing::TempDir() + "draw-atlas-test.png"));
  ASSERT_TRUE(Files::Write(testing::TempDir() + "draw-atlas-test.atlas",
                           "page draw-atlas-test.png 30 30 0.5\n"
                           "sprite ui/tile 10 0 20 10 1 2 3 4\n"
                           "\n"
                           "sprite ui/outside 20 0 20 10 0 0 0 0\n"
                           "sprite ui/short 1 2\n"
                           "sprite ui/negative -5 0 9 9 0 0 0 0\n"
                           "sprite ui/corner 0 20 10 10 0 0 0 0\n"));
  Atlas atlas;
  {
    LogCapture log;
    EXPECT_TRUE(atlas.Load(testing::TempDir() + "draw-atlas-test.atlas"));
    EXPECT_FALSE(atlas.Load("/tmp/none.atlas"));
    // Three sprites are left out: one reaches past the page, one lacks numbers, one starts below
    // zero. The fourth warning is for the missing atlas; the empty line gives none.
    EXPECT_EQ(log.lines(LogLevel::Warning).size(), 4u);
  }
  // In order of name, not of the file.
  EXPECT_EQ(atlas.Names(), (std::vector<std::string>{"ui/corner", "ui/tile"}));
  EXPECT_EQ(atlas.Find("ui/outside"), nullptr);
  const SpriteRef tile = atlas.Find("ui/tile");
  ASSERT_TRUE(tile);
  // The page has 0.5 pixels a unit, so 20 x 10 pixels become 40 x 20 units, and the borders double
  // too.
  EXPECT_EQ(tile->size, (Vec2{40, 20}));
  EXPECT_EQ(tile->borders, (Borders{2, 4, 6, 8}));

  Mesh mesh;
  tile->AddPlain(mesh, {0, 0, 40, 20});
  list.Add(mesh, {}, {}, tile->texture);
  Show();
  // The sprite starts at column 10 of the frame: x = 5 shows column 12, an edge, and x = 35 column
  // 27, a corner.
  EXPECT_COLOR(At(5, 10), kGreenPixel);
  EXPECT_COLOR(At(35, 10), kRedPixel);
  Files::Remove(testing::TempDir() + "draw-atlas-test.png");
  Files::Remove(testing::TempDir() + "draw-atlas-test.atlas");
}

}  // namespace
