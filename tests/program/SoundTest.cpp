// What a player of the real game hears.

#include "engine/data/Text.h"
#include "tests/support/PlayedTest.h"

// Plays the program offline and judges it by the text that "heard" gives back. Start brings the
// game to the screen with Play on it; Tap reads once to throw away what was heard before, taps,
// waits a second and reads again, so its text belongs to that one tap.
class SoundTest : public PlayedTest {
 protected:
  void Start(const std::string& options = "") {
    StartOffline(options);
    Do({"until Play", "wait 1"});
  }
  std::string Heard() { return std::string(Trim(game->Do("heard").substr(2))); }
  // What a tap lets be heard, until all is quiet again.
  std::string Tap(const std::string& name) {
    Heard();
    Do({"tap " + name, "wait 1"});
    return Heard();
  }
};

TEST_F(SoundTest, EachButtonClicksOnceAndWindowsComeAndGo) {
  Start();
  const auto times = [](const std::string& heard, const std::string& sound) {
    // Taking a sound out shortens the text by its length each time: two of "WindowOpen", ten
    // letters long, leave 20 fewer, and 20 / 10 is 2.
    return (heard.size() - Replace(heard, sound, "").size()) / sound.size();
  };
  struct Case {
    const char* button;
    size_t opened, closed;
  };
  // The rows are one walk, so their order counts: each button stands in what the tap before it has
  // opened.
  for (const Case& c : {Case{"Menu", 1, 0}, Case{"Help", 1, 1}, Case{"Close", 1, 1},
                        Case{"Close", 0, 1}, Case{"Settings", 1, 0}, Case{"Music/Switch", 0, 0},
                        Case{"Language", 1, 1}, Case{"de", 0, 0}}) {
    const std::string heard = Tap(c.button);
    SCOPED_TRACE(Concat(c.button, ": ", heard));
    EXPECT_EQ(times(heard, "ButtonDefault"), 1u);
    EXPECT_EQ(times(heard, "WindowOpen"), c.opened);
    EXPECT_EQ(times(heard, "WindowClose"), c.closed);
  }
}

TEST_F(SoundTest, CoinsAreHeardOnTheirWay) {
  Start();
  Tap("Play");
  std::string heard;
  // Up to the end of the first chapter, which pays.
  for (int i = 0; i < 120 && !Contains(heard, "CoinDeposit"); ++i) {
    Does("on") || Does("solve");
    Does("wait 1");
    heard += Heard();
  }
  ASSERT_TRUE(Contains(heard, "CoinDeposit"));
  // If no flight was heard, find gives npos, the largest size_t, and the comparison fails as it
  // should.
  EXPECT_LT(heard.find("CoinFlight"), heard.find("CoinDeposit"));
}

TEST_F(SoundTest, AGameWithoutSoundsOfItsOwnHasTheSharedOnes) {
  Start("--game Glimmerdeck");
  EXPECT_TRUE(Contains(Tap("Play"), "ButtonDefault"));
}
