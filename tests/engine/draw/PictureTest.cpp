/*
 * Sends pictures through encoder and decoder and compares the pixels, then checks how damaged
 * input, cropping and scaling are handled. The small pictures come from one formula, so a wrong
 * pixel also shows where it came from. The tests that need a file share one path in the temp
 * folder and remove the file after use, so they must not run side by side in that folder.
 */
#include "engine/data/Files.h"
#include "engine/data/Log.h"
#include "engine/draw/PictureStrips.h"

#include <cstdio>
#include <gtest/gtest.h>

namespace {

std::string Path() {
  return testing::TempDir() + "picture.png";
}

// A failed save does not stop the test here: the bytes are then empty, and the caller's check of
// the decoded picture fails as well.
std::string Png(const Picture& picture) {
  EXPECT_TRUE(picture.SavePng(Path()));
  std::string bytes = Files::Read(Path()).value_or("");
  Files::Remove(Path());
  return bytes;
}

// Each pixel tells its place: (4, 2) becomes (160, 80, 7, 251). From column 7 or row 7 on, the
// products pass 255 and wrap, but alpha still differs from column to column.
Picture Pattern(int width, int height) {
  Picture picture(width, height);
  for (int y = 0; y < height; ++y) {
    for (int x = 0; x < width; ++x) {
      picture.At(x, y) = Rgba(uint8_t(x * 40), uint8_t(y * 40), 7, uint8_t(255 - x));
    }
  }
  return picture;
}

TEST(Picture, ComesBackFromPngAsItWas) {
  const Picture picture = Pattern(5, 3);
  const std::optional<Picture> read = Picture::Decode(Png(picture));
  ASSERT_TRUE(read);
  ASSERT_EQ(read->width(), 5);
  ASSERT_EQ(read->height(), 3);
  EXPECT_TRUE(std::equal(read->data(), read->data() + 15, picture.data()));
}

TEST(Picture, ComesBackFromQoiAsItWas) {
  // Runs, small and large steps of each colour, pixels seen before, alpha.
  Picture picture(300, 40);
  for (int y = 0; y < 40; ++y) {
    for (int x = 0; x < 300; ++x) {
      // Four bands of ten rows: equal pixels for 70 columns, steps of one, steps of five, and wild
      // jumps. 70 is more than the 62 pixels that one QOI run can hold.
      const int step = y < 10 ? x / 70 : y < 20 ? x : y < 30 ? x * 5 : x * x * 31;
      picture.At(x, y) =
          Rgba(uint8_t(step), uint8_t(step * (y % 3)), uint8_t(-step), uint8_t(y % 7 ? 255 : x));
    }
  }
  const std::string file =
      EncodeQoi(reinterpret_cast<const uint8_t*>(picture.data()), picture.width(), 40);
  const std::optional<Picture> read = Picture::Decode(file);
  ASSERT_TRUE(read);
  ASSERT_EQ(read->width(), 300);
  ASSERT_EQ(read->height(), 40);
  EXPECT_TRUE(std::equal(read->data(), read->data() + 300 * 40, picture.data()));

  ASSERT_TRUE(Files::Write(Path(), file));
  PictureStrips strips(Path());
  EXPECT_EQ(std::pair(strips.width(), strips.height()), std::pair(300, 40));
  // The strips come with premultiplied colours, the decoded picture does not, so this has to wait
  // until the comparison above is done.
  picture.Premultiply();
  // 40 rows make four strips of 9 and a last one of 4; after that Next gives an empty picture.
  for (int y = 0; y < 40; y += 9) {  // runs go on in the next one
    const Picture strip = strips.Next(9);
    ASSERT_EQ(strip.height(), std::min(9, 40 - y));
    EXPECT_TRUE(std::equal(strip.data(), strip.data() + 300 * strip.height(), &picture.At(0, y)));
  }
  EXPECT_TRUE(strips.Next(9).empty());
  Files::Remove(Path());
}

TEST(Picture, RefusesBadDataWithALogLine) {
  const std::string qoi =
      EncodeQoi(reinterpret_cast<const uint8_t*>(Pattern(40, 40).data()), 40, 40);
  const std::string png = Png(Pattern(40, 40));
  std::string huge = png;
  // In a PNG the width starts at byte 16 and the height at byte 20. The length 8 is given because
  // the text contains zero bytes, which would otherwise end it.
  huge.replace(16, 8, std::string("\0\0\x60\0\0\0\x60\0", 8));  // says 24576 x 24576
  const std::string jpeg("\xff\xd8\xff\xc0\x00\x11\x08\xff\xff\xff\xff\x03", 12);
  const std::string webp("RIFF\x20\0\0\0WEBPVP8X\x0a\0\0\0\0\0\0\0\xff\xff\xff\xff\xff\xff", 30);
  const std::pair<const char*, std::string> cases[] = {
      {"nothing", ""},
      {"text", "<svg width='9'/>"},
      {"cut PNG header", png.substr(0, 12)},
      {"cut PNG", png.substr(0, png.size() / 2)},
      {"cut QOI header", qoi.substr(0, 12)},
      {"cut QOI", qoi.substr(0, qoi.size() / 2)},
      {"huge PNG", huge},
      {"huge JPEG", jpeg},
      {"huge WebP", webp},
      {"JPEG without end", "\xff\xd8\xff\xff\xff\xff\xff\xff\xff\xff\xff\xff"},
  };
  for (const auto& [name, bytes] : cases) {
    // A new capture for each case, so that the log line of an earlier one cannot count for a later
    // one.
    LogCapture log;
    EXPECT_FALSE(Picture::Decode(bytes, "avatar")) << name;
    EXPECT_TRUE(log.Has("avatar")) << name;
  }
}

TEST(Picture, CropsToWhatIsThere) {
  const Picture picture = Pattern(6, 4);
  // Columns 4 to 13 are cut to 4 and 5, rows -1 to 1 to 0 and 1, which leaves 2 x 2.
  const Picture part = picture.Crop(4, -1, 10, 3);
  ASSERT_EQ(part.width(), 2);
  ASSERT_EQ(part.height(), 2);
  EXPECT_EQ(part.At(1, 1), picture.At(5, 1));
  EXPECT_TRUE(picture.Crop(6, 0, 3, 3).empty());
}

TEST(Picture, ScalingKeepsColoursBesideTransparentPixels) {
  Picture picture(8, 8, {0, 0, 0, 0});
  for (int y = 0; y < 8; ++y) {
    for (int x = 0; x < 4; ++x) picture.At(x, y) = {200, 100, 50, 255};
  }
  for (const int side : {2, 5, 31}) {
    const Picture scaled = picture.Scaled(side, side);
    int covered = 0;
    for (int x = 0; x < side; ++x) {
      const Rgba pixel = scaled.At(x, side / 2);
      covered += pixel.a;
      // Nearly clear pixels have too few steps of alpha to say much about their colour.
      if (pixel.a > 20) {
        EXPECT_NEAR(pixel.r, 200, 8) << side << " " << x;
      }
    }
    // Half of the width was opaque and has to stay so: for side 5 the alphas add up to 2.5 pixels,
    // give or take 0.25.
    EXPECT_NEAR(covered / 255.f, side / 2.f, side * 0.05f) << side;
  }
}

}  // namespace
