#pragma once
// For the tests of games that spell one word: the way in, and taps on keys and places.

#include "app/econ/CurrencyController.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "minigames/frame/spelling/SpellingScreen.h"
#include "tests/minigames/frame/MinigameTest.h"
#include "tests/support/PlayedGame.h"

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
    CurrencyController::DebitBalance(CurrencyController::GetBalance(), "test");
    CurrencyController::CreditBalance(coins, "test");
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

// The real program, by taps: five levels to the first checkpoint, a kill, and out by the pause.
inline void PlaySpellingGame(const std::string& id, const std::string& firstPiece = "Key0",
                             const std::vector<std::string>& wayHome = {
                                 "Pause", "Resume", "Pause", "Quit", "Collect", "Home"}) {
  const TestFolder data;
  const LocalServer server;
  WithoutDailyWindows(server);
  const auto enter = [&](PlayedGame& game) {
    const auto does = [&game](const std::string& command) { return game.Does(command); };
    ASSERT_TRUE(game.Does("idle"));
    ASSERT_TRUE(GetPast(does, "tap Minigames"));
    ASSERT_TRUE(game.Does("until MinigamesPopup"));
    game.Do("wait 1");
    for (int page = 0; page < 8 && !game.Does("tap Games/" + id); ++page)
      for (const char* command :
           {"press 540,500", "move 540,1100", "wait 0.5", "release", "wait 1"})
        game.Do(command);
    ASSERT_TRUE(game.Does("idle"));
    ASSERT_TRUE(game.Does("until " + firstPiece));
    game.Do("wait 1");
  };
  {
    PlayedGame game(data.path(), "--server " + server.Url());
    for (const char* command : {"until Play", "idle", R"(player {"level": 45})", "wait 1"})
      ASSERT_TRUE(game.Does(command)) << command;
    ASSERT_NO_FATAL_FAILURE(enter(game));
    for (int level = 0; level < 5; ++level) ASSERT_TRUE(game.Does("solve")) << level;
    ASSERT_TRUE(game.Does("until MinigamesCheckpoint_Window"));
  }
  PlayedGame game(data.path(), "--server " + server.Url());
  ASSERT_TRUE(game.Does("until Play"));
  ASSERT_NO_FATAL_FAILURE(enter(game));
  EXPECT_EQ(game.Text("TopBar/Level"), "LVL 6");
  for (const std::string& button : wayHome) {
    ASSERT_TRUE(game.Does("until " + button)) << button;
    game.Do("wait 1");
    ASSERT_TRUE(game.Does("tap " + button)) << button;
  }
  EXPECT_TRUE(game.Does("until MinigamesPopup"));
  EXPECT_EQ(game.Do("errors").find("error"), std::string::npos);
}
