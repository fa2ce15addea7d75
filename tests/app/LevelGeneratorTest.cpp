/*
 * Checks which version of the level generator is chosen, when it is brought up, and how a link
 * into the game waits for it. CheckLevelGenMode combines the knob with the language and stores a
 * number, from which LevelGenVersionToUse derives the version in use. Two test generators write
 * their digit into one string when brought up, so an empty string means that none was. Both report
 * readiness through one shared flag.
 */
#include "app/GameTypes.h"
#include "app/LevelGenerator.h"
#include "app/ZareRir.h"
#include "app/behavior/GameplayBehavior.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Prefs.h"
#include "app/start/Bootstrapper.h"
#include "app/support/KnobsModel.h"
#include "tests/common/Speak.h"
#include "tests/support/GameTest.h"

namespace {
std::string broughtUp;
bool levelsReady = false;

const LevelGenerator::Entry levelGeneratorTestFirst(kAllGames, {1, [] { broughtUp += "1"; },
                                                                [] { return levelsReady; }});
const LevelGenerator::Entry levelGeneratorTestSecond(kAllGames, {2, [] { broughtUp += "2"; },
                                                                 [] { return levelsReady; }});

// Ties the gameplay to the stored choice, so the test game follows whatever version the checks
// select.
struct OwnGameplay : GameplayBehavior {
  bool UseNewLevelGen() const override { return ZareRir::LevelGenVersionToUse() == 2; }
};
struct OwnMetaGame : MetaGameBehavior {
  bool supportsLocalization() const override { return true; }
};
const GameTypes::Entry levelGeneratorTestGame({
    .id = WordGames::GameNames::Chainwick,
    .gameplayBehavior = GameTypes::Make<GameplayBehavior, OwnGameplay>,
    .metaGameBehavior = GameTypes::Make<MetaGameBehavior, OwnMetaGame>,
});
}  // namespace

class LevelGeneratorTest : public GameTest {
 protected:
  void SetUp() override {
    App::SetGame(WordGames::GameNames::Chainwick);
    broughtUp.clear();
    levelsReady = false;
  }
  static void Check(const Json& knob) {
    // A null knob becomes an object without "lgv", which tests the default rather than a null
    // value.
    const Json none = Json::EmptyObject();
    KnobsModel::Set("word_gameplay", knob.IsNull() ? none : Json().Set("lgv", knob));
    ZareRir::CheckLevelGenMode();
  }
};

TEST_F(LevelGeneratorTest, KnobAndLanguageChooseTheVersion) {
  const struct {
    const char* language;
    Json knob;
    // The stored number may differ from the one used: 7 is stored as it is and "x" as 0, yet both
    // lead to version 2. German gives 1 even when the knob asks for 2.
    int stored, used;
  } cases[] = {
      {"en", {}, 2, 2},  {"en", 1, 1, 1},  {"en", 7, 7, 2},
      {"en", "x", 0, 2}, {"de", {}, 1, 1}, {"de", 2, 1, 1},
  };
  EXPECT_EQ(ZareRir::LevelGenVersionToUse(), 2);  // nothing stored yet
  for (const auto& c : cases) {
    Speak(c.language);
    Check(c.knob);
    // The default of -1 tells a missing entry from a stored 0.
    EXPECT_EQ(Prefs::GetInt("c_lgv", -1), c.stored) << c.language << c.knob.Write();
    EXPECT_EQ(ZareRir::LevelGenVersionToUse(), c.used) << c.language << c.knob.Write();
  }
  EXPECT_EQ(broughtUp, "");  // no level was asked for yet
}

TEST_F(LevelGeneratorTest, AnotherVersionIsBroughtUpAtOnce) {
  // Acts as if version 2 were loaded. The empty knob chooses 2 again, so nothing is brought up; 1
  // differs and is brought up once, though it is checked twice.
  ZareRir::CurrentlyLoadedLevelGenVersion = 2;
  Check({});
  EXPECT_EQ(broughtUp, "");
  Check(1);
  Check(1);
  EXPECT_EQ(broughtUp, "1");
  EXPECT_EQ(ZareRir::CurrentlyLoadedLevelGenVersion, 1);
}

TEST_F(LevelGeneratorTest, ALinkIntoTheGameWaitsForTheLevelsButNotForEver) {
  for (const char* scene : {"Game", "LaunchScene"}) Scenes::Register(scene, [] {});
  for (const bool ready : {true, false}) {
    StartOver();
    // The framework calls SetUp once per test, so the second round has to repeat it to choose the
    // game and clear the shared state.
    SetUp();
    auto* gate = SceneObject::Make("Gate")->Add<Bootstrapper>();
    gate->HandleDeeplinkMainGame();
    World::Frame(0.1);  // the gate opens
    EXPECT_EQ(broughtUp, "2");
    // Five seconds without levels must not yet start a scene.
    for (int i = 0; i < 50; ++i) World::Frame(0.1);
    EXPECT_FALSE(gate->IsLoadingScene());
    levelsReady = ready;
    // Fifteen more seconds cover both ends: ready levels lead to the game, and levels that stay
    // unready make the gate give up and open the launch scene.
    for (int i = 0; i < 150; ++i) World::Frame(0.1);
    EXPECT_TRUE(Scenes::Find(ready ? "Game" : "LaunchScene"));
  }
}
