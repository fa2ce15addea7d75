// Runs the program on small folders of drawings and reads what it wrote.

#include <SDL_image.h>
#include <array>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <map>
#include <sstream>
#include <unistd.h>

namespace fs = std::filesystem;

namespace {

std::string ReadFile(const fs::path& file) {
  std::ifstream in(file, std::ios::binary);
  return {std::istreambuf_iterator<char>(in), {}};
}

struct Sprite {
  SDL_Surface* page;
  int x, y, w, h, left, bottom, right, top;

  // Red, green, blue, alpha. The place may lie outside the sprite.
  std::array<int, 4> At(int dx, int dy) const {
    const auto* row = static_cast<const uint8_t*>(page->pixels) + (y + dy) * page->pitch;
    const uint8_t* pixel = row + (x + dx) * 4;
    return {pixel[0], pixel[1], pixel[2], pixel[3]};
  }
};

class AtlasProgram : public testing::Test {
 protected:
  void SetUp() override {
    fs::remove_all(folder);
    Draw("../shared", "", R"(<linearGradient id="warm"><stop stop-color="#ff8000"/></linearGradient>
                             <linearGradient id="cold"><stop stop-color="#0080ff"/></linearGradient>)");
  }
  void TearDown() override {
    for (SDL_Surface* page : pages) SDL_FreeSurface(page);
    fs::remove_all(folder);
  }

  void Draw(const std::string& name, const std::string& attributes, const std::string& content) {
    const fs::path file = folder / "art/test" / (name + ".svg");
    fs::create_directories(folder / "art/test");
    fs::create_directories(file.parent_path());
    std::ofstream(file) << "<svg xmlns=\"http://www.w3.org/2000/svg\" " << attributes << ">"
                        << content << "</svg>";
  }
  bool Build(const std::string& out = "out", const std::string& cache = "cache") {
    const std::string command = std::string(ATLAS_PROGRAM) + " " + (folder / "art").string() +
                                " test " + (folder / out).string() + " " +
                                (folder / cache).string() + " 2> " + (folder / "errors").string();
    return std::system(command.c_str()) == 0;
  }
  std::map<std::string, Sprite> Read(const std::string& atlas) {
    std::map<std::string, Sprite> sprites;
    std::ifstream in(folder / "out" / atlas);
    for (std::string line, kind, name; std::getline(in, line);) {
      std::istringstream words(line);
      words >> kind >> name;
      if (kind == "page") {
        SDL_Surface* page = IMG_Load((folder / "out" / name).c_str());
        EXPECT_TRUE(page) << name;
        pages.push_back(SDL_ConvertSurfaceFormat(page, SDL_PIXELFORMAT_RGBA32, 0));
        SDL_FreeSurface(page);
        int width, height;
        words >> width >> height;
        EXPECT_EQ(std::pair(width, height), std::pair(pages.back()->w, pages.back()->h));
        continue;
      }
      Sprite s{pages.back()};
      words >> s.x >> s.y >> s.w >> s.h >> s.left >> s.bottom >> s.right >> s.top;
      EXPECT_TRUE(words) << line;
      sprites[name] = s;
    }
    return sprites;
  }

