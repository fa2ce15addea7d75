/*
 * Takes the Tilewhirl page from refusal to use: a word cannot be granted before the Game scene,
 * and a completed level cannot be completed again once the player has moved from 20 to 21.
 */
#include "app/player/Player.h"
#include "tests/debug/panel/DebugTest.h"

class TilesPageTest : public DebugTest {
 protected:
  TilesPageTest() : DebugTest(GameId::Tilewhirl) {}
};

TEST_F(TilesPageTest, ALevelIsCompletedAfterAGrantedWord) {
  App::Player()->SetLevel(20);
  StartOnTestDevice();
  Open("");
  EXPECT_FALSE(Does("debug press GrantExtraWord"));
  Enter(SceneType::Game);
  Wait(3);
  Use("GrantExtraWord");
  Wait(3);
  Use("CompleteLevel");
  EXPECT_TRUE(Until([] { return App::Player()->level() == 21; }));
  EXPECT_FALSE(Does("debug press CompleteLevel"));
}
