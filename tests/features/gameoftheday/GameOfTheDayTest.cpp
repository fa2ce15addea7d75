// Which of our other games is recommended, and when none is.

#include "app/App.h"
#include "app/player/Player.h"
#include "device/apps/InstalledAppsPlugin.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/graphics/TextureImage.h"
#include "features/gameoftheday/GameOfTheDay.h"
#include "net/ServerHandler.h"
#include "tests/support/GameTest.h"
#include "tests/support/PlayedTest.h"

#include <filesystem>

using testing::HasSubstr;

namespace {

class GameOfTheDayTest : public GameTest {
 protected:
  void Begin(int level) {
    App::Player()->SetLevel(level);
    App::Player()->SaveState();
    StartServer();
    Start();
    Until([] { return ServerHandler::Instance()->inStep() && InstalledAppsPlugin::Fetched(); });
    Do("idle");
  }
  // Of a list that begins with a game that the server prefers.
  static std::string Chosen() {
    GameOfTheDay& promotion = *GameOfTheDay::Instance();
    promotion.CheckAvailableAndPrepare(JsonOf(R"([
        {"name": "Quiz", "package_name": " games.quizline ", "manual": true},
        {"name": "This", "package_name": "games.lexomire"},
        {"name": "Grove", "package_name": "games.groveline"}])"));
    return promotion.isAvailable() ? promotion.promoName : "";
  }
  // What the player sees who comes back after that time; the window is closed again.
  std::string After(std::string_view time) {
    Do(Concat("leave ", time));
    Do("idle");
    Wait(1);
    if (!Sees("GameName")) return "";
    const std::string name = Text("GameName");
    Do("idle");
    EXPECT_TRUE(Scenes::FindObject("GameIcon")->Get<TextureImage>()->enabled()) << name;
    Tap("Close");
    Wait(1);
    return name;
  }
};

TEST_F(GameOfTheDayTest, AGameThatWasOnceInstalledIsNotRecommendedAgain) {
  Begin(74);
  EXPECT_EQ(Chosen(), "");
  App::Player()->SetLevel(75);
  EXPECT_EQ(Chosen(), "Quiz");
  const std::string save = folder_.path() + "/data/Quizline";
  std::filesystem::create_directory(save);
  Restart();
  Until(&InstalledAppsPlugin::Fetched);
  EXPECT_EQ(Chosen(), "Grove");
  std::filesystem::remove(save);
  for (int i = 0; i < 4; ++i) EXPECT_EQ(Chosen(), "Grove");
}

TEST_F(GameOfTheDayTest, ComesEveryFewDaysAndPausesAfterSixInVain) {
  Begin(11);
  Do("knob ad_display.android_playerLevel_gotw 12");  // early, where no other window is due
  Wait(3);  // the windows of the start have had their turn
  App::Player()->SetLevel(12);
  for (int time = 1; time <= 6; ++time) {
    EXPECT_NE(After("+2d"), "") << time;
    EXPECT_EQ(After("+2d"), "") << time;
  }
  EXPECT_EQ(After("+2d"), "");
  EXPECT_EQ(After("+20d"), "");
  EXPECT_NE(After("+2d"), "");
}

using PlayedGameOfTheDayTest = PlayedTest;

TEST_F(PlayedGameOfTheDayTest, LeadsToTheStoreAndStaysAwayAfterAKill) {
  // Other requests come before it, one a day, and some of them only in levels.
  const auto comes = [&](int days) {
    Do({"until Play", "idle"});
    for (int steps = 0; steps < 400 && days > 0 && !Sees("GameName"); ++steps) {
      // The island of an event is a screen that "on" doesn't leave.
      const bool onTheWay = Does("on") || Does("tap Play") || Does("tap Frenzy/Safe/Close");
      if (!onTheWay && Does("solve")) Do({"leave +1d"}), --days;
      Do({"wait 2"});
    }
    return Sees("GameName");
  };
  Start();
  Do({R"(player {"level": 75})"});
  Does("event none");  // in the whole game, where some lead elsewhere
  ASSERT_TRUE(comes(20));
  Run({"tap Install"});
  EXPECT_THAT(game->Do("opened"), HasSubstr("utm_source=gameoftheweekLexomire"));
  Do({"leave"});
  Start();
  EXPECT_FALSE(comes(2));
}

}  // namespace
