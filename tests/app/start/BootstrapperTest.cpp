#include "app/AppConfigs.h"
#include "app/GameTypes.h"
#include "app/SceneManagers.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Prefs.h"
#include "app/scenes/SceneDictator.h"
#include "app/start/AppLoader.h"
#include "app/start/Bootstrapper.h"
#include "engine/data/Log.h"
#include "engine/scene/Scenes.h"
#include "tests/support/GameTest.h"

#include <stdexcept>

namespace {
struct Music : KestrelSingleton<Music> {};
struct Windows : KestrelSingleton<Windows> {};
// Marked to stay in minigames, unlike Windows below, so one trip into a minigame shows both
// outcomes.
const GameManager<Music> music(kAllGames, "Music", 1, InMinigames::kStays);
const GameManager<Windows> windows(kAllGames, "Windows", 2);

// A game that knows its scenes.
struct Behavior : MetaGameBehavior {
  SceneType getActiveSceneType() const override {
    // The type is worked out from the active scene's name at each call; with no active scene the
    // game counts as still starting.
    return Scenes::active() ? GetSceneTypeFromSceneName(Scenes::active()->name())
                            : SceneType::Bootstrap;
  }
};
const GameTypes::Entry bootstrapperTestGame({
    .id = WordGames::GameNames::Glyphmoor,
    .metaGameBehavior = GameTypes::Make<MetaGameBehavior, Behavior>,
});

int returns = 0;
const Step back(kAllGames, Bootstrapper::MinigameLeft(), 0, [] { ++returns; });
}  // namespace

class BootstrapperTest : public GameTest {
 protected:
  BootstrapperTest() : GameTest(GameId::Glyphmoor) {
    Scenes::Register("LaunchScene", [] { SceneManagers::AddTo(SceneType::Lobby); });
    Scenes::Register("Game", [] { SceneManagers::AddTo(SceneType::Game); });
    Scenes::Register("minigame_framework", [] { SceneObject::Make("Board"); });
    // The counter is shared by the whole program, so each test has to begin at zero.
    returns = 0;
  }
  static void Seconds(double seconds) {
    for (double t = 0; t < seconds; t += 0.05) World::Frame(0.05);
  }
  static Bootstrapper& Boot() {
    // The instance is not there as soon as the load is asked for, so frames run until it appears.
    Scenes::Load(AppLoader::kScene);
    while (!Bootstrapper::Instance()) World::Frame(0.05);
    return *Bootstrapper::Instance();
  }
  static std::string LoadedScenes() {
    std::string names;
    // The scene for surviving objects is left out, as it does not tell where the player is. Each
    // name ends in a space, hence "LaunchScene " in the comparisons.
    for (const Scene* scene : Scenes::all())
      if (scene != Scenes::surviving()) names += scene->name() + " ";
    return names;
  }
};

TEST_F(BootstrapperTest, LeadsToTheLobby) {
  EXPECT_FALSE(Bootstrapper::HasEnteredMainGame());
  Bootstrapper& gate = Boot();
  Seconds(1);
  EXPECT_EQ(LoadedScenes(), "LaunchScene ");
  EXPECT_TRUE(Bootstrapper::HasEnteredMainGame());
  EXPECT_EQ(SceneDictator::GetOverlayedSceneType(), SceneType::Lobby);

  // Whatever asks for a first scene now is late.
  gate.HandleNoDeeplinkMinigame();
  gate.UnlockSceneLoading();
  EXPECT_FALSE(gate.IsLoadingScene());
}

TEST_F(BootstrapperTest, ResumesAMiniGameUntilTheLobbyWasSeen) {
  for (const bool entered : {false, true}) {
    // Both passes need a fresh start, since the first has already led into a scene.
    StartOver();
    Prefs::SetInt("kvq_mini", 2);
    // With 0 here the stored minigame 2 is resumed; with 1 it is passed over and the lobby comes
    // up.
    Prefs::SetInt("kvq_mini_dplnk", entered);
    Boot();
    Seconds(1);
    EXPECT_EQ(LoadedScenes(), entered ? "LaunchScene " : "minigame_framework ");
  }
}

