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

// One line of an atlas: the place on the page in pixels, then the slice borders in the order of
// the file. The page belongs to the fixture's `pages` and is gone after TearDown.
struct Sprite {
  SDL_Surface* page;
  int x, y, w, h, left, bottom, right, top;

  // Red, green, blue, alpha. The place may lie outside the sprite.
  std::array<int, 4> At(int dx, int dy) const {
    // Rows are pitch bytes apart, which may be more than the width times four. The four bytes per
    // pixel come from the conversion in Read.
    const auto* row = static_cast<const uint8_t*>(page->pixels) + (y + dy) * page->pitch;
    const uint8_t* pixel = row + (x + dx) * 4;
    return {pixel[0], pixel[1], pixel[2], pixel[3]};
  }
};

// Each test works in a small project folder: Draw, Write and AddPicture fill it, Build runs the
// program on it, and Read loads an atlas from `out` and hands back its sprites by name. Surfaces
// loaded on the way gather in `pages` until TearDown.
class AtlasProgram : public testing::Test {
 protected:
  void SetUp() override {
    // The folder's name depends on the process id alone, so whatever an interrupted run left under
    // it has to go first.
    fs::remove_all(folder);
    // Lands beside the folder `test`, one level up. Tests expect warm as 255, 128, 0 and cold as
    // 0, 128, 255.
    Draw("../shared", "", R"(<linearGradient id="warm"><stop stop-color="#ff8000"/></linearGradient>
                             <linearGradient id="cold"><stop stop-color="#0080ff"/></linearGradient>)");
  }
  void TearDown() override {
    for (SDL_Surface* page : pages) SDL_FreeSurface(page);
    fs::remove_all(folder);
  }

