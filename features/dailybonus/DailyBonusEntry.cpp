// The daily bonus in the lobby: marked while a box can be picked, else with the time until then.

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/GameEcon.h"
#include "features/dailybonus/WGDailyBonusManager.h"
#include "ui/stage/StagePart.h"
#include "ui/stage/WGUnlockableUIElement.h"

namespace {

class DailyBonusEntry : public WGUnlockableUIElement {
  bool FeatureHidden() const override { return !MetaGame().supportsDailyLoginRewardPopup(); }
  bool FeatureLocked() const override { return !MetaGame().IsDailyBonusAvailable(); }
  int UnlockLevel() const override { return App::getGameEcon()->dbFtuxLevel; }

  EntryState State() const override {
    EntryState state = WGUnlockableUIElement::State();
    if (const TimeSpan left = WGDailyBonusManager::TimeUntilNextBonus(); left > TimeSpan()) {
      state.timeLeft = left;
    } else {
      state.badge = "!";
    }
    return state;
  }

  void OnClickUnlocked() override {
    if (auto* const bonus = WGDailyBonusManager::Instance()) bonus->Open();
  }
};

DESCRIBE(DailyBonusEntry, WGUnlockableUIElement) {}
// In Larderlux it only comes by itself.
const StagePart entry(kAllGames.Except(GameId::Larderlux), StagePart::RailLeft, 10,
                      "features/dailybonus/Entry");

}  // namespace
