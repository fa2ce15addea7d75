// When the pages of atlases come and go.

#include "engine/data/Files.h"
#include "engine/draw/TextureLoader.h"
#include "engine/scene/Resources.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Templates.h"
#include "engine/ui/graphics/Image.h"
#include "tests/engine/ui/UiTest.h"

#include <filesystem>
#include <thread>
#include <unistd.h>

namespace {

using Pages = std::vector<std::string>;
// The centre of the screen in design units, 1080 x 1920.
constexpr Vec2 kMiddle{540, 960};

class SpritesTest : public UiTest {
 protected:
  SpritesTest() {
    for (const char* atlas : {"kit/icons", "lobby", "events/piggy", "games/other"}) {
      const std::string name = std::filesystem::path(atlas).filename();
      Write(Concat("atlas/", atlas, "@half.atlas"),
            Concat("page ", name, ".png 500 500 1\nsprite ", atlas, "/a 0 0 500 500 0 0 0 0\n"));
      Picture(500, 500, kGreen).SavePng(Concat(folder_, "/atlas/", atlas, ".png"));
    }
    Write("piece.xml", R"(<object stretch="0 0 0 0"><Image sprite="events/piggy/a"/></object>)");
    Write("scenes/piggy.xml", R"(<object><use template="piece"/></object>)");
    // The image is inactive and so is never drawn, yet its page has to stay for as long as the
    // scene does.
    Write("scenes/lobby.xml", R"(<object><object active="false"><Image sprite="lobby/a"/></object>
                                 </object>)");
    Write("scenes/empty.xml", "<object/>");
    Resources::AddRoot(folder_);
    Sprites::Load(folder_ + "/atlas");
  }
  ~SpritesTest() override {
    // Streaming, sprites and roots are static and would carry over into the next test.
    TextureLoader::SetStreaming(false);
    Sprites::Clear();
    Resources::ClearRoots();
    std::filesystem::remove_all(folder_);
  }

  void Write(const std::string& path, const std::string& text) {
    Files::MakeFolder(std::filesystem::path(folder_ + "/" + path).parent_path());
    Files::Write(folder_ + "/" + path, text);
  }
  static void Settle() {
    renderer().Resize(54, 96);  // many frames, quickly
    // More than a second of game time, after which pages that nothing wants are expected to be
    // gone.
    Frames(70);
  }
  template <class F>
  static bool FramesUntil(const F& done) {
    // Sleeps between frames because loading takes real time, which simulated frames don't provide.
    // It gives up after 5000 rounds, at least ten seconds.
    for (int i = 0; i < 5000 && !done(); ++i) {
      Frame();
      std::this_thread::sleep_for(std::chrono::milliseconds(2));
    }
    return done();
  }