  void Draw(const std::string& name, const std::string& attributes, const std::string& content) {
    const fs::path file = folder / "content/art/test" / (name + ".svg");
    // Must exist before the next line, since a name such as "../shared" leads through this folder
    // and back out.
    fs::create_directories(folder / "content/art/test");
    fs::create_directories(file.parent_path());
    std::ofstream(file) << "<svg xmlns=\"http://www.w3.org/2000/svg\" " << attributes << ">"
                        << content << "</svg>";
  }
  void Write(const std::string& path, const std::string& text) {
    fs::create_directories((folder / path).parent_path());
    std::ofstream(folder / path) << text;
  }
  // A picture of the set: its left half in one colour, painted through an id that all of them use.
  void AddPicture(const std::string& name, const std::string& color) {
    // The square of 64 by 64 fills the upper left quarter and `use` repeats it 64 lower, which
    // makes the left half. As the ids "a" and "b" are the same in each picture, two pictures in
    // one drawing would show the wrong colour if their ids got mixed up.
    Write("set/" + name + ".svg",
          R"(<svg width="128" height="128"><linearGradient id="a"><stop stop-color=")" + color +
              R"("/></linearGradient><path id="b" d="M0 0h64v64H0z" fill='url(#a)'/>
                 <use href="#b" y="64"/></svg>)");
  }
  // The second argument is one or more words for the shell: the cache folder, then the features to
  // leave out, as in "cache events/pond events/piggy".
  bool Build(const std::string& out = "out", const std::string& cacheAndLeftOut = "cache") {
    return Run("build " + out + " " + cacheAndLeftOut);
  }
  // Runs inside the folder, so all paths in the arguments are relative to it. What the program
  // prints is kept in `said` and `errors`, which each run overwrites. True only for an exit status
  // of zero.
  bool Run(const std::string& arguments) {
    const std::string command =
        "cd " + folder.string() + " && " ATLAS_PROGRAM " . set " + arguments + " >said 2>errors";
    return std::system(command.c_str()) == 0;
  }
  // Goes through the index line by line. A "page" line loads an image, and the lines after it
  // refer to that page, so a page has to come before its sprites. Each call adds to `pages`, which
  // a test that counts them must bear in mind.
  std::map<std::string, Sprite> Read(const std::string& atlas) {
    std::map<std::string, Sprite> sprites;
    const fs::path index = folder / "out" / atlas;
    std::ifstream in(index);
    for (std::string line, kind, name; std::getline(in, line);) {
      std::istringstream words(line);
      words >> kind >> name;
      if (kind == "page") {
        SDL_Surface* page = IMG_Load((index.parent_path() / name).c_str());
        EXPECT_TRUE(page) << name;
        // The converted copy is kept, so that Sprite::At finds red, green, blue and alpha in this
        // order in memory. The surface as loaded is not needed any more.
        pages.push_back(SDL_ConvertSurfaceFormat(page, SDL_PIXELFORMAT_RGBA32, 0));
        SDL_FreeSurface(page);
        int width, height;
        words >> width >> height;
        EXPECT_EQ(std::pair(width, height), std::pair(pages.back()->w, pages.back()->h));
        continue;
      }
      if (kind == "white") {
        // On a "white" line the second word is not a name but the x of the spot.
        Sprite spot{pages.back(), std::stoi(name)};
        words >> spot.y;
        // Looks at the pixels on both sides of the point, up left and down right, so the point
        // itself may be sampled with smoothing and still give pure white.
        for (const int d : {-1, 0}) EXPECT_EQ(spot.At(d, d), (std::array{255, 255, 255, 255}));
        continue;
      }
      Sprite s{pages.back()};
      words >> s.x >> s.y >> s.w >> s.h >> s.left >> s.bottom >> s.right >> s.top;
      // The stream has failed if one of the eight numbers is missing or is no number.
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

  // The full atlas has one pixel for each design unit, the half one a pixel for two. The box of 40
  // by 20 is thus 40 by 20 pixels at size 2 and 20 by 10 at size 1.
  for (const int size : {2, 1}) {  // pixels for two design units
    auto sprites = Read(size == 2 ? "test.atlas" : "test@half.atlas");
    ASSERT_EQ(sprites.size(), 1u) << "a folder below is an atlas of its own";
    sprites.merge(Read(size == 2 ? "test/deep.atlas" : "test/deep@half.atlas"));
    const Sprite& box = sprites["test/box"];
    EXPECT_EQ(std::pair(box.w, box.h), std::pair(20 * size, 10 * size));
    // The order is left, bottom, right, top: "10 4 12 6" stays so at size 2 and becomes 5, 2, 6, 3
    // at size 1.
    EXPECT_EQ((std::array{box.left, box.bottom, box.right, box.top}),
              (std::array{5 * size, 2 * size, 6 * size, 3 * size}));
    EXPECT_EQ(box.At(3, 3), (Pixel{0, 255, 0, 255}));
    EXPECT_EQ(box.At(-1, -1), (Pixel{0, 255, 0, 255})) << "its edge goes on around it";
    EXPECT_EQ(box.At(box.w, box.h), (Pixel{0, 255, 0, 255}));
    EXPECT_EQ(sprites["test/deep/dot-warm"].At(3, 3), (Pixel{255, 128, 0, 255}));
    EXPECT_EQ(sprites["test/deep/dot-cold"].At(3, 3), (Pixel{0, 128, 255, 255}));
  }
}

// `data-sides` adds a second sprite, named with "~sides", made of the outer 10 units at both ends
// and so 20 wide. What is marked `data-once` is only in the whole drawing: at x 4 that one is
// green, while the sides show the red beneath.
TEST_F(AtlasProgram, AGroundHasSides) {
  Draw(
      "land", R"(width="40" height="20" data-sides="10")",
      R"(<rect width="20" height="20" fill="#ff0000"/><rect x="20" width="20" height="20" fill="#0000ff"/>
          <g><rect data-once="true" width="8" height="20" fill="#00ff00"/></g>)");
  ASSERT_TRUE(Build()) << ReadFile(folder / "errors");
  const auto sprites = Read("test.atlas");
  EXPECT_EQ(sprites.at("test/land").At(4, 10), (Pixel{0, 255, 0, 255}));
  const Sprite& sides = sprites.at("test/land~sides");
  EXPECT_EQ(std::pair(sides.w, sides.h), std::pair(20, 20));
  EXPECT_EQ(sides.At(4, 10), (Pixel{255, 0, 0, 255}));
  EXPECT_EQ(sides.At(15, 10), (Pixel{0, 0, 255, 255}));
}

TEST_F(AtlasProgram, SoftGradientsHaveNoSteps) {
  // Ten levels of grey over 1000 rows would give bands of 100 rows each if every row were simply
  // rounded.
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
    // The middle of the rows from 140 on is row 150, where the colour should be 32 + 10 * 150 /
    // 1000 = 33.5. Plain rounding gives a whole number there, which is off by 0.5 and fails, while
    // a mix of 33 and 34 passes.
    EXPECT_NEAR(sum / kRows, kFrom + (kTo - kFrom) * (y + kRows / 2.0) / kHeight, 0.15) << y;
  }
}

