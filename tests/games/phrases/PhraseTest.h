#pragma once
// The phrase game with lists of the test's own, and the moves that most of its tests make.

#include "app/App.h"
#include "app/player/Player.h"
#include "games/phrases/level/SWQDataParser.h"
#include "games/phrases/play/SWQGameplayController.h"
#include "tests/support/GameTest.h"

class PhraseTest : public GameTest {
 protected:
  PhraseTest() : GameTest(GameId::Saywheel) {}

  void List(std::string_view name, const std::vector<std::string>& phrases) {
    std::string text = "header\n";
    for (size_t i = 0; i < phrases.size(); ++i)
      text += Concat("p", i, "\t", i, "\tA clue\t", phrases[i], "\n");
    WriteResource(Concat("game/Saywheel/Levels/Standard/SWQLevels", name, ".txt"), text);
  }

  // Below the level of the first daily bonus no window comes by itself.
  void Play(std::string phrase, int level = 5) {
    List("_en", {phrase});
    App::Player()->SetLevel(level);
    App::Player()->playerBucket = "B";
    App::Player()->SaveState();
    Enter(SceneType::Game);
  }

  void Keys(std::string_view letters) {
    for (const char letter : letters) Tap(Concat("Key", letter));
  }
  // The last letter also fills what is left.
  void Guess(std::string_view letters) {
    Tap("Solve");
    Wait(0.5);
    Keys(letters);
    while (Game().First(SWQLetterSlotState::Blank) >= 0) Keys(letters.substr(letters.size() - 1));
    Tap("Solve");
  }
  void OpenChest() {
    Tap("Chest");
    Tap("Card 2");
  }
  void Continue() {
    Restart();
    Tap("Play");
    ASSERT_TRUE(Until([] { return Sees("Keyboard") || Sees("SWQLevelCompletePopup"); }));
    Wait(0.6);
  }

  static SWQGameplayController& Level() { return *SWQGameplayController::Instance(); }
  static SWQGameplayState& Game() { return Level().currentGame; }
  static std::string Board() { return Game().GetCurrentDisplayString(); }
  static int Gems() { return App::Player()->gems(); }
};
