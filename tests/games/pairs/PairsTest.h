/*
 * Gives the tests of the pair game short ways to its controllers and to a state worth testing.
 * OpenData adds the content and the collections alone, for rules and records. Play sets the
 * player's level and coins and then enters the game scene through Resume, which waits until the
 * board has opened. The accessors dereference the controllers' instances, so one of these has to
 * run first.
 */
#pragma once
// The picture-pair game in a test's own process.

#include "app/App.h"
#include "app/player/Player.h"
#include "games/pairs/board/PSQBoardController.h"
#include "games/pairs/chest/PSQTreasureChestController.h"
#include "games/pairs/collections/PSQCollectionsManager.h"
#include "games/pairs/data/PSQDataController.h"
#include "games/pairs/play/PSQGameplayController.h"
#include "tests/support/GameTest.h"

namespace KVQ::Pairsnap {

class PairsTest : public GameTest {
 protected:
  PairsTest() : GameTest(GameId::Pairsnap) {}

  static PSQDataController& Data() { return *PSQDataController::Instance(); }
  static PSQGameplayController& Game() { return *PSQGameplayController::Instance(); }
  static PSQBoardController& Board() { return *PSQBoardController::Instance(); }
  static PSQTreasureChestController& Chest() { return *PSQTreasureChestController::Instance(); }
  static PSQLevel& Level() { return Game().CurrentLevel; }

  // The content and the collections, without a scene.
  void OpenData() {
    root_->Add<PSQDataController>();
    root_->Add<PSQCollectionsManager>();
  }

  // Until its board stands; neither the daily bonus nor the collections' tutorial comes.
  void Play(int level, int coins = 500) {
    App::Player()->SetLevel(level);
    App::Player()->SetCredits(Decimal(coins));
    Resume();
  }
  void Resume() {
    App::getGameEcon()->dbFtuxLevel = 1000;
    Enter(SceneType::Game);
    Collections().CompletedFtux();
    AwaitBoard();
  }
  void AwaitBoard() {
    // The instance is asked for first because Board() dereferences it. A failed ASSERT leaves this
    // helper but not the test that called it.
    ASSERT_TRUE(Until([] { return PSQBoardController::Instance() && Board().opened(); }));
  }
  void AwaitLevel(int level) {
    ASSERT_TRUE(Until([level] {
      // Players count levels from one and LevelIndex from zero.
      return PSQGameplayController::Instance() && Level().LevelIndex == level - 1 &&
             Board().opened();
    }));
  }
};

}  // namespace KVQ::Pairsnap