TEST_F(BootstrapperTest, LinksLeadOutOfWhateverStands) {
  Scenes::Register("Store", [] {});
  App::Configuration()->minigamesConfig->minigames.emplace_back();
  Bootstrapper& gate = Boot();
  Seconds(1);
  const auto laidOver = [] {
    Scenes::Load("Store", LoadKind::kOverlay);
    Seconds(0.2);
  };
  // An overlay stands on top of the lobby, and the link must clear both, so one name is left.
  laidOver();
  gate.HandleDeeplinkIntoMinigame(3);
  Seconds(1);
  EXPECT_EQ(LoadedScenes(), "minigame_framework ");
  EXPECT_TRUE(Bootstrapper::HasEnteredMainGame()) << "the next start is not this link's";
  laidOver();
  gate.LeadTo(SceneType::Lobby);
  Seconds(1);
  EXPECT_EQ(LoadedScenes(), "LaunchScene ");

  // Of two at once, and while a scene is changing, the last one counts.
  gate.LoadScene(SceneType::Game);
  gate.LeadTo(SceneType::Lobby);
  gate.HandleDeeplinkIntoMinigame(4);
  Seconds(2);
  EXPECT_EQ(LoadedScenes(), "minigame_framework ");
}

TEST_F(BootstrapperTest, PlaysAMiniGameAndComesBack) {
  Bootstrapper& gate = Boot();
  Seconds(1);
  // Kept across the whole trip to tell the same object from a new one made on the return.
  const Ref<Music> music = Music::Instance();
  EXPECT_TRUE(music);
  EXPECT_TRUE(Windows::Instance());

  gate.HandlePlayMinigame(3);
  EXPECT_TRUE(gate.IsLoadingScene());
  // LoadScene does not wait its turn while another load runs, unlike the links, which are carried
  // out afterwards.
  gate.LoadScene(SceneType::Game);  // dropped
  Seconds(1);
  EXPECT_EQ(LoadedScenes(), "minigame_framework ");
  EXPECT_EQ(gate.CurrentMinigame(), 3);
  EXPECT_TRUE(music);
  EXPECT_FALSE(Windows::Instance());

  // Begins only now, so that just the return to the lobby has to be free of warnings.
  LogCapture log;
  gate.HandleLeaveMinigame(false);
  Seconds(2);
  EXPECT_EQ(LoadedScenes(), "LaunchScene ");
  EXPECT_EQ(returns, 1);
  EXPECT_TRUE(Windows::Instance());
  // The lobby's builder adds its managers again, yet the Music that stayed must not be replaced.
  EXPECT_EQ(Music::Instance(), music);
  EXPECT_TRUE(log.lines(LogLevel::Warning).empty());
}

TEST_F(BootstrapperTest, AFailedLoadLeavesTheWayOpen) {
  // Takes the place of the builder that the constructor registered under this name, so the resumed
  // minigame 2 fails to load.
  Scenes::Register("minigame_framework", [] { throw std::runtime_error("no content"); });
  Prefs::SetInt("kvq_mini", 2);
  Bootstrapper& gate = Boot();
  Seconds(1);
  EXPECT_EQ(LoadedScenes(), "LaunchScene ");  // the next best after the boot scene

  // The pointer is compared later rather than the name, because a lobby loaded anew would have the
  // same name.
  const Scene* const lobby = Scenes::active();
  gate.LoadScene(SceneType::RaidAttack);  // there is none
  Seconds(1);
  EXPECT_EQ(Scenes::active(), lobby);
  EXPECT_TRUE(Logged("RaidAttack cannot be loaded"));
  // A refused load must not leave the loading mark set, or the following request for Game would be
  // dropped.
  EXPECT_FALSE(gate.IsLoadingScene());
  gate.LoadScene(SceneType::Game);
  Seconds(1);
  EXPECT_EQ(LoadedScenes(), "Game ");
  EXPECT_TRUE(Logged("no content"));
  EXPECT_TRUE(Logged("its builder failed"));
}