TEST_F(AtlasProgram, SpreadsManySpritesOverPages) {
  // More than one page can hold, each in a colour of its own, so that an overlap shows.
  constexpr int kSprites = 100;
  for (int i = 0; i < kSprites; ++i) {
    // Widths run from 100 to 154 and heights from 100 to 159, so that the packing has to deal with
    // uneven sizes.
    const int width = 100 + i * 17 % 55, height = 100 + i * 29 % 60;
    char color[8];
    // Red is twice the number of the sprite, at most 198, so it stays within two hex digits and
    // the buffer holds the text with its end.
    std::snprintf(color, sizeof color, "#%02x80ff", i * 2);
    Draw("sprite" + std::to_string(i),
         "width=\"" + std::to_string(width) + "\" height=\"" + std::to_string(height) + "\"",
         "<rect width=\"100%\" height=\"100%\" fill=\"" + std::string(color) + "\"/>");
  }
  ASSERT_TRUE(Build()) << ReadFile(folder / "errors");
  const auto sprites = Read("test.atlas");
  EXPECT_EQ(sprites.size(), size_t(kSprites));
  EXPECT_GT(pages.size(), 1u);
  EXPECT_LT(pages.size(), 5u);
  for (SDL_Surface* page : pages) EXPECT_LE(std::max(page->w, page->h), 1024);
  for (const auto& [name, sprite] : sprites) {
    // "test/sprite" has 11 characters, so what follows is the number: "test/sprite37" must have a
    // red of 74.
    const Pixel color{std::stoi(name.substr(11)) * 2, 128, 255, 255};
    // Four places lie one pixel outside the corners, where the sprite's own edge must go on. A
    // neighbour packed too close would show its colour there.
    for (const auto& [x, y] : {std::pair(-1, -1),
                               {sprite.w, -1},
                               {-1, sprite.h},
                               {sprite.w, sprite.h},
                               {sprite.w / 2, sprite.h / 2}})
      EXPECT_EQ(sprite.At(x, y), color) << name << " at " << x << ", " << y;
  }
}

// The castle gets a page to itself, so showing a small sprite does not load the large one. A page
// narrower than 310 has no room for a sprite of 50 beside the 300, and one lower than 100 cannot
// have two of 50 on top of each other.
TEST_F(AtlasProgram, ALargePictureNeedsNoOther) {
  for (const char* name : {"a", "b", "castle"}) {
    const std::string side = name == std::string("castle") ? "300" : "50";
    Draw(name, "width='" + side + "' height='" + side + "'",
         "<rect width='100%' height='100%' fill='url(#warm)'/>");
  }
  ASSERT_TRUE(Build()) << ReadFile(folder / "errors");
  const auto sprites = Read("test.atlas");
  EXPECT_EQ(sprites.at("test/a").page, sprites.at("test/b").page);
  EXPECT_LT(sprites.at("test/castle").page->w, 310);
  EXPECT_LT(sprites.at("test/a").page->h, 100);
}

TEST_F(AtlasProgram, WhatShowsTogetherSharesAPage) {
  const std::string fill = "<rect width='100%' height='100%' fill='url(#warm)'/>";
  Draw("lake", "width='300' height='300'", fill);
  Draw("birds/gull", "width='40' height='40'", fill);
  // The file may be empty, as its presence is enough: the folders below then join this atlas
  // instead of having their own. The sprites keep the folder in their names.
  Write("content/art/test/together", "");
  ASSERT_TRUE(Build()) << ReadFile(folder / "errors");
  const auto sprites = Read("test.atlas");
  ASSERT_EQ(sprites.size(), 2u);
  EXPECT_EQ(sprites.at("test/lake").page, sprites.at("test/birds/gull").page);
  EXPECT_FALSE(fs::exists(folder / "out/test/birds.atlas"));
}

// The second build has its own output and its own cache, so nothing of the first can be reused and
// equal bytes mean that the drawing and packing repeat exactly. Sprites of equal size are the hard
// case, because size alone does not order them.
TEST_F(AtlasProgram, SameDrawingsGiveTheSameBytes) {
  for (const char* name : {"a", "b", "c", "d"})
    Draw(name, R"(width="50" height="50")",
         R"(<circle cx="25" cy="25" r="20" fill='url(#warm)'/>)");
  ASSERT_TRUE(Build("out", "cache"));
  ASSERT_TRUE(Build("again", "other"));
  for (const char* file : {"test.atlas", "test.1.qoi", "test@half.atlas", "test@half.1.qoi"}) {
    // ReadFile gives an empty text for a missing file, and two missing files would pass as equal.
    EXPECT_FALSE(ReadFile(folder / "out" / file).empty()) << file;
    // Compared inside EXPECT_TRUE so that a failure does not print the bytes of an image.
    EXPECT_TRUE(ReadFile(folder / "out" / file) == ReadFile(folder / "again" / file)) << file;
  }
}