  // The process id keeps test runs that go on side by side out of each other's files.
  const std::string folder_ = Concat(testing::TempDir(), "sprites-", getpid());
};

TEST_F(SpritesTest, OnlyWhatIsAskedForIsLoaded) {
  EXPECT_TRUE(Sprites::Has("games/other/a"));
  // As a path this would lead to an existing atlas, but sprites go by their exact name.
  EXPECT_FALSE(Sprites::Has("../atlas/lobby/a"));
  // Neither asking for a name nor checking the templates may load a page.
  EXPECT_TRUE(Templates::CheckAll().empty());
  EXPECT_EQ(Sprites::LoadedPages(), Pages{});

  Resources::Template("scenes/piggy");  // names its sprite through a piece
  EXPECT_EQ(Sprites::LoadedPages(), Pages{"events/piggy.png"});
  Sprites::Get("lobby/a");
  EXPECT_EQ(Sprites::LoadedPages(), (Pages{"events/piggy.png", "lobby.png"}));
}

TEST_F(SpritesTest, ADisplayOf1080RowsTakesHalfSizePictures) {
  // The folder holds just @half atlases, so a sprite is found exactly when the display calls for
  // half size. The choice is made in Load, which is why it follows the resize.
  for (const auto& [size, half] : {std::pair(Vec2{608, 1080}, true), {{1080, 1920}, false}}) {
    renderer().Resize(int(size.x), int(size.y));
    Frame();
    Sprites::Load(folder_ + "/atlas");
    EXPECT_EQ(Sprites::Has("lobby/a"), half) << size.y << ": there are no others here";
  }
}

TEST_F(SpritesTest, PagesGoWithTheirSceneAndComeBack) {
  // Keep holds this page through all the scenes below, down to the empty one, where it is the last
  // left.
  Sprites::Keep("kit/icons");
  Scenes::Load("lobby");
  Settle();
  const Pages lobby{"kit/icons.png", "lobby.png"};
  EXPECT_EQ(Sprites::LoadedPages(), lobby);

  Scenes::Load("piggy", LoadKind::kOverlay);
  Frames(3);
  EXPECT_EQ(PixelAt(kMiddle), kGreen);
  Scenes::Unload("piggy");
  Settle();
  EXPECT_EQ(Sprites::LoadedPages(), lobby) << "also what the scene below does not show just now";

  Scenes::Load("lobby");
  Settle();
  EXPECT_EQ(Sprites::LoadedPages(), lobby) << "the next scene has asked for it";

  Scenes::Load("piggy");
  Settle();
  EXPECT_EQ(Sprites::LoadedPages(), (Pages{"events/piggy.png", "kit/icons.png"}));
  EXPECT_EQ(PixelAt(kMiddle), kGreen);

  Scenes::Load("lobby", LoadKind::kOverlay);
  Frames(3);
  Scenes::Unload("piggy");
  Settle();
  EXPECT_EQ(Sprites::LoadedPages(), lobby) << "the lower scene has gone";

  Scenes::Load("empty");
  Settle();
  EXPECT_EQ(Sprites::LoadedPages(), Pages{"kit/icons.png"});
}

TEST_F(SpritesTest, WhenArtTakesTooMuchThePagesLongestUnwantedGo) {
  for (const char* name : {"old", "newer", "shown"}) {  // 13 MB each; never read unless drawn
    // 1800 * 1800 pixels of 4 bytes are about 13 MB. Two such pages may stay, but a third pushes
    // out the one unwanted for longest, and the page on the screen doesn't count as unwanted. The
    // atlases are written after Sprites::Load and are still found by name.
    Write(Concat("atlas/", name, "@half.atlas"),
          Concat("page ", name, ".png 1800 1800 1\nsprite ", name, "/a 0 0 8 8 0 0 0 0\n"));
  }
  Picture(1800, 1800, kGreen).SavePng(folder_ + "/atlas/shown.png");
  renderer().Resize(54, 96);
  Put<Image>({0, 0, 10, 10})->SetSprite("shown/a");
  Sprites::Get("old/a");
  Frames(200);
  EXPECT_EQ(Sprites::LoadedPages(), (Pages{"old.png", "shown.png"})) << "there is room for both";
  Sprites::Get("newer/a");
  Frames(200);
  EXPECT_EQ(Sprites::LoadedPages(), (Pages{"newer.png", "shown.png"}));
}

TEST_F(SpritesTest, ARealTimeGameGoesOnWhileAPageIsOnItsWay) {
  TextureLoader::SetStreaming(true);
  Put<Image>({0, 0, 10, 10})->SetSprite("kit/icons/a");
  Frame();
  EXPECT_TRUE(Sprites::Get("kit/icons/a")->texture->Prepare()) << "the first picture waits";

  auto* image = Put<Image>({0, 0, 1080, 1920});
  image->SetSprite("lobby/a");
  const TextureRef page = image->sprite()->texture;
  // Prepare tells whether the page is ready and doesn't wait for it. The screenshot below does
  // wait, so the page is unloaded again to watch it arrive during ordinary frames.
  EXPECT_FALSE(page->Prepare());
  EXPECT_EQ(PixelAt(kMiddle), kGreen) << "and so does a screenshot";
  page->Unload();
  ASSERT_TRUE(FramesUntil([&] { return page->Prepare(); }));
  const Picture shot = Shot();
  // Near both edges and in the middle, so a page that was only partly there would show.
  for (const float y : {5.f, 960.f, 1915.f}) EXPECT_EQ(PixelAt(shot, {540, y}), kGreen) << y;

  const TextureRef piggy = Sprites::Get("events/piggy/a")->texture;
  bool ready = false;
  // Asked at the very moment the scene is announced, since a check after the load would also pass
  // if the art came slightly late.
  Scenes::loaded.Add([&](Scene*, LoadKind) { ready = piggy->Prepare(); });
  const auto load = Scenes::Load("piggy");
  ASSERT_TRUE(FramesUntil([&] { return load->done(); }));
  EXPECT_TRUE(ready) << "a scene comes when its art is there";
}

TEST_F(SpritesTest, ArtComesThoughAPauseWasTooShortToReturnMemory) {
  TextureLoader::SetStreaming(true);
  Put<Image>({0, 0, 10, 10})->SetSprite("kit/icons/a");
  Frame();
  TextureLoader::Continue({});
  TextureLoader::BringNow(*Texture::FromPicture(Picture(2000, 2000)));  // and gone: art waits now
  const TextureRef page = Sprites::Get("lobby/a")->texture;
  TextureLoader::UsePause();
  // Calls Continue directly, without frames, so the page has to arrive through the loader's own
  // slices of 2 milliseconds.
  for (int i = 0; i < 2000 && !page->Prepare(); ++i) {
    TextureLoader::Continue(std::chrono::milliseconds(2));
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  EXPECT_TRUE(page->Prepare());
}

TEST_F(SpritesTest, ABrokenPageHoldsNothingUp) {
  TextureLoader::SetStreaming(true);
  Write("atlas/events/piggy.png", "no picture");
  const LogCapture log;
  const auto load = Scenes::Load("piggy");
  ASSERT_TRUE(FramesUntil([&] { return load->done(); }));
  Frames(3);
  // Three more frames try to draw the broken page, and still there is one warning in all, not one
  // for each attempt.
  EXPECT_EQ(log.lines(LogLevel::Warning).size(), 1u);
}

}  // namespace
