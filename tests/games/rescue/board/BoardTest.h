/*
 * Turns short drawings of columns into level data and back, and plays the board by taps. Lay hands
 * the drawn level to the mode and the board and starts it, entering the game first if there is no
 * board yet. After a turn, Column draws the board's data in the same signs, so a test compares
 * text with text. Taps are followed by a few frames or by Settle, because the board needs time to
 * act on them.
 */
#pragma once
// The pet-rescue board in a test's own process, with levels of the test's own.

#include "app/App.h"
#include "games/rescue/board/PWQGameUIController.h"
#include "games/rescue/modes/PawlexaController.h"
#include "games/rescue/player/PWQGameEcon.h"
#include "games/rescue/player/PWQPlayer.h"
#include "tests/support/GameTest.h"
#include "ui/windows/WGWindowManager.h"

namespace Pawlexa {

// A column from the ground up: after a letter, # is a crate, % a web and ! a balloon. A * is a pet.
inline Json DrawnColumn(std::string_view drawn) {
  // The flag rows grow with the letters, and a cover marks the last row so far, so it has to
  // follow a letter. "c%do*" gives the letters "cdo", the web row "x--", two rows of "---" and a
  // pet. A - counts as a letter.
  std::string letters, flags[3];
  for (const char sign : drawn) {
    if (const size_t cover = std::string_view("#%!").find(sign); cover < 3) {
      flags[cover].back() = 'x';
    } else if (sign != '*') {
      letters += sign;
      for (std::string& row : flags) row += '-';
    }
  }
  Json column;
  column.Set("ip", drawn.ends_with('*')).Set("mch", letters.size()).Set("il", letters);
  return column.Set("ldt", letters)
      .Set("tlcr", flags[0])
      .Set("tlsw", flags[1])
      .Set("tlbl", flags[2]);
}

// Covers come out in the order #, %, !, whatever order they were drawn in: "o!%" returns as "o%!".
inline std::string Drawing(const ColData& column) {
  std::string drawn;
  for (int row = 0; row < std::ssize(column.letterData); ++row)
    drawn += Concat(std::string(1, column.letterData[row]), column.IsTileCrate(row) ? "#" : "",
                    column.IsTileSpiderweb(row) ? "%" : "", column.IsTileBalloon(row) ? "!" : "");
  return drawn + (column.initialPet ? "*" : "");
}

class BoardTest : public GameTest {
 protected:
  BoardTest() : GameTest(GameId::Pawlexa) {}

  static PWQGameUIController& Board() { return *PWQGameUIController::Instance(); }
  static PWQGameMode& Mode() { return *PawlexaController::Instance()->currentGame(); }
  // This reads the level data, not the tiles on the screen, which may still be moving.
  static std::string Column(int id) { return Drawing(*Board().currentData->colData.at(id)); }

  // Up to the first move, past all tutorials.
  void Play(int level) {
    App::Player()->SetLevel(level);
    // Coin counts in the tests start from these 500.
    App::Player()->SetCredits(Decimal(500));
    PWQPlayer::Instance()->tutorialCompleted = 0x7e;
    App::Player()->SaveState();
    Resume();
  }
  void Resume() {
    // Set here and not in Play, so that it also holds when a test resumes after a restart.
    App::getGameEcon()->dbFtuxLevel = 100000;
    Enter(SceneType::Game);
    Begin();
  }
  // Offers that come before it are put away.
  void AwaitWindow(std::string_view name) {
    // A failed assertion here ends this helper, not the test that called it.
    ASSERT_TRUE(Until([name] {
      const SceneObject* const shown = WGWindowManager::Instance()->CurrentWindow();
      if (shown && shown->activeInTree() && shown->name() != name)
        WGWindowManager::Instance()->CloseCurrentWindow();
      return Sees(name);
    }));
  }
  void Begin() {
    AwaitWindow("PWQLevelIntroPopup");
    Tap("Start");
    ASSERT_TRUE(Until([] { return !Sees("PWQLevelIntroPopup"); }));
    Wait(0.3);
  }
  void Lay(std::initializer_list<std::string_view> columns, int extraPets = 0) {
    if (!PWQGameUIController::Instance()) Play(30);
    Json drawn;
    for (const std::string_view column : columns) drawn.Add(DrawnColumn(column));
    const Json level = Json().Set("lvl", 30).Set("spr", extraPets).Set("c", drawn);
    // Two separate objects are made from the same drawing, so a change to the level in play leaves
    // the backup as it was.
    Mode().backupLevelData = std::make_shared<PWQLevelData>(level);
    Mode().currentLeveldata = std::make_shared<PWQLevelData>(level);
    Mode().FillSpawnList();
    Board().Init(Mode().currentLeveldata);
    Begin();
  }

  void Touch(int column, int row) {
    Tap(Board().currentColumns.at(column)->LetterAt(row)->object()->worldPosition());
    Frames(2);
  }
  void Spell(std::string_view word) {
    for (const char letter : word) {
      // Each letter is looked up after the tap before it, so the search sees the selection as it
      // then stands.
      const PWQLetterTile* const tile = Board().FindLetterTile(letter);
      ASSERT_TRUE(tile);
      Touch(tile->Column()->Id(), tile->RowIndex());
    }
  }
  void Submit(std::string_view word) {
    Spell(word);
    Tap("Submit");
    Settle();
  }
  void Settle() {
    // A won or lost level may not take input again, so its end counts as settled too.
    ASSERT_TRUE(Until([] { return Board().AllowUserInput() || !Board().isPlaying; }));
  }
};

}  // namespace Pawlexa
