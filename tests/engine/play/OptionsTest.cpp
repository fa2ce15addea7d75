/*
 * Checks how command line words become options, where data is saved by default, and which message
 * each mistake gives. Parse returns nothing on failure and puts the reason in the string passed to
 * it.
 */
#include "engine/play/Options.h"

#include <gtest/gtest.h>

TEST(OptionsTest, ReadsTheCommandLine) {
  std::string error;
  // A lone dash is taken as the value of --drive, not as another option.
  const auto all =
      Options::Parse({"--game", "quiz", "--data", "/tmp/x", "--headless", "--drive", "-", "--fast",
                      "--seed", "7", "--server", "http://a", "--size", "540", "960"},
                     error);
  ASSERT_TRUE(all) << error;
  EXPECT_EQ(all->game, "quiz");
  EXPECT_EQ(all->data, "/tmp/x");
  EXPECT_EQ(all->drive, "-");
  EXPECT_EQ(all->seed, 7u);
  EXPECT_EQ(all->width, 540);
  EXPECT_EQ(all->height, 960);
  EXPECT_EQ(all->server, "http://a");
  EXPECT_TRUE(all->headless && all->fast && !all->help);

  // Showing a template implies headless and overrules --fast, although that was given first.
  const auto show = Options::Parse({"--fast", "--show", "ui/card", "card.png"}, error);
  ASSERT_TRUE(show);
  EXPECT_TRUE(show->headless);
  EXPECT_FALSE(show->fast);   // which draws only what a script asks for
  EXPECT_EQ(show->data, "");  // a look must not touch what is saved
}

TEST(OptionsTest, SavesInTheUsersDataFolder) {
  std::string error;
  setenv("HOME", "/home/ada", 1);
  // An empty XDG_DATA_HOME counts as unset, so the folder is built from HOME.
  setenv("XDG_DATA_HOME", "", 1);
  EXPECT_EQ(Options::Parse({}, error)->data, "/home/ada/.local/share/word-games");
  setenv("XDG_DATA_HOME", "/data", 1);
  EXPECT_EQ(Options::Parse({}, error)->data, "/data/word-games");
}

TEST(OptionsTest, SaysWhatIsWrong) {
  struct Case {
    std::vector<std::string> words;
    const char* error;
  };
  // A missing, empty, malformed or zero value gives the same message, which names what the option
  // needs.
  const Case cases[] = {
      {{"--loud"}, "There is no option --loud"},
      {{"quiz"}, "There is no option quiz"},
      {{"--game"}, "--game needs NAME"},
      {{"--game", ""}, "--game needs NAME"},
      {{"--seed", "many"}, "--seed needs N"},
      {{"--size", "540", "0"}, "--size needs W H"},
      {{"--fast", "--show", "ui/card"}, "--show needs TEMPLATE FILE.png"},
  };
  for (const Case& c : cases) {
    std::string error;
    EXPECT_FALSE(Options::Parse(c.words, error));
    EXPECT_EQ(error, c.error);
  }
}
