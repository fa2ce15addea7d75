/*
 * Votes in the story poll with two answers, checking the stored vote and that no window is left
 * open afterwards.
 */
#include "tests/words/menus/MenusTest.h"

using StoryModeTest = MenusTest;

TEST_F(StoryModeTest, ThePollKeepsTheVote) {
  Enter(30);
  struct Case {
    const char *button, *vote, *then;
  };
  for (const Case& c : {Case{"Adventure", "Adventure", "Continue"}, Case{"No", "No Thanks", ""}}) {
    Open("WGStoryModePopup");
    After(c.button);
    EXPECT_EQ(App::Player()->properties->story_mode_vote, c.vote);
    if (*c.then) After(c.then);
    EXPECT_EQ(Seen(), "");
  }
}
