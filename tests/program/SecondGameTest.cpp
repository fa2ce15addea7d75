// A game of a few lines, as games/README.md tells to make one, beside all the others.

#include "app/GameTypes.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Player.h"
#include "engine/scene/Resources.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Label.h"
#include "tests/support/GameTest.h"
#include "ui/menus/FeatureMenuItem.h"
#include "ui/stage/StageEntry.h"
#include "ui/stage/StageScenes.h"
#include "words/board/WordRegion.h"

#include <filesystem>
#include <set>

namespace {

constexpr GameId kCardmoor{62};

// Overrides nothing but the type of the scene; all else is the base behavior that the tests look
// at.
struct CardsBehavior : MetaGameBehavior {
  SceneType getActiveSceneType() const override { return TypeOfActiveSceneByName(); }
};

// The whole game: one press of the card wins the level. The level is raised and the coins are
// given before OnLevelAwarded is called.
struct CardTable : Component {
  void TurnCard() {
    MetaGame().SetPlayerLevel(MetaGame().PlayerLevel() + 1);
    App::Player()->AddCredits(5, "Level Complete");
    MetaGame().OnLevelAwarded();
  }
};
// The button in kLevel names TurnCard only in a string, so the function has to be listed here.
DESCRIBE(CardTable, Component) {
  FUNCTIONS(TurnCard);
}

// Besides, it has places of the names that they have in the word games.
constexpr std::string_view kLevel = R"(
  <use template="ui/stage/level">
    <CardTable/>
    <at path="Behind"><use template="ui/background"/></at>
    <at path="Safe/Table">
      <use template="ui/wideButton" name="Card" size="600 180">
        <Button clicked="Stage.TurnCard"/>
        <at path="Label"><Label text="TURN"/></at>
      </use>
      <object name="Board"/> <object name="Wheel"/> <object name="Flying"/>
    </at>
  </use>)";

// The inner quotes belong to it: the tests give Sees a shown text in quotes, and an object by its
// bare name.
constexpr const char* kMotto = "\"Find the words. Enjoy the valley.\"";

class SecondGameTest : public GameTest {
 protected:
  // Not sooner, or tests that go through all games would play it too.
  void Install(GameId game) {
    // Being static in the function, the game and its scene are registered by the first Install and
    // only once, however many tests follow in the same process. From then on they stay, also for
    // tests that choose another game.
    static const GameTypes::Entry cards({
        .id = kCardmoor,
        .name = "Cardmoor",
        .metaGameBehavior = GameTypes::Make<MetaGameBehavior, CardsBehavior>,
    });
    static const GameScene level(Games{kCardmoor}, "Game",
                                 [] { BuildStage(SceneType::Game, "Cards"); });
    Choose(game);
    // Written at every Install, unlike the entries above. "Cards" in BuildStage is the name of
    // this file.
    WriteResource("games/cards/Scenes/Cards.xml", kLevel);
  }