// The box's own file stays as it is between the builds. Only the gradient it names changes, so the
// cache has to take account of what a drawing refers to.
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

TEST_F(AtlasProgram, DrawsNothingTwiceAndLeavesNothingBehind) {
  // Gives back what the program said, which is empty when nothing had to be drawn. As a lambda
  // with a result it cannot use ASSERT.
  const auto drawn = [&](const std::string& out) {
    EXPECT_TRUE(Build(out)) << ReadFile(folder / "errors");
    return ReadFile(folder / "said");
  };
  Draw("a/box", R"(width="20" height="20")", "<rect width='9' height='9' fill='url(#warm)'/>");
  Draw("b/box", R"(width="20" height="20")", "<rect width='9' height='9' fill='url(#cold)'/>");
  EXPECT_NE(drawn("out"), "");
  EXPECT_EQ(drawn("elsewhere"), "") << "another build folder takes it from the cache";
  // Read starts in `out`, hence the step up to the other folder.
  EXPECT_EQ(Read("../elsewhere/test/a.atlas").size(), 1u);

  // This one lies in `test` itself and goes before the shared file one folder up. Folder a uses
  // only warm, so its atlas must stay untouched.
  Draw("shared", "", R"(<linearGradient id="cold"><stop stop-color="#0000ff"/></linearGradient>)");
  EXPECT_EQ(drawn("out"), "Drawing test/b\n") << "the nearer colour, which only b names";
  EXPECT_EQ(Read("test/b.atlas")["test/b/box"].At(5, 5), (Pixel{0, 0, 255, 255}));

  // Once the drawings of a folder are gone, the next build must also remove its atlas and pages.
  // Only files of b may remain.
  fs::remove_all(folder / "content/art/test/a");
  drawn("out");
  for (const fs::path& file : fs::directory_iterator(folder / "out/test"))
    EXPECT_TRUE(file.filename().string().starts_with("b")) << file;
}

TEST_F(AtlasProgram, DrawingsTakePicturesIn) {
  AddPicture("fox", "#FF0000");
  AddPicture("frog", "#00ff00");
  Draw("../other/dot", R"(width="8" height="8" data-variants="warm cold")",
       "<rect width='4' height='8' fill='url(#{})'/>");
  const Pixel none{0, 0, 0, 0};
  // Each case is a picture of 20 by 20 whose source is painted in its left half, so one sample at
  // 5 and one at 15 tell the halves apart. Flipping, or moving by 10, brings the colour to the
  // right. Without saturation, pure red turns into its brightness, 0.2126 * 255, or about 54.
  const struct {
    std::string attributes;
    Pixel left, right;
  } cases[] = {
      {"name='fox'", {255, 0, 0, 255}, none},
      {"name='frog'", {0, 255, 0, 255}, none},
      {"name='fox' flip='true'", none, {255, 0, 0, 255}},
      {"name='fox' recolor='#ff0000:#0000ff'", {0, 0, 255, 255}, none},
      {"name='fox' silhouette='#ffffff'", {255, 255, 255, 255}, none},
      {"name='fox' saturation='0'", {54, 54, 54, 255}, none},
      {"name='fox' transform='translate(10)'", none, {255, 0, 0, 255}},
      {"name='other/dot' variant='cold'", {0, 128, 255, 255}, none},
  };
  std::string all;
  for (int i = 0; i < std::ssize(cases); ++i)
    all += "<picture size='20' x='" + std::to_string(i * 20) + "' " + cases[i].attributes + "/>";
  Draw("all", R"(width="200" height="20")", all);
  ASSERT_TRUE(Build()) << ReadFile(folder / "errors");
  const Sprite sprite = Read("test.atlas")["test/all"];
  for (int i = 0; i < std::ssize(cases); ++i) {
    // Case 2 starts at x 40 and is looked at in 45 and 55. At a height of 15 the samples are in
    // the lower half, which a picture of the set paints only through its `use`.
    EXPECT_EQ(sprite.At(i * 20 + 5, 15), cases[i].left) << cases[i].attributes;
    EXPECT_EQ(sprite.At(i * 20 + 15, 15), cases[i].right) << cases[i].attributes;
  }
  ASSERT_TRUE(Run("sheet sheet.png test other pictures/fox")) << ReadFile(folder / "errors");
  // Kept in `pages` so that TearDown frees it.
  pages.push_back(IMG_Load((folder / "sheet.png").c_str()));
  EXPECT_TRUE(pages.back());
}

TEST_F(AtlasProgram, DrawsThePicturesThatAreNamedOrListed) {
  for (const char* name : {"fox", "red-frog", "owl", "bee"}) AddPicture(name, "#00ff00");
  // There is no picture called holiday in the set, and the build must succeed all the same.
  Write("content/resources/card.xml", R"(<Image sprite="pictures/fox"/> pictures/holiday.png)");
  Write("events/Pond.cpp", R"(SetSprite("pictures/red-frog");)");
  // Text after # does not count, so bee stays undrawn. A number before a name is the width to draw
  // it at, and without one the owl comes out 256 wide.
  Write("content/art/test/pictures.txt", "owl  # and no bee\n40 fox\n");
  ASSERT_TRUE(Build()) << ReadFile(folder / "errors");
  // On a sprite of 256, x 100 is still in the painted left half.
  EXPECT_EQ(Read("pictures/fox.atlas")["pictures/fox"].At(100, 200), (Pixel{0, 255, 0, 255}));
  EXPECT_EQ(Read("pictures/red-frog@half.atlas")["pictures/red-frog"].w, 128);
  EXPECT_FALSE(fs::exists(folder / "out/pictures/bee.atlas"));
  auto listed = Read("test.atlas");
  EXPECT_EQ(listed.size(), 2u);
  EXPECT_EQ(listed["test/owl"].w, 256);
  EXPECT_EQ(listed["test/fox"].w, 40);
}

// Both event folders are left out, but the card in the resources names the pig and the owl, so
// these are drawn. The fox is named only by the code of the pond, which is itself left out, and so
// goes with it.
TEST_F(AtlasProgram, OfFeaturesThatAreLeftOutItDrawsOnlyWhatOthersName) {
  for (const char* name : {"fox", "owl"}) AddPicture(name, "#00ff00");
  for (const char* drawing : {"../events/pond/frog", "../events/piggy/pig", "../ui/gear"})
    Draw(drawing, R"(width="20" height="20")", "");
  Write("events/pond/Pond.cpp", R"("pictures/fox")");
  Write("content/resources/ui/card.xml", R"(sprite="pictures/owl" sprite="events/piggy/pig")");
  ASSERT_TRUE(Build("out", "cache events/pond events/piggy")) << ReadFile(folder / "errors");
  for (const auto& [atlas, drawn] : {std::pair("ui", true),
                                     {"events/piggy", true},
                                     {"pictures/owl", true},
                                     {"events/pond", false},
                                     {"pictures/fox", false}})
    EXPECT_EQ(fs::exists(folder / "out" / (std::string(atlas) + ".atlas")), drawn) << atlas;
}

// Each case overwrites the same drawing with one that must fail, and the message has to give both
// the drawing and the reason. Among them are a picture that contains itself, slice borders of 15
// and 15 in a width of 20, two slice numbers instead of four, and sides wider than the drawing.
TEST_F(AtlasProgram, NamesTheDrawingThatCannotBeUsed) {
  const struct {
    const char *attributes, *content, *reason;
  } cases[] = {
      {R"(width="20" height="20")", "<rect", "line 1"},
      {R"(width="20" height="20")", "<rect fill='url(#tepid)'/>", "#tepid"},
      {R"(width="20" height="20")", "<picture name='yeti'/>", "yeti: there is no such picture"},
      {R"(width="20" height="20")", "<picture name='test/odd'/>", "circle"},
      {R"(width="20" height="20")", "<picture name='fox' recolor='#123:#456'/>", "#123"},
      {R"(width="20")", "", "a width and a height"},
      {R"(width="20" height="20")", "<text>PLAY</text>", "text"},
      {R"(width="20" height="20" data-slice="15 0 15 0")", "", "data-slice"},
      {R"(width="20" height="20" data-slice="5 5")", "", "data-slice"},
      {R"(width="20" height="20" data-sides="30")", "", "data-sides"},
      {R"(width="3000" height="20")", "", "larger than a page"},
  };
  AddPicture("fox", "#ff0000");
  Draw("../other/good", R"(width="20" height="20")", "");
  for (const auto& [attributes, content, reason] : cases) {
    Draw("odd", attributes, content);
    EXPECT_FALSE(Build()) << reason;
    const std::string errors = ReadFile(folder / "errors");
    EXPECT_NE(errors.find("test/odd"), std::string::npos) << errors;
    EXPECT_NE(errors.find(reason), std::string::npos) << errors;
    // No atlas may appear for the folder with the bad drawing, while the one beside it is still
    // built.
    EXPECT_FALSE(fs::exists(folder / "out/test.atlas"));
    EXPECT_TRUE(fs::exists(folder / "out/other.atlas"));
  }
}

}  // namespace
