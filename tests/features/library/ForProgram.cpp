/*
 * Enters the library in three lists of the program's tests: as a window that can lie over the
 * game, as a place where something is bought and must be kept, and as a way to the store. Each
 * entry is a static object, so it exists before a test runs, and brings the taps that lead to its
 * place.
 */
#include "app/player/Player.h"
#include "features/library/TheLibraryLogic.h"
#include "features/library/screens/TheLibraryMainScreen.h"
#include "tests/program/Overlays.h"
#include "tests/program/StoreVisits.h"
#include "tests/program/WonAndPaid.h"
#include "ui/overlay/OverlayScene.h"

static const Overlay libraryScreen({
    "library",
    SceneType::Library,
    [] { return kWordGames.HasRunning(); },
    [] {
      OverlayScene::Open(SceneType::Library,
                         [](OverlayScene& scene) { scene.ShowScreen<TheLibraryMainScreen>(); });
    },
    true,
});

static const WonPlace libraryWon({
    "features/library",
    GameId::Lexomire,
    60,
    WonAndPaidTest::Break::kEnd,
    [](WonAndPaidTest& player) {
      // Exactly 8 gems: a pack takes 5 and leaves 3, and its five books join one already owned,
      // hence "6 3".
      App::Player()->AddGems(8 - App::Player()->gems(), "Test");
      App::Player()->SaveState();
      for (const char* button : {"LibraryEntry", "NewBooks", "BookPack/Buy"}) player.Tap(button);
    },
    [](WonAndPaidTest&) {
      return Concat(TheLibraryLogic::PlayerBooks().size(), " ", App::Player()->gems());
    },
    "6 3",
});

static const WayToStore libraryStore({
    "features/library",
    GameId::Lexomire,
    60,
    "BookPack/Buy",
    StoreVisitor::End::kClosed,
    [](StoreVisitor& player) {
      for (const char* const button : {"LibraryEntry", "NewBooks"}) player.Tap(button);
    },
    true,
});