  const fs::path folder = fs::temp_directory_path() / ("atlas-test-" + std::to_string(getpid()));
  std::vector<SDL_Surface*> pages;
};

using Pixel = std::array<int, 4>;

TEST_F(AtlasProgram, DrawsEverySpriteAtBothSizes) {
  Draw("box", R"(width="40" height="20" data-slice="10 4 12 6")",
       R"(<rect width="40" height="20" fill="#00ff00"/>)");
  Draw("deep/dot", R"(width="30" height="30" data-variants="warm cold")",
       R"(<rect width="30" height="30" fill='url(#{})'/>)");
  ASSERT_TRUE(Build()) << ReadFile(folder / "errors");

  for (const int size : {2, 1}) {  // pixels for two design units
    auto sprites = Read(size == 2 ? "test.atlas" : "test@half.atlas");
    ASSERT_EQ(sprites.size(), 3u);
    const Sprite& box = sprites["test/box"];
    EXPECT_EQ(std::pair(box.w, box.h), std::pair(20 * size, 10 * size));
    EXPECT_EQ((std::array{box.left, box.bottom, box.right, box.top}),
              (std::array{5 * size, 2 * size, 6 * size, 3 * size}));
    EXPECT_EQ(box.At(3, 3), (Pixel{0, 255, 0, 255}));
    EXPECT_EQ(box.At(-1, -1), (Pixel{0, 255, 0, 255})) << "its edge goes on around it";
    EXPECT_EQ(box.At(box.w, box.h), (Pixel{0, 255, 0, 255}));
    EXPECT_EQ(sprites["test/deep/dot-warm"].At(3, 3), (Pixel{255, 128, 0, 255}));
    EXPECT_EQ(sprites["test/deep/dot-cold"].At(3, 3), (Pixel{0, 128, 255, 255}));
  }
}

TEST_F(AtlasProgram, SoftGradientsHaveNoSteps) {
  constexpr int kHeight = 1000, kFrom = 0x20, kTo = 0x2a, kRows = 20;
  Draw("sky", R"(width="4" height="1000" data-soft="true")",
       R"(<linearGradient id="g" x2="0" y2="1"><stop stop-color="#202020"/>
            <stop offset="1" stop-color="#2a2a2a"/></linearGradient>
          <rect width="4" height="1000" fill='url(#g)'/>)");
  ASSERT_TRUE(Build()) << ReadFile(folder / "errors");
  const Sprite sky = Read("test.atlas")["test/sky"];
  // Away from the ends, a few rows together have the colour that they should have.
  for (int y = 100; y < kHeight - 100; y += kRows) {
    double sum = 0;
    for (int row = 0; row < kRows; ++row) sum += sky.At(1, y + row)[0];
    EXPECT_NEAR(sum / kRows, kFrom + (kTo - kFrom) * (y + kRows / 2.0) / kHeight, 0.15) << y;
  }
}

TEST_F(AtlasProgram, SpreadsManySpritesOverPages) {
  // More than one page can hold, each in a colour of its own, so that an overlap shows.
  for (int i = 0; i < 40; ++i) {
    const int width = 300 + i * 17 % 200, height = 300 + i * 29 % 300;
    char color[8];
    std::snprintf(color, sizeof color, "#%02x80ff", i * 6);
    Draw("sprite" + std::to_string(i),
         "width=\"" + std::to_string(width) + "\" height=\"" + std::to_string(height) + "\"",
         "<rect width=\"100%\" height=\"100%\" fill=\"" + std::string(color) + "\"/>");
  }
  ASSERT_TRUE(Build()) << ReadFile(folder / "errors");
  const auto sprites = Read("test.atlas");
  EXPECT_EQ(sprites.size(), 40u);
  EXPECT_GT(pages.size(), 1u);
  for (SDL_Surface* page : pages) EXPECT_LE(std::max(page->w, page->h), 2048);
  for (const auto& [name, sprite] : sprites) {
    const Pixel color{std::stoi(name.substr(11)) * 6, 128, 255, 255};
    for (const auto& [x, y] : {std::pair(-1, -1),
                               {sprite.w, -1},
                               {-1, sprite.h},
                               {sprite.w, sprite.h},
                               {sprite.w / 2, sprite.h / 2}})
      EXPECT_EQ(sprite.At(x, y), color) << name << " at " << x << ", " << y;
  }
}

TEST_F(AtlasProgram, SameDrawingsGiveTheSameBytes) {
  for (const char* name : {"a", "b", "c", "d"})
    Draw(name, R"(width="50" height="50")",
         R"(<circle cx="25" cy="25" r="20" fill='url(#warm)'/>)");
  ASSERT_TRUE(Build("out", "cache"));
  ASSERT_TRUE(Build("again", "other"));
  for (const char* file : {"test.atlas", "test-1.png", "test@half.atlas", "test@half-1.png"}) {
    EXPECT_FALSE(ReadFile(folder / "out" / file).empty()) << file;
    EXPECT_TRUE(ReadFile(folder / "out" / file) == ReadFile(folder / "again" / file)) << file;
  }
}

TEST_F(AtlasProgram, DrawsAgainWhatChanged) {
  const auto color = [&] { return Read("test.atlas")["test/box"].At(5, 5); };
  Draw("box", R"(width="20" height="20")", R"(<rect width="20" height="20" fill='url(#warm)'/>)");
  ASSERT_TRUE(Build());
  EXPECT_EQ(color(), (Pixel{255, 128, 0, 255}));
  Draw("../shared", "",
       R"(<linearGradient id="warm"><stop stop-color="#ff0000"/></linearGradient>)");
  ASSERT_TRUE(Build());
  EXPECT_EQ(color(), (Pixel{255, 0, 0, 255}));
}

TEST_F(AtlasProgram, NamesTheDrawingThatCannotBeUsed) {
  const struct {
    const char *attributes, *content, *reason;
  } cases[] = {
      {R"(width="20" height="20")", "<rect", "cannot render"},
      {R"(width="20")", "", "a width and a height"},
      {R"(width="20" height="20")", "<text>PLAY</text>", "text"},
      {R"(width="20" height="20" data-slice="15 0 15 0")", "", "data-slice"},
      {R"(width="20" height="20" data-slice="5 5")", "", "data-slice"},
      {R"(width="3000" height="20")", "", "larger than a page"},
  };
  for (const auto& [attributes, content, reason] : cases) {
    Draw("odd", attributes, content);
    EXPECT_FALSE(Build()) << reason;
    const std::string errors = ReadFile(folder / "errors");
    EXPECT_NE(errors.find("test/odd"), std::string::npos) << errors;
    EXPECT_NE(errors.find(reason), std::string::npos) << errors;
    EXPECT_FALSE(fs::exists(folder / "out/test.atlas"));
  }
}

}  // namespace
