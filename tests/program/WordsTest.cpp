// What the real game makes of the words that a player swipes.

#include "engine/data/Text.h"
#include "tests/support/PlayedGame.h"
#include "tests/support/TestFolder.h"

#include <gtest/gtest.h>

TEST(Words, ASpanishVerbFormCountsAsAnExtraWord) {
  const TestFolder data;
  PlayedGame game(data.path());
  const auto tapOn = [&] {
    return game.Does("tap Continue") || game.Does("tap Collect") || game.Does("tap \"OK\"") ||
           game.Does("tap \"ENTENDIDO\"");
  };
  for (const std::string name : {"Settings", "Language", "es", "Confirm", "Play"})
    ASSERT_TRUE(game.Does("until " + name) && game.Does("wait 1") && game.Does("tap " + name))
        << name;

  // CENA is one of the first wheels. Until then: play, and tap on whatever comes between.
  const auto isThere = [&] {
    const std::string letters = game.Text("Letters");
    return Contains(letters, "C") && Contains(letters, "E") && Contains(letters, "N");
  };
  for (int turn = 0; turn < 300 && game.Does("wait 1") && !isThere(); ++turn)
    if (!tapOn()) game.Does("solve 1");
  ASSERT_TRUE(isThere()) << game.Do("tree");
  for (int windows = 0; windows < 5 && game.Does("wait 2") && tapOn();) ++windows;

  ASSERT_TRUE(game.Does("swipe NACE") && game.Does("wait 3"));
  EXPECT_EQ(game.Text("ExtraWords/Found/Count"), "1") << game.Do("tree");
}
