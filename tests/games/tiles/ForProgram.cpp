/*
 * Describes the tile game to tests shared by the program: what is won or paid must outlast a
 * break, and a hint must lead to the store. Each entry holds the steps before the break, those
 * after it and the text expected at the end.
 */
#include "app/player/Prefs.h"
#include "games/tiles/grid/ZVTUIGrid.h"
#include "games/tiles/play/ZVTMainController.h"
#include "tests/program/StoreVisits.h"
#include "tests/program/WonAndPaid.h"

static void OpenTiles(WonAndPaidTest& player, bool knowsExtraWords) {
  Prefs::SetJson(
      "zvt_ftxu_finished",
      Json().Set("basic_ftux_finished", true).Set("extra_word_ftux_finished", knowsExtraWords));
  player.Enter(SceneType::Game);
  // The grid may not exist yet or may still be loading its level.
  player.Until([] {
    const auto* const grid = KVQ::Tilewhirl::ZVTUIGrid::Instance();
    return grid && grid->levelLoaded;
  });
  player.Wait(1);
  player.PassOtherWindows();
}

static std::string TilesHinted(WonAndPaidTest& player) {
  OpenTiles(player, true);
  return WonAndPaidTest::LettersShown();
}

// One letter shown and 60 paid: the hint is neither lost nor charged twice.
static const WonPlace tilesWon({
    "games/tiles",
    GameId::Tilewhirl,
    40,
    WonAndPaidTest::Break::kHome,
    [](WonAndPaidTest& player) {
      TilesHinted(player);
      player.Tap("Hint");
    },
    [](WonAndPaidTest& player) { return Concat(TilesHinted(player), " ", player.Gain()); },
    "1 -60",
});

static const WonPlace tilesWon2({
    "games/tiles",
    GameId::Tilewhirl,
    40,
    WonAndPaidTest::Break::kLink,
    [](WonAndPaidTest& player) {
      OpenTiles(player, false);
      KVQ::Tilewhirl::ZVTMainController::Instance()->CheckAnswer("ZOO", {});
      player.Wait(2);  // its letter waits for the lesson
    },
    [](WonAndPaidTest& player) {
      // The lesson may have up to two pages left, so a missing Continue is no failure.
      for (int pages = 0; pages < 2; ++pages) {
        player.Does("tap Continue");
        player.Wait(2);
      }
      return TilesHinted(player);
    },
    "1",
});

static const WayToStore tilesStore({"games/tiles", GameId::Tilewhirl, 40, "Hint",
                                    StoreVisitor::End::kPending,
                                    [](StoreVisitor& player) { player.EnterLevel(); }});
