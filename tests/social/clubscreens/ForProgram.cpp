/*
 * Describes the clubs to the program-wide tests by static objects: one overlay, one place where a
 * prize is won, and four ways to the store. Each holds its setting and the lambdas that carry the
 * player there. The store entries share OpenClub() and differ in the game, the button named and
 * the way the visit ends.
 */
#include "social/clubs/LeaguesManager.h"
#include "social/clubscreens/ScreenHelpers.h"
#include "social/clubscreens/entry/WGLeaguesLoadingPopup.h"
#include "social/clubscreens/scene/LeaguesUIManager.h"
#include "tests/program/Overlays.h"
#include "tests/program/StoreVisits.h"
#include "tests/program/WonAndPaid.h"
#include "ui/overlay/OverlayScene.h"

// Joining comes first and is given time to finish, so that the dock button leads to a club with
// its controls for contributions and the multiplier.
static void OpenClub(StoreVisitor& player) {
  KVQ::Social::Leagues::Clubs()->JoinGuild(1);
  player.Do("idle");
  player.Tap("Dock/Club");
  player.Do("until LeaveClubs");
  player.Wait(1);
}

static const Overlay clubsScreen({
    "clubs",
    SceneType::Leagues,
    [] { return KVQ::Social::Leagues::LeaguesManager::Instance() != nullptr; },
    [] {
      using namespace KVQ::Social::Leagues;
      // With quiet levels the loading popup does the opening. Otherwise the scene opens only if
      // the first answer has come, and without it nothing opens.
      if (HasQuietLevels())
        WGLeaguesLoadingPopup::Open();
      else if (LeaguesManager::Instance()->InitialResponseSuccess())
        OverlayScene::Open(SceneType::Leagues, {}, &LeaguesUIManager::OnSceneLeft);
    },
    true,
});

static const WonPlace clubscreensWon({
    "social/clubscreens",
    GameId::Lexomire,
    30,
    WonAndPaidTest::Break::kTwoDays,
    [](WonAndPaidTest& player) {
      KVQ::Social::Leagues::Clubs()->JoinGuild(1);
      player.Do("idle");
      player.Do("clock +8d");
      player.Wait(60);
      player.Do("idle");
    },
    [](WonAndPaidTest& player) {
      player.Enter(SceneType::Lobby);
      // Other windows may cover the dock, so they are passed until the tap succeeds.
      do player.PassOtherWindows();
      while (!player.Does("tap Dock/Club"));
      player.Tap("Collect");
      return ToText(player.Coins() > 1000);
    },
    "True",
});

static const WayToStore clubscreensStore({
    "social/clubscreens",
    GameId::Lexomire,
    30,
    "Give",
    StoreVisitor::End::kOffline,
    [](StoreVisitor& player) {
      OpenClub(player);
      player.Tap("Contribute");
    },
});

static const WayToStore clubscreensStore2({
    "social/clubscreens",
    GameId::Lexomire,
    30,
    "Increase1",
    StoreVisitor::End::kSaleBought,
    [](StoreVisitor& player) {
      OpenClub(player);
      player.Tap("Multiplier");
    },
});

static const WayToStore clubscreensStore3({
    "social/clubscreens",
    GameId::Saywheel,
    30,
    "Give",
    StoreVisitor::End::kPackBought,
    [](StoreVisitor& player) {
      OpenClub(player);
      player.Tap("Contribute");
    },
    true,
});

static const WayToStore clubscreensStore4({
    "social/clubscreens",
    GameId::Saywheel,
    30,
    "Increase1",
    StoreVisitor::End::kClosed,
    [](StoreVisitor& player) {
      OpenClub(player);
      player.Tap("Multiplier");
    },
    true,
});
