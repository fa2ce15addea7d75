/*
 * Checks how a scene change by name is carried out with a fader in the world and without one, and
 * how a reload picks its name. The tests register empty scenes, ask SceneChange for one, let
 * LoadedScene run some frames and compare the active scene's name. A fader takes requests over
 * from the direct load, so the active scene then stays as it was.
 */
#include "app/scenes/SceneChange.h"

#include "app/App.h"
#include "app/AppConfigs.h"
#include "app/GameTypes.h"
#include "app/behavior/MetaGameBehavior.h"
#include "common/SceneFader.h"
#include "engine/data/Log.h"
#include "engine/scene/Scenes.h"
#include "tests/support/GameTest.h"

class SceneChangeTest : public GameTest {
 protected:
  static std::string LoadedScene() {
    for (int i = 0; i < 5; ++i) World::Frame(0.02);
    return Scenes::active() ? Scenes::active()->name() : "";
  }
};

struct TestFader : SceneFader {
  bool busy() const override { return isBusy; }
  void GotoScene(std::string_view sceneName) override { asked += Concat(sceneName, " "); }
  bool isBusy = false;
  std::string asked;
};

static void AddTestScenes() {
  for (const char* name : {"Lobby", "Lobby_Neon"}) Scenes::Register(name, Action([] {}));
}

TEST_F(SceneChangeTest, ScenesChangeThroughTheFaderOrAtOnce) {
  AddTestScenes();
  {
    SceneChange::FadeAndLoadScene("Bootstrap_X");
    EXPECT_TRUE(Logged("attempting to load invalid scene index Bootstrap_X"));
  }
  EXPECT_NE(LoadedScene(), "Bootstrap_X");
  SceneChange::FadeAndLoadScene("Lobby");
  EXPECT_EQ(LoadedScene(), "Lobby");
  EXPECT_FALSE(SceneChange::IsLoadingScene());

  auto* fader = SceneObject::Make("Fader")->Add<TestFader>();
  SceneChange::FadeAndLoadScene("Game");
  // Busy is set only after the first request, so "Game" reaches the fader, while "Store" comes
  // during a change and is not passed on. That leaves asked at "Game ".
  fader->isBusy = true;
  EXPECT_TRUE(SceneChange::IsLoadingScene());
  SceneChange::FadeAndLoadScene("Store");
  EXPECT_EQ(fader->asked, "Game ");
  EXPECT_EQ(LoadedScene(), "Lobby");
}

TEST_F(SceneChangeTest, ReloadingTakesThePresentTheme) {
  AddTestScenes();
  Scenes::Load("Lobby");
  // Called for its five frames, which finish the load; the name it returns is not needed.
  LoadedScene();
  int handler = 0;  // that there is one is all that counts here
  App::SetThemesHandler(reinterpret_cast<ThemesHandler*>(&handler));
  App::Configuration()->gameConfig->themesEnabled = true;
  App::SetCurrentThemeName("Neon");
  // Lobby with the theme Neon becomes Lobby_Neon. With the theme name emptied, the next reload
  // drops the ending and leads back to Lobby.
  SceneChange::ReloadScene(false);
  EXPECT_EQ(LoadedScene(), "Lobby_Neon");
  App::SetCurrentThemeName("");
  SceneChange::ReloadScene(true);
  EXPECT_EQ(LoadedScene(), "Lobby");
}

namespace {
struct LeagueGame : MetaGameBehavior {
  std::string GetSceneNameFromSceneType(SceneType) const override { return "Own_League"; }
};
const GameTypes::Entry game({
    .id = WordGames::GameNames::Stavewright,
    .metaGameBehavior = GameTypes::Make<MetaGameBehavior, LeagueGame>,
});
}  // namespace

TEST_F(SceneChangeTest, ReloadingKeepsTheWholeNameThatTheGameGivesAScene) {
  App::SetGame(WordGames::GameNames::Stavewright);
  for (const char* name : {"Own_League", "Own_League_Neon"}) Scenes::Register(name, [] {});
  Scenes::Load("Own_League_Neon");
  LoadedScene();
  // The game's own name holds an underscore, so cutting at the first one would leave "Own". Only
  // the theme's ending may go.
  SceneChange::ReloadScene(false);
  EXPECT_EQ(LoadedScene(), "Own_League");
}
