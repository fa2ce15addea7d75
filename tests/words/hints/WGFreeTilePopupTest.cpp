/*
 * Runs the popup that gives a letter for a watched video, with a counting tile hooked in before
 * the server and the game start. A skipped video leads to the Sorry page and grants nothing, a
 * watched one grants once, and without any video the popup closes by itself.
 */
#include "app/player/Player.h"
#include "engine/scene/Resources.h"
#include "tests/support/GameTest.h"
#include "words/hints/HintHooks.h"

static int given, flown;
struct Tiles : HintHooks::FreeTile {
  bool offered() const override { return true; }
  void grant() const override { ++given; }
  SceneObject* show(SceneObject& place) const override { return SceneObject::Make("A", &place); }
  void collect(SceneObject&) const override { ++flown; }
};
static const Tiles tiles;

class WGFreeTilePopupTest : public GameTest {
 protected:
  WGFreeTilePopupTest() {
    HintHooks::Get().freeTile.answer = []() -> const HintHooks::FreeTile* { return &tiles; };
    given = flown = 0;
    StartServer();
    App::Player()->SetLevel(21);
    Start();
    Wait(3);
    Do("idle");
  }
  static void Open() { Resources::Make("words/hints/free/FreeTile", nullptr)->SetActive(true); }
  // The hook outlives the test, so it is emptied here; otherwise later tests would be offered this
  // tile.
  ~WGFreeTilePopupTest() override { HintHooks::Get().freeTile.answer = nullptr; }
};

TEST_F(WGFreeTilePopupTest, GivesOneLetterForAWholeVideo) {
  Do("ad skipped");
  Open();
  Do("until Sorry/Again");
  EXPECT_EQ(given, 0);
  Do("ad watched");
  Tap("Sorry/Again");
  Do("until Success/Take");
  EXPECT_EQ(given, 1);
  Tap("Success/Take");
  // A second tap while the popup is still going must not collect again: flown stays 1.
  Does("tap Success/Take");
  Do("gone FreeTile");
  EXPECT_EQ(given, 1);
  EXPECT_EQ(flown, 1);
}

TEST_F(WGFreeTilePopupTest, WithoutAVideoItSaysSoAndCloses) {
  Do("ad none");
  Open();
  Do("until \"UNAVAILABLE\"");
  EXPECT_FALSE(Sees("FreeTile"));
  EXPECT_EQ(given, 0);
}
