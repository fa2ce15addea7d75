#pragma once
// A fresh game for tests of levels, with its own generator choice, language and resource files.

#include "app/App.h"
#include "app/GameTypes.h"
#include "app/behavior/GameplayBehavior.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Player.h"
#include "engine/data/Files.h"
#include "engine/play/Settings.h"
#include "engine/scene/Resources.h"
#include "tests/common/Speak.h"
#include "tests/engine/scene/Probe.h"
#include "tests/words/Kept.h"
#include "words/levels/LevelHooks.h"

#include <filesystem>
#include <unistd.h>

class WordGame : public FreshWorld {
 protected:
  static inline bool newGenerator;
  static constexpr WordGames::GameNames kGame = WordGames::GameNames::Emberlin;

  void SetUp() override {
    FreshWorld::SetUp();
    LevelHooks& hooks = LevelHooks::Get();  // nobody else has a say in levels
    hooks.extraWordLevels = {};
    hooks.playsChallengingLevels = hooks.firstTutorialDue = hooks.boardHasCompletedWord = {};
    App::SetGame(kGame);
    newGenerator = true;
    std::filesystem::remove_all(folder_);
    Resources::ClearRoots();
    Resources::AddRoot(folder_);
  }
  void TearDown() override {
    Resources::ClearRoots();
    std::filesystem::remove_all(folder_);
    FreshWorld::TearDown();
  }

  // The game ends and starts again, with what it had stored.
  void Restart() {
    World::Reset();
    App::SetGame(kGame);
    std::filesystem::create_directories(folder_);
    Settings::Open(folder_ + "/settings.db");
  }
  // A file of the game. Word lists and the like are JSON.
  void Write(const std::string& path, std::string_view text, const std::string& game = "Emberlin") {
    const std::string file = folder_ + "/game/" + game + "/" + path + ".json";
    std::filesystem::create_directories(std::filesystem::path(file).parent_path());
    Files::Write(file, text);
  }
  // One of the English lists that all games share.
  void WriteVocabulary(const std::string& list, std::string_view lines) {
    std::filesystem::create_directories(folder_ + "/words/lists/en");
    Files::Write(folder_ + "/words/lists/en/" + list + ".txt", lines);
  }

  const std::string folder_ = testing::TempDir() + "word_game_" + std::to_string(getpid());

 private:
  struct OwnGameplay : GameplayBehavior {
    bool UseNewLevelGen() const override { return newGenerator; }
  };
  struct OwnMetaGame : MetaGameBehavior {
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
