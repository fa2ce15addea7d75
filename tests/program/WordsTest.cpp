// What the real game makes of the words that a player swipes.

#include "engine/data/Text.h"
#include "tests/support/PlayedTest.h"

using WordsPlayedTest = PlayedTest;

TEST_F(WordsPlayedTest, ASpanishVerbFormCountsAsAnExtraWord) {
  Start();
  for (const std::string name : {"Settings", "Language", "es", "Confirm", "Play"})
    Do({"until " + name, "wait 1", "tap " + name});

  // CENA is one of the first wheels.
  const auto isThere = [&] {
    const std::string letters = game->Text("Letters");
    return Contains(letters, "C") && Contains(letters, "E") && Contains(letters, "N");
  };
  for (int turn = 0; turn < 300 && !isThere(); ++turn) {
    if (!Does("on") && !Does("tap \"ENTENDIDO\"")) Does("solve 1");
    Do({"wait 1"});
  }
  ASSERT_TRUE(isThere());
  while (Does("on")) Do({"wait 2"});

  Do({"swipe NACE", "wait 3"});
  EXPECT_EQ(game->Text("ExtraWords/Found/Count"), "1");
}
