// What a player sets up in the windows of the real game: it counts at once and from then on.

#include "engine/data/Text.h"
#include "tests/support/PlayedTest.h"

class SettingsTest : public PlayedTest {
 protected:
  // Goes on where the last game was left.
  void Start() {
    if (game) Do({"leave"});
    StartOffline();
    Do({"until Play", "wait 1"});
  }
  // Touches one thing after another, each when it is there.
  void Tap(std::initializer_list<const char*> names) {
    for (const std::string name : names) Do({"until " + name, "tap " + name, "wait 1"});
  }
  // The window on top, by its title.
  std::string Title() { return Replace(game->Text("Card/Title"), "•", ""); }
  bool IsOff(const std::string& feature) {
    return Contains(game->Do("tree"), Concat("/", feature, "/Switch/Switch/Off\""));
  }
};

TEST_F(SettingsTest, HoldAfterARestart) {
  Start();
  Tap({"Settings"});
  EXPECT_FALSE(IsOff("Sound") || IsOff("Music"));
  Tap({"Music/Switch", "Notifications/Switch"});
  EXPECT_TRUE(!IsOff("Sound") && IsOff("Music") && IsOff("Notifications"));
  Start();
  Tap({"Settings"});
  EXPECT_TRUE(!IsOff("Sound") && IsOff("Music") && IsOff("Notifications"));
  Tap({"Sound/Switch", "Music/Switch"});
  EXPECT_TRUE(IsOff("Sound") && !IsOff("Music"));
  Start();
  Tap({"Settings"});
  EXPECT_TRUE(IsOff("Sound") && !IsOff("Music"));
}

TEST_F(SettingsTest, TheLanguageChangesEverythingAndStays) {
  Start();
  EXPECT_EQ(game->Text("Play"), "PLAY");
  Tap({"Settings", "Language", "de", "Confirm"});
  EXPECT_EQ(game->Text("Play"), "SPIELEN");
  Tap({"Play"});
  Do({"until LevelName"});
  EXPECT_EQ(game->Text("LevelName"), "Level 1 Kapitel 1");
  Start();
  EXPECT_EQ(game->Text("Play"), "SPIELEN");
}

TEST_F(SettingsTest, EveryWayAwayComesBack) {
  Start();
  Tap({"Settings", "Language", "Close"});
  EXPECT_EQ(Title(), "SETTINGS");
  Tap({"HowToPlay"});
  EXPECT_EQ(Title(), "HOW TO PLAY");
  Do({"key Back", "wait 1"});
  EXPECT_EQ(Title(), "SETTINGS");
  Do({"key Back", "wait 1"});
  EXPECT_EQ(Title(), "");

  Tap({"Play"});
  Do({"until LevelName", "wait 2", "solve"});
  // The first level is a lesson without a pause.
  for (int i = 0; i < 30 && !Contains(game->Text("LevelName"), "Level 2"); ++i)
    Does("tap Continue"), Does("wait 1");
  Tap({"Menu", "Settings", "Language"});
  for (const char* title : {"LANGUAGE", "SETTINGS", "MENU"}) {
    EXPECT_EQ(Title(), title);
    Tap({"Close"});
  }
  EXPECT_EQ(Title(), "");
}