  // The living components whose classes have their header in words/.
  static std::set<std::string> OfTheWordGame() {
    // Takes each file name under words/ without its extension as a class, such as WordRegion for
    // WordRegion.h, and returns those that are alive in the scenes. It relies on headers being
    // named after their classes, and on the directory from which the tests run.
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
  Install(kCardmoor);
  // Set before the start, so that the counter in the lobby shows 777 from the beginning.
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
  EXPECT_TRUE(Until([] { return Sees("\"TURN\""); }));
  // The level has a Board, a Wheel and a Flying as the word games do, yet nothing of theirs may
  // have settled there.
  EXPECT_THAT(OfTheWordGame(), testing::IsEmpty());
}

TEST_F(SecondGameTest, FromALevelMenuAndBackKeyLeadToTheLobby) {
  Install(kCardmoor);
  Start();
  // Each round begins and ends in the lobby, so the second one also shows that a level can be
  // entered again after leaving it by the menu.
  for (const bool byMenu : {true, false}) {
    Tap("Play");
    ASSERT_TRUE(Until([] { return Sees("Card"); }));
    Wait(1);
    if (byMenu)
      Tap("Menu"), Tap("Home");
    else
      Do("key Back");
    EXPECT_TRUE(Until([] { return Sees("Lobby/Safe/Play"); })) << byMenu;
    Wait(1);
  }
}

TEST_F(SecondGameTest, AWonLevelIsPaidAndLeadsToTheNext) {
  Install(kCardmoor);
  Start();
  Tap("Play");
  // Each card adds 5 coins: 500 at the start, then 505 and 510. The card must be there again as
  // well, which means that the next level has come.
  for (const std::string coins : {"505", "510"}) {
    Tap("Card");
    EXPECT_TRUE(Until([&] { return Sees("Card") && Text("TopBar/Coins") == coins; }));
  }
  Restart();
  // Two cards lead from level 1 to 3, and the restart shows that this was saved.
  EXPECT_EQ(App::Player()->level(), 3);
}

TEST_F(SecondGameTest, ShowsRulesOfItsOwn) {
  Install(kCardmoor);
  // The name after the @ ties this window to the one game. With it the settings offer HowToPlay,
  // which they do not for Cardmoor without such a file.
  WriteResource("games/cards/Windows/WGHowToPlayPopup@Cardmoor.xml", R"(
    <object name="Rules" size="600 200"><WGHowToPlayPopup/><WGWindow/><Label text="RUB"/></object>)");
  Start();
  Wait(2);
  Tap("Settings");
  Wait(1);
  Tap("HowToPlay");
  EXPECT_TRUE(Until([] { return Sees("\"RUB\""); }));
}

// In all games, that of this test included.
TEST_F(SecondGameTest, WhatHasNoRoomOnARailStandsInTheMenu) {
  // Registers Cardmoor before GameTypes::All() is asked, so that the loop includes it.
  Install(kCardmoor);
  for (const GameId game : GameTypes::All()) {
    if (!GameTypes::Of(game).metaGameBehavior) continue;  // another one under its own name
    SCOPED_TRACE(NameOf(game));
    Choose(game);
    player().SetLevel(60);
    Start();
    if (game == GameId::Larderlux) Do(R"(restaurant {"taught": true})");
    ASSERT_TRUE(GetTo("tap Menu"));  // past what greets him
    Wait(1);
    // The menu is closed while the entries are added and opened again afterwards, so that it has
    // to take in what has changed.
    Do("key Back");
    Wait(1);
    // Puts four more entries on each rail, named after rail and number, such as RailLeftFour. That
    // is more than a rail has room for.
    for (const char* const rail : {"RailLeft", "RailRight"})
      for (const char* const name : {"One", "Two", "Three", "Four"})
        Resources::Make("ui/stage/railEntry", Scenes::FindObject(rail))
            ->Get<StageEntry>()
            ->title->SetText(Concat(rail, name));
    Wait(1);
    ASSERT_TRUE(GetTo("tap Menu"));
    Wait(1);
    std::set<std::string> entries;
    for (const FeatureMenuItem* const entry : Scenes::FindAll<FeatureMenuItem>())
      entries.insert(entry->featureNameText->text());
    // The menu shows names in capitals. Only the last entry of each rail is asked for, and others
    // may stand there too, since the games have features of their own.
    EXPECT_THAT(entries, testing::IsSupersetOf({"RAILLEFTFOUR", "RAILRIGHTFOUR"}));
  }
}

TEST_F(SecondGameTest, LeavesTheDefaultGameAsItIs) {
  // This registers Cardmoor too but chooses Lexomire, so the default game is tested with the
  // second one beside it.
  Install(GameId::Lexomire);
  Start();
  EXPECT_TRUE(Until([] { return Sees(kMotto); }));
  Enter(SceneType::Game);
  EXPECT_TRUE(WordRegion::instance());
  // Also shows that OfTheWordGame does find such classes; otherwise its empty answer for Cardmoor
  // would prove nothing.
  EXPECT_THAT(OfTheWordGame(), testing::Contains("WordStreak"));
  EXPECT_FALSE(Scenes::FindObject("Card"));
}

}  // namespace
