// Lobby and game scene as the player meets them: on every shape of screen, with what features add.

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/CurrencyController.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/Shape.h"
#include "tests/support/GameTest.h"
#include "ui/stage/Arrives.h"
#include "ui/stage/ButtonPlayGame.h"
#include "ui/stage/StagePart.h"

// The parts below are registered for the whole program, so this flag keeps them out of every scene
// until a test asks for them.
static bool withParts = false;
static const auto wanted = [] { return withParts; };
static const StagePart later(kAllGames, StagePart::Standing, 20, "ui/star", wanted);
// Registered after the star but with 10 against its 20, so the expected "Toggle Star" shows that
// the number decides and not the order of registration.
static const StagePart sooner(kAllGames, StagePart::Standing, 10, "ui/toggle", wanted);
static const StagePart never(kAllGames, StagePart::Standing, 15, "ui/tile", [] { return false; });

class StageTest : public GameTest {
 protected:
  // The flag is static and would otherwise keep the value an earlier test gave it.
  StageTest() { withParts = false; }

  static MetaGameBehavior& game() { return MetaGame(); }

  // Gives the scene up to five frames to load, then runs 1.5 seconds in ten steps so that the
  // arriving parts are at rest. A failed assertion leaves only this helper; the test itself goes
  // on.
  void Load(std::string_view scene) {
    const auto load = Scenes::Load(scene);
    for (int i = 0; i < 5 && !load->done(); ++i) Frame();
    ASSERT_TRUE(load->done() && !load->failed()) << scene;
    for (int i = 0; i < 10; ++i) Frame(0.15);  // all has arrived
  }
  // The level is added only while its label is active, so "PLAY" alone means that no level is
  // shown.
  static std::string PlayText() {
    const auto* const play = Scenes::FindFirst<ButtonPlayGame>();
    const bool hasLevel = play->levelLabel->object()->active();
    return play->buttonLabel->text() + (hasLevel ? ", " + play->levelLabel->text() : "");
  }
};

TEST_F(StageTest, KeepsWhatCanBeTouchedInTheSafeArea) {
  struct Window {
    int width, height;
    ScreenInsets covered;
  };
  game().SetPlayerLevel(60);  // with all its buttons, and no tutorial
  for (const char* const scene : {"LaunchScene", "Game", "LaunchScene_Skeuomorphic"}) {
    Load(scene);
    // The first size comes again at the end without insets, so the layout must also recover from
    // the narrower and covered screens before it.
    for (const Window& window : {Window{540, 960}, Window{540, 1200, {0, 30, 0, 60}},
                                 Window{720, 960}, Window{540, 960}}) {
      renderer().SetInsets(window.covered);
      renderer().Resize(window.width, window.height);
      Frames(2);
      const Rect safe = Screen::safe();
      int buttons = 0;
      for (const Button* const button : Scenes::FindAll<Button>()) {
        const Rect place = button->object()->worldRect();
        // A rectangle equals its overlap with the safe area only if it lies wholly inside.
        EXPECT_EQ(place.Intersection(safe), place)
            << scene << " " << window.width << " x " << window.height << ": "
            << button->object()->Path();
        ++buttons;
      }
      // Without a least number of buttons, a scene that showed none would pass the loop above.
      EXPECT_GE(buttons, Contains(scene, "Game") ? 5 : 2) << scene;
    }
  }
}

TEST_F(StageTest, InvitesToTheNextLevel) {
  struct Case {
    int level;
    const char* text;
  };
  // Up to 9999 the level is written in full; 12999 is cut to whole thousands, not rounded up to
  // 13K.
  for (const Case& c : {Case{1, "PLAY"}, Case{2, "PLAY, LEVEL 2"}, Case{9999, "PLAY, LEVEL 9999"},
                        Case{12999, "PLAY, LEVEL 12K"}}) {
    game().SetPlayerLevel(c.level);
    Load("LaunchScene");
    EXPECT_EQ(PlayText(), c.text);
  }
}

TEST_F(StageTest, EachGameHasItsLight) {
  // Loads the scene anew on each call, so that a change of game made in between takes effect.
  const auto sky = [this] {
    Load("LaunchScene");
    return Scenes::FindObject("Sky1")->Get<Shape>()->colorTop();
  };
  const Color evening = sky();
  EXPECT_NE(evening, Color());
  App::SetGame(WordGames::GameNames::Pocketril);
  EXPECT_NE(sky(), evening);
}

TEST_F(StageTest, TheBoardArrivesInAWave) {
  game().SetPlayerLevel(60);
  // The Load helper is not used here, as it would run past the wave that this test watches.
  const auto load = Scenes::Load("Game");
  while (!Scenes::FindFirst<Arrives>()) Frame(0.01);
  Frame(0.01);
  const std::vector<Arrives*> places = Scenes::FindAll<Arrives>();
  const auto size = [](const Arrives* place) { return place->object()->scale().x; };
  EXPECT_EQ(size(places.back()), 0);
  // After another 0.12 seconds the first part must be ahead of the last; one more second brings
  // all of them to full size.
  for (int i = 0; i < 12; ++i) Frame(0.01);
  EXPECT_GT(size(places.front()), size(places.back()));
  for (int i = 0; i < 10; ++i) Frame(0.1);
  for (const Arrives* const place : places) EXPECT_EQ(size(place), 1);
}

TEST_F(StageTest, GoesToTheLevelAndBack) {
  game().SetPlayerLevel(60);  // past the tutorials, which keep the back key to themselves
  Load("LaunchScene");
  Tap(Scenes::FindObject("Play")->worldRect().centre());
  for (int i = 0; i < 20; ++i) Frame(0.1);
  EXPECT_EQ(game().getActiveSceneType(), SceneType::Game);
  Key("Back");
  for (int i = 0; i < 20; ++i) Frame(0.1);
  EXPECT_EQ(game().getActiveSceneType(), SceneType::Lobby);
}

TEST_F(StageTest, TakesUpWhatFeaturesAddInTheirOrder) {
  Load("LaunchScene");
  EXPECT_TRUE(Scenes::FindObject("Standing")->children().empty());
  // The condition of a part is asked when a scene loads, so the scene has to be loaded again for
  // the change to show.
  withParts = true;
  Load("LaunchScene");
  std::string names;
  for (const SceneObject* entry : Scenes::FindObject("Standing")->children())
    names += entry->name() + " ";
  EXPECT_EQ(names, "Toggle Star ");
}

TEST_F(StageTest, ShowsCoinsAsTheyChange) {
  Load("LaunchScene");
  const auto shown = [] { return Scenes::FindObject("Coins")->GetBelow<Label>()->text(); };
  const Decimal before = CurrencyController::GetBalance();
  // Credits just the difference, so the balance ends at 1234 whatever it was: from 200 it would
  // add 1034. No frame passes before the check, so the label has to follow at once.
  CurrencyController::CreditBalance(Decimal(1234) - before, "test");
  EXPECT_EQ(shown(), "1,234");
}
