// A game of a few lines, as one in a new folder under games/ would be, beside all the others.

#include "app/GameTypes.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Player.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Type.h"
#include "tests/support/GameTest.h"
#include "ui/stage/StageScenes.h"
#include "words/board/WordRegion.h"

#include <filesystem>
#include <set>

namespace {

struct CardsBehavior : MetaGameBehavior {
  SceneType getActiveSceneType() const override { return TypeOfActiveSceneByName(); }
};
const GameTypes::Entry rubcard({
    .id = GameId::Rubcard,
    .metaGameBehavior = GameTypes::Make<MetaGameBehavior, CardsBehavior>,
});
const GameScene table(Games{GameId::Rubcard}, "Game", [] { BuildStage(SceneType::Game, "Cards"); });

// Its places have the names of those in the word games.
constexpr std::string_view kTable = R"(
  <object name="Cards" stretch="0 0 0 0">
    <object name="Card" size="300 400"><Label text="ACE"/></object>
    <object name="Board"/> <object name="Wheel"/> <object name="Flying"/>
  </object>)";

constexpr const char* kMotto = "\"Find the words. Grow the valley.\"";

class SecondGameTest : public GameTest {
 protected:
  void Install(GameId game) {
    Choose(game);
    WriteResource("games/cards/Scenes/Cards.xml", kTable);
  }

  // The living components whose classes have their header in words/.
  static std::set<std::string> OfTheWordGame() {
    std::set<std::string> classes, found;
    for (const auto& file : std::filesystem::recursive_directory_iterator("words"))
      classes.insert(file.path().stem());
    for (const Component* component : Scenes::FindAll<Component>(true))
      if (const std::string& name = Type::OfComponent(*component).name(); classes.contains(name))
        found.insert(name);
    return found;
  }
};

TEST_F(SecondGameTest, GetsLobbyMenuCountersAndWindowsButNothingOfTheWordBoard) {
  Install(GameId::Rubcard);
  App::Player()->SetCredits(Decimal(777));
  Start();
  Wait(2);
  EXPECT_TRUE(Sees("\"777\""));
  EXPECT_FALSE(Sees(kMotto));
  Tap("Settings");
  EXPECT_TRUE(Until([] { return Sees("WGSettingsPopup"); }));
  Wait(1);
  EXPECT_FALSE(Sees("HowToPlay")) << "these are the rules of the wheel";
  Tap("Close");
  Wait(1);

  Tap("Play");
  EXPECT_TRUE(Until([] { return Sees("\"ACE\""); }));
  EXPECT_THAT(OfTheWordGame(), testing::IsEmpty());
}

TEST_F(SecondGameTest, ShowsRulesOfItsOwn) {
  Install(GameId::Rubcard);
  WriteResource("games/cards/Windows/WGHowToPlayPopup@Rubcard.xml", R"(
    <object name="Rules" size="600 200"><WGHowToPlayPopup/><WGWindow/><Label text="RUB"/></object>)");
  Start();
  Wait(2);
  Tap("Settings");
  Wait(1);
  Tap("HowToPlay");
  EXPECT_TRUE(Until([] { return Sees("\"RUB\""); }));
}

TEST_F(SecondGameTest, LeavesTheDefaultGameAsItIs) {
  Install(GameId::Lexomire);
  Start();
  EXPECT_TRUE(Until([] { return Sees(kMotto); }));
  Enter(SceneType::Game);
  EXPECT_TRUE(WordRegion::instance());
  EXPECT_THAT(OfTheWordGame(), testing::Contains("WordStreak"));
  EXPECT_FALSE(Scenes::FindObject("Card"));
}

}  // namespace
