// What a player gets for each name after --game.

#include "engine/data/Text.h"
#include "tests/support/GameTest.h"
#include "tests/support/PlayedGame.h"
#include "tests/support/TestFolder.h"

using testing::HasSubstr;

class WheelGames : public testing::TestWithParam<const char*> {};

// The first English level comes from one generator, the first Spanish one from the other.
TEST_P(WheelGames, PlayWithWordsInEachLanguage) {
  const TestFolder data;
  PlayedGame game(data.path(), Concat("--game ", GetParam()));
  const auto run = [&](std::initializer_list<const char*> commands) {
    for (const char* command : commands) ASSERT_TRUE(game.Does(command)) << command;
  };
  run({"until Play", "wait 2", "tap Play", "until LevelName", "wait 3"});
  run({"solve", "until Continue", "wait 2", "tap Continue", "wait 4", "tap Menu", "wait 1",
       "tap Settings", "wait 1", "tap Language", "wait 1", "tap Languages/es", "tap Confirm",
       "wait 4", "swipe UNA", "swipe UN", "until Continue"});
  EXPECT_EQ(Trim(game.Do("errors")), "ok");
}

INSTANTIATE_TEST_SUITE_P(All, WheelGames,
                         testing::Values("Emberlin", "Glimmerdeck", "Keelspar", "Savorleaf",
                                         "Quillrush"),
                         [](const auto& test) { return std::string(test.param); });

// As in a build of a few folders, or while a game is still being made.
using GameIdsTest = GameTest;

TEST_F(GameIdsTest, OneWithoutAGameSaysSoInPlaceOfPlay) {
  for (const GameId id :
       {GameId::Glyphmoor, GameId::Trellisk, GameId::Chainwick, GameId::Stavewright}) {
    Choose(id);
    Start();
    EXPECT_THAT(Text("NoGame"), HasSubstr("nothing to play")) << ToText(id);
    EXPECT_FALSE(Sees("Play")) << ToText(id);
  }
}
