#pragma once
// The slot restaurant game in a test's own process.

#include "app/scenes/SceneDictator.h"
#include "economy/golden/VazezeZudozaZuvivir.h"
#include "games/restaurant/model/LDQGameEconHelper.h"
#include "games/restaurant/model/LDQManager.h"
#include "games/restaurant/model/LDQRestaurantManager.h"
#include "games/restaurant/odds/LDQSlotMachine.h"
#include "tests/support/GameTest.h"

namespace Larderlux {

class LarderluxTest : public GameTest {
 protected:
  LarderluxTest() : GameTest(GameId::Larderlux) {}

  static LDQPlayer& Me() { return *LDQPlayer::Instance(); }
  static LDQGameEcon& Econ() { return *LDQGameEcon::Instance(); }
  static LDQManager& Slot() { return *LDQManager::Instance(); }
  static LDQRestaurantManager& Restaurant() { return *LDQRestaurantManager::Instance(); }
  static int64_t Coins() { return Me().credits().ToLong(); }

  // The rules alone, without any screen, as when the slot screen has loaded.
  void StartRules() {
    root_->Add<VazezeZudozaZuvivir>();
    root_->Add<LDQSlotMachine>();
    root_->Add<LDQManager>();
    root_->Add<LDQRestaurantManager>();
    SceneDictator::Instance()->OnSceneLoaded(SceneType::Game);
  }
  // One spin with its attack or raid, against a rival of the player's level.
  static void PlaySpin() {
    using Helper = LDQGameEconHelper;
    Slot().SpinPressed();
    if (Slot().SpinResult->payout == LDQPayout::Attack) Slot().DoAttackAction();
    if (Slot().SpinResult->payout == LDQPayout::Raid) {
      const LDQFTUXLevel* const script = Helper::GetScriptedSpin(Me().totalSpinned);
      const auto prizes =
          script
              ? Helper::GenerateRiggedPickerOptions(script->RaidTreasureAmount, script->RaidResult)
              : Helper::GeneratePickerOptions(Helper::GetRaidTreasureAmount(Me().level(), 0));
      Slot().SetRaidAttackResults((prizes[0] + prizes[1] + prizes[2]) * Slot().SpinBet());
    }
    Slot().EndSpin();
  }
};

}  // namespace Larderlux
