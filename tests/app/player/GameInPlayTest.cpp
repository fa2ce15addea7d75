/*
 * Tests the state of a game in play, which is kept as JSON until it ends or can't be resumed. Keep
 * stores it, Resume hands it to a callback that may refuse it, and End drops it. A store may also
 * be bound to the language in use, so that each one has a game of its own.
 */
#include "app/GameTypes.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/CKeystash.h"
#include "app/player/GameInPlay.h"
#include "tests/common/Speak.h"
#include "tests/support/GameTest.h"

using In = GameInPlay::In;

static constexpr GameId kGame = GameId::Emberlin;
struct Polyglot : MetaGameBehavior {
  bool supportsLocalization() const override { return true; }
};
static const GameTypes::Entry game({
    .id = kGame,
    .metaGameBehavior = GameTypes::Make<MetaGameBehavior, Polyglot>,
});

struct GameInPlayTest : GameTest {
  GameInPlayTest() : GameTest(kGame) {}
};

// Stays "none" if Resume has nothing to hand over. Returning false says that this state can't be
// played on.
static std::string Found(const GameInPlay& game) {
  std::string found = "none";
  game.Resume([&](const Json& state) {
    found = state["board"].Text();
    return found != "of another level";
  });
  return found;
}

TEST_F(GameInPlayTest, WaitsUntilItIsOverOrCannotBePlayedOn) {
  const GameInPlay game("board_in_play");
  EXPECT_FALSE(game.Waits());
  game.Keep(R"({"board": "half full"})");
  // Nothing else is called between Keep and Kill, so Keep alone must have stored it.
  Kill();
  EXPECT_EQ(Found(game), "half full");
  EXPECT_TRUE(game.Waits());
  game.End();
  EXPECT_EQ(Found(game), "none");

  game.Keep(R"({"board": "of another level"})");
  // Called for its effect: the callback refuses the state, and after that it no longer waits.
  Found(game);
  EXPECT_FALSE(game.Waits());
}

TEST_F(GameInPlayTest, EachLanguageHasItsOwn) {
  const GameInPlay words("words", In::kOneLanguage, GameInPlay::Form::kEnciphered), tiles("tiles");
  words.Keep(R"({"board": "CAT"})");
  tiles.Keep(R"({"board": "7"})");
  Speak("es");
  EXPECT_EQ(Found(words), "none");
  EXPECT_EQ(Found(tiles), "7");
  words.Keep(R"({"board": "GATO"})");
  Speak("en");
  EXPECT_EQ(Found(words), "CAT");
  // English uses the plain key, so what was kept there before is still found.
  EXPECT_EQ(CKeystash::GetString("words"), R"({"board": "CAT"})") << "where it always was";
  // Ends the English game only; the Spanish one is still there below.
  words.End();
  Speak("es");
  EXPECT_EQ(Found(words), "GATO");
}
