#pragma once
// For the tests of games that spell one word: the way in, and taps on keys and places.

#include "app/App.h"
#include "app/econ/CurrencyController.h"
#include "app/player/Player.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "minigames/frame/spelling/SpellingScreen.h"
#include "tests/minigames/frame/MinigameTest.h"

class SpellingTest : public MinigameTest {
 protected:
  using Screen = KVQ::Minigames::SpellingScreen;
  using Tile = KVQ::Minigames::SpellingTile;

  static Screen& screen() { return *Scenes::FindFirst<Screen>(); }

  void Open(const std::string& id) {
    Play(id);
    Wait(0.6);
  }

  // Starts a level of that number, which is no tutorial above 0.
  static void GoToLevel(int level) {
    Session().currentPlayerLevel = level;
    Session().HandleGameContinue();
    Wait(0.6);
  }

  static void SetCoins(int coins) {
    App::Player()->SetCredits(coins);
    CurrencyController::HandleBalanceChanged(CurrencyType::credits);
  }

  // Taps a free key for each letter.
  void Type(std::string_view letters) {
    for (const std::string& letter : Letters(letters)) {
      const auto& keys = screen().keyboardTiles;
      const auto key = std::ranges::find_if(keys, [&](const Tile* tile) {
        return !tile->submitted && tile->letter->text() == letter;
      });
      ASSERT_NE(key, keys.end()) << letter;
      Tap((*key)->name());
    }
  }

  // The answer row, with a dot for each empty place.
  static std::string Row() {
    std::string row;
    for (const Tile* place : screen().answerTiles)
      row += place->letter->text().empty() ? "." : place->letter->text();
    return row;
  }

  static int KeysInUse() {
    return int(std::ranges::count_if(screen().keyboardTiles,
                                     [](const Tile* key) { return key->submitted; }));
  }
};
