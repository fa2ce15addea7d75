#pragma once
// For tests of what words bring: the real game scene, with a level whose words the test chooses.

#include "economy/golden/GoldenHooks.h"
#include "tests/words/completion/CompletionTest.h"
#include "ui/themes/ThemesHandler.h"
#include "words/levels/GameLevel.h"
#include "words/levels/PlayingLevel.h"
#include "words/streak/RewardHooks.h"

class RewardsTest : public CompletionTest {
 protected:
  // All words are spelled from the letters of the answers.
  void Play(std::string_view answers, std::string_view extraWords = "", int playerLevel = 8) {
    auto level = std::make_shared<GameLevel>();
    level->answers = answers;
    level->extraWords = extraWords;
    level->word = Join(Letters(Replace(answers, "|", "")), "|");
    level->language = GameLevel::CurrentLanguage();
    level->playerLevel = playerLevel;
    level->challengeWord = Split(answers, "|").front();
    PlayingLevel::SetLevel(GameplayMode::NormalProgression, level);
    App::Player()->SetLevel(playerLevel);
    Enter();
  }
  // The same level again, as after a start of the game.
  void Enter() {
    GameTest::Enter(SceneType::Game);
    Wait(1);
  }
  static void Submit(std::string_view words) {
    for (const std::string& word : Split(words, " ")) WordRegion::instance()->CheckAnswer(word);
  }
  static int Apples() { return App::Player()->stars(); }
  static std::string TextIn(std::string_view part) {
    const SceneObject* const found = Scenes::FindObject(part);
    return found ? found->GetBelow<Label>(true)->text() : Concat("no ", part);
  }

 private:
  const Kept<RewardHooks> hooks_{RewardHooks::Get()};
  const Kept<GoldenHooks> goldenHooks_{GoldenHooks::Get()};
};
