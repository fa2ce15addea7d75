/*
 * Checks what is shared from a level: the link that describes it and the pictures. A hook supplies
 * the level, and what would be handed to the system is read back from the "opened share" lines.
 * Frames are really drawn here, since the tests look at pixels and files.
 */
#include "app/AppConfigs.h"
#include "engine/data/Clock.h"
#include "engine/data/Files.h"
#include "engine/play/Options.h"
#include "engine/ui/graphics/Shape.h"
#include "tests/ui/popups/PopupTest.h"
#include "ui/popups/WGScreenshotter.h"

namespace {

class ShareTest : public PopupTest {
 protected:
  ShareTest() {
    DrawFrames();
    App::SetGame(GameId::Lexomire);
    WGScreenshotter::LevelToShare().answer = [] {
      return SharedLevel{"WORD", "12", {"ROW", "WORD", "DOR", "ROD"}, {"ROW"}};
    };
    // The space is dropped for the hashtag, which becomes "#MyGame".
    App::Configuration()->appConfig->gameName = "My Game";
  }
  ~ShareTest() override {
    Logged("URL share prefix has not been set");  // no game with links is part of these tests
    WGScreenshotter::LevelToShare().answer = nullptr;
  }
};

TEST_F(ShareTest, ALinkTellsWhatWasFound) {
  const WGScreenshotter& shots = *WGScreenshotter::Instance();
  const std::string address = WGScreenshotter::urlShare();
  // Words go by length, and those not yet found are written as zeros: ROW was found, DOR and ROD
  // give 000 each and WORD gives 0000.
  EXPECT_EQ(shots.CurrentLevelLink(), address + "chars=WORD&level=12&words=ROW_000_000_0000");
  WGScreenshotter::LevelToShare().answer = [] {
    SharedLevel level{"ÄB", "1", {"LONGEST"}, {"ÄB"}};
    // Together with LONGEST this makes nine answers, one more than the link takes, so the longest
    // falls out.
    for (int i = 0; i < 8; ++i) level.answers.push_back("ÄB");
    return level;
  };
  EXPECT_EQ(shots.CurrentLevelLink(), address + "chars=%C3%84B&level=1&words=" +
                                          Join(std::vector<std::string>(8, "%C3%84B"), "_"))
      << "the eight shortest";
  WGScreenshotter::LevelToShare().answer = nullptr;  // as in a game without the word board
  EXPECT_EQ(shots.CurrentLevelLink(), WGScreenshotter::urlShare());
}

TEST_F(ShareTest, ThePictureIsOfTheFinishedFrame) {
  WGScreenshotter& shots = *WGScreenshotter::Instance();
  int taken = 0;
  shots.OnScreenshotTaken = [&] { ++taken; };
  for (int i = 0; i < 2; ++i) {
    shots.DoTakeScreenshot(true);
    // The call only asks for the picture; it is taken when the frame ends, hence still `i` here
    // and `i + 1` after `Frame`.
    EXPECT_EQ(taken, i);
    // Drawn after the request, so a red pixel in the middle proves that the picture shows the
    // whole frame.
    Put<Shape>({0, 0, 1080, 1920})->SetColor({1, 0, 0, 1});  // later in the same frame
    Frame();
    EXPECT_EQ(taken, i + 1);
    Clock::Advance(TimeSpan::FromMinutes(1));
  }
  const std::vector<Json> shared = Lines("opened share");
  ASSERT_EQ(shared.size(), 2u);
  EXPECT_EQ(shared[1]["text"].Text(), "I found a new word game! #MyGame");
  const auto picture = Picture::Load(shared[1]["image"].Text());
  ASSERT_TRUE(picture);
  EXPECT_EQ(PixelAt(*picture, middle_), Rgba(255, 0, 0));
  // The second picture has removed the first one's file.
  EXPECT_FALSE(Files::Exists(shared[0]["image"].Text())) << "older ones would pile up";
}

TEST_F(ShareTest, TheFixedPictureIsWrittenOnce) {
  WGScreenshotter::Instance()->ShareDefault();
  const std::vector<Json> shared = Lines("opened share");
  ASSERT_EQ(shared.size(), 1u);
  EXPECT_TRUE(Picture::Load(shared[0]["image"].Text()));
  // The file is overwritten with a marker. If the second share wrote the picture again, the marker
  // would be lost.
  Files::Write(shared[0]["image"].Text(), "kept");
  WGScreenshotter::Instance()->ShareDefault();
  EXPECT_EQ(Files::Read(Lines("opened share").at(0)["image"].Text()), "kept");
}

}  // namespace
