#pragma once
// A fresh game for tests of levels, with its own generator choice, language and resource files.

#include "app/App.h"
#include "app/GameTypes.h"
#include "app/SceneType.h"
#include "app/behavior/GameplayBehavior.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/GameEcon.h"
#include "app/player/Player.h"
#include "engine/data/Files.h"
#include "engine/scene/Resources.h"
#include "tests/common/Speak.h"
#include "tests/support/GameTest.h"
#include "tests/words/Kept.h"
#include "words/difficulty/DifficultySettingManager.h"
#include "words/levels/LevelHooks.h"

class WordGame : public GameTest {
 protected:
  static inline bool newGenerator, inGameScene;
  static constexpr WordGames::GameNames kGame = WordGames::GameNames::Emberlin;

  // A real game has its real files.
  explicit WordGame(GameId game = kGame) : GameTest(game) {
    newGenerator = true;
    inGameScene = false;
    if (game == kGame) HideContent();
  }
  // Tests of levels write only the lists that they need.
  ~WordGame() override { Logged("There are no words for"); }

  static void ChooseHardLevels() {
    using Difficulty = DifficultySettingManager;
    if (!Difficulty::Instance()) SceneObject::Make("Difficulty")->Add<Difficulty>();
    Difficulty::Instance()->Setting.Mode = DifficultyMode::Challenging;
    Difficulty::Instance()->Setting.StartingLevel = 0;
    App::getGameEcon()->difficultySettingPromptLevel = 0;
  }

  // A file of the game. Word lists and the like are JSON.
  void Write(const std::string& path, std::string_view text, const std::string& game = "Emberlin") {
    WriteResource(Concat("game/", game, "/", path, ".json"), text);
  }
  // One of the English lists that all games share.
  void WriteVocabulary(const std::string& list, std::string_view lines) {
    WriteResource("words/lists/en/" + list + ".txt", lines);
  }

 private:
  struct OwnGameplay : GameplayBehavior {
    bool UseNewLevelGen() const override { return newGenerator; }
  };
  struct OwnMetaGame : MetaGameBehavior {
    SceneType getActiveSceneType() const override {
      return inGameScene ? SceneType::Game : MetaGameBehavior::getActiveSceneType();
    }
    bool supportsLocalization() const override { return true; }
    bool supportsDifficultySetting() const override { return true; }
  };
  static inline const GameTypes::Entry game_{{
      .id = kGame,
      .gameplayBehavior = GameTypes::Make<GameplayBehavior, OwnGameplay>,
      .metaGameBehavior = GameTypes::Make<MetaGameBehavior, OwnMetaGame>,
  }};
  const Kept<LevelHooks> levelHooks_{LevelHooks::Get()};
};
