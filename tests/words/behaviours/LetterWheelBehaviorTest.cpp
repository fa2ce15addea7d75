/*
 * Checks which behaviour objects a game gets and what they answer: preference keys, wheel size,
 * tracking names and the way home. Some tests make a behaviour directly, the others switch the
 * whole program to a game first and ask for the current one. The last test also loads two bare
 * scenes and runs frames, because going home is a change of scene that takes time.
 */
#include "app/App.h"
#include "app/behavior/BehaviorHooks.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "engine/scene/Scenes.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"
#include "tests/support/GameTest.h"
#include "ui/themes/ThemesHandler.h"
#include "words/behaviours/LXQBehaviors.h"
#include "words/behaviours/PKQBehaviors.h"
#include "words/flow/FlowHooks.h"
#include "words/levels/GameLevel.h"
#include "words/levels/PlayingLevel.h"

using enum WordGames::GameNames;

class LetterWheelBehaviorTest : public GameTest {
 protected:
  // MetaGame() answers for the current game, so the game is set first. It stays the current one
  // after the call.
  static MetaGameBehavior& Meta(WordGames::GameNames game) {
    App::SetGame(game);
    return MetaGame();
  }
};

TEST_F(LetterWheelBehaviorTest, EveryGameWithoutClassesOfItsOwnIsTheDefaultOne) {
  EXPECT_TRUE(dynamic_cast<LXQMetaGameBehavior*>(&Meta(Lexomire)));
  EXPECT_TRUE(dynamic_cast<LXQMetaGameBehavior*>(&Meta(Glyphmoor)));
  EXPECT_TRUE(dynamic_cast<PKQMetaGameBehavior*>(&Meta(Pocketril)));
}

TEST_F(LetterWheelBehaviorTest, TheSisterGameKeepsItsLevelsApart) {
  const LXQGameplayBehavior lexomire;
  const PKQGameplayBehavior pocketril;
  EXPECT_NE(lexomire.GetCurrentLevelPlayerPrefKey(), pocketril.GetCurrentLevelPlayerPrefKey());
  EXPECT_NE(lexomire.GetExtraRequiredWordsPrefKey_NormalGameplay(),
            pocketril.GetExtraRequiredWordsPrefKey_NormalGameplay());
}

TEST_F(LetterWheelBehaviorTest, TheSisterGamesWheelGrowsWithItsLetters) {
  const PKQGameplayBehavior pocketril;
  // Indexed by the number of letters. Up to four letters the radius is 250, then it grows by 7.5 a
  // letter, cut to a whole number: five give 257, seven give 272, eight give 280.
  const int radii[] = {250, 250, 250, 250, 257, 265, 272, 280, 280};
  for (int letters = 0; letters < 9; ++letters)
    EXPECT_EQ(pocketril.GetWordPanRadius(letters), radii[letters]) << letters;
}

TEST_F(LetterWheelBehaviorTest, LevelsAreTrackedByPlaceAndWord) {
  const MetaGameBehavior& game = Meta(Lexomire);
  const auto level = std::make_shared<GameLevel>();
  level->word = "T|A|R";
  level->answers = "ART|RAT";
  level->playerLevel = App::Player()->level();
  PlayingLevel::SetLevel(GameplayMode::NormalProgression, level);
  EXPECT_EQ(game.GetLevelNameForTracking(), "T|A|R");
  // The stored level counts from 0 and is shown from 1, while the chapter is used as it is stored:
  // chapter 2 with level 4 gives "2-5".
  EXPECT_EQ(game.GetLevelForTracking(),
            Format("{0}-{1}", Prefs::currentChapter(), Prefs::currentLevel() + 1));
}

TEST_F(LetterWheelBehaviorTest, HomeLeavesTheChallengeForTheLobby) {
  // Static, so that the lambdas below reach it without a capture. It is set on a line of its own
  // because a static initializer runs only once, even if the test is repeated.
  static bool challenge;
  challenge = true;
  const auto before =
      std::exchange(PlayerHooks::Get().playingDailyChallenge.answer, [] { return challenge; });
  static const Step end(kAllGames, FlowHooks::Get().homeClicked, 0, [] { challenge = false; });
  // Both scene names end in the theme's name, which is set to "Bare" before the game scene is
  // loaded.
  Scenes::Register("Game_Bare", Action([] { SceneObject::Make("Board"); }));
  Scenes::Register("LaunchScene_Bare", Action([] { SceneObject::Make("Play"); }));
  MetaGameBehavior& game = Meta(Lexomire);
  App::SetCurrentThemeName("Bare");
  Scenes::Load("Game_Bare");
  for (int i = 0; i < 5; ++i) World::Frame(0.1);
  ASSERT_EQ(game.getActiveSceneType(), SceneType::Game);
  EXPECT_TRUE(game.AdsAllowedByScene());

  game.OnClickHome();
  // No frame has run since the click, so the step on homeClicked was called within OnClickHome.
  // The change of scene comes later, within the 3 s of frames below.
  EXPECT_FALSE(challenge);
  EXPECT_EQ(AmplitudePluginHelper::lastFeatureAccessPoint,
            AmplitudePluginHelper::FeatureAccessPoints::lobby_dcpause_home_button);
  for (int i = 0; i < 30; ++i) World::Frame(0.1);
  EXPECT_EQ(game.getActiveSceneType(), SceneType::Lobby);
  EXPECT_FALSE(game.AdsAllowedByScene());
  PlayerHooks::Get().playingDailyChallenge.answer = before;
}
