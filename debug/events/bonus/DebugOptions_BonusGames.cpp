// Forces what the bonus wheel and the bonus slot machine pay.

#include "debug/panel/DebugPage.h"
#include "events/bonus/BonusGameSlotMachinePopup.h"
#include "events/bonus/BonusGameWheelPopup.h"

namespace {

template <class Popup>
std::string PossibleReward() {
  const auto forced = Popup::QAHACK_ForceAwardType();
  return forced == decltype(forced)::None ? "Random" : ToText(forced);
}

template <class Popup, class Award>
auto Force(Award award) {
  return [award] { Popup::SetQAHACK_ForceAwardType(award); };
}

class DebugOptions_BonusGames : public BrannochDebugOptionsParent<DebugOptions_BonusGames> {
  void List(DebugRows& rows) override {
    using Wheel = BonusGameWheelPopup;
    using Slots = BonusGameSlotMachinePopup;
    using Wedge = Wheel::AwardType;
    using Reward = GameEventRewardType;
    rows.Back("Bonus Games");

    rows.In("Bonus Wheel");
    rows.Shows("PossibleRewardWheel", "Possible Reward", 0, PossibleReward<Wheel>);
    rows.Button("WheelForceDefault", "Random (Default)", 1, Force<Wheel>(Wedge::None));
    rows.Button("WheelForceCoins", "Force Coins", 2, Force<Wheel>(Wedge::Coin));
    rows.Button("WheelForceGolden", "Force Golden", 3, Force<Wheel>(Wedge::GoldenCurrency));

    rows.In("Bonus Slot Machine");
    rows.Shows("PossibleRewardSlots", "Possible Reward", 0, PossibleReward<Slots>);
    rows.Button("SlotsForceDefault", "Random (Default)", 1, Force<Slots>(Reward::None));
    rows.Button("SlotsForceCoins", "Force Coins", 2, Force<Slots>(Reward::Coins));
    rows.Button("SlotsForceGolden", "Force Golden", 3, Force<Slots>(Reward::GoldenCurrency));
  }
};

const DebugPage::Entry<DebugOptions_BonusGames> page(kAllGames);

}  // namespace
