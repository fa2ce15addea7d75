// What a player sets up in the windows of the real game: it counts at once and from then on.

#include "engine/data/Text.h"
#include "tests/support/PlayedGame.h"
#include "tests/support/TestFolder.h"

#include <gtest/gtest.h>
#include <optional>

class SettingsTest : public testing::Test {
 protected:
  // Goes on where the last game was left.
  void Start() {
    if (game_) Does("leave");
    game_.emplace(data_.path());
    ASSERT_TRUE(Does("until Play") && Does("wait 1"));
  }
  bool Does(const std::string& command) { return game_->Does(command); }
  // Touches one thing after another, each when it is there.
  void Tap(std::initializer_list<const char*> names) {
    for (const std::string name : names)
      ASSERT_TRUE(Does("until " + name) && Does("tap " + name) && Does("wait 1"))
          << name << "\n"
          << game_->Do("tree");
  }
  // The window on top, by its title.
  std::string Title() { return Replace(game_->Text("Card/Title"), "•", ""); }
  bool IsOff(const std::string& feature) {
    return Contains(game_->Do("tree"), Concat("/", feature, "/Switch/Switch/Off\""));
  }

  const TestFolder data_;
  std::optional<PlayedGame> game_;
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
  EXPECT_EQ(game_->Text("Play"), "PLAY");
  Tap({"Settings", "Language", "de", "Confirm"});
  EXPECT_EQ(game_->Text("Play"), "SPIELEN");
  Tap({"Play"});
  ASSERT_TRUE(Does("until LevelName"));
  EXPECT_EQ(game_->Text("LevelName"), "Level 1 Kapitel 1");
  Start();
  EXPECT_EQ(game_->Text("Play"), "SPIELEN");
}

TEST_F(SettingsTest, EveryWayAwayComesBack) {
  Start();
  Tap({"Settings", "Language", "Close"});
  EXPECT_EQ(Title(), "SETTINGS");
  Tap({"HowToPlay"});
  EXPECT_EQ(Title(), "HOW TO PLAY");
  ASSERT_TRUE(Does("key Back") && Does("wait 1"));
  EXPECT_EQ(Title(), "SETTINGS");
  ASSERT_TRUE(Does("key Back") && Does("wait 1"));
  EXPECT_EQ(Title(), "");

  Tap({"Play"});
  ASSERT_TRUE(Does("until LevelName") && Does("wait 2") && Does("solve"));
  // The first level is a lesson without a pause.
  for (int i = 0; i < 30 && !Contains(game_->Text("LevelName"), "Level 2"); ++i)
    Does("tap Continue"), Does("wait 1");
  Tap({"Menu", "Settings", "Language"});
  for (const char* title : {"LANGUAGE", "SETTINGS", "MENU"}) {
    EXPECT_EQ(Title(), title);
    Tap({"Close"});
  }
  EXPECT_EQ(Title(), "");
}
