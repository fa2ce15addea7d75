#include "games/restaurant/events/spicy/HotNSpicyPopup.h"

#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "games/restaurant/events/spicy/HotNSpicyEventHandler.h"

using This = HotNSpicyPopup;
static const auto described =
    Describe<This, PointEventPopup>("HotNSpicyPopup")
        .Required("collectFireText", &This::collectFireText)
        .Required("attackAmountText", &This::attackAmountText)
        .Required("attackBlockedAmountText", &This::attackBlockedAmountText)
        .Required("raidAmountText", &This::raidAmountText)
        .Required("perfectRaidAmountText", &This::perfectRaidAmountText)
        .Required("threeSymbolsAmountText", &This::threeSymbolsAmountText)
        .Required("burningHotButton", &This::burningHotButton);

void This::OnCreated() {
  burningHotButton->clicked.Add(this, &This::Close);
}

// The gap after the number is where the symbol goes.
static std::string MissingText(int points) {
  const std::string text = Format("Collect {0}    \nto win!", points);
  return Replace(text, "    ", " <sprite games/restaurant/events/spicy>");
}

void This::Show(PointEventHandler& handler) {
  collectFireText->SetText(
      handler.EventCompleted()
          ? AllCollectedText()
          : MissingText(std::max(0, handler.PointsRequired() - handler.PointsCollected())));
  ShowLadder(handler);

  const auto& econ = static_cast<const HotNSpicyEcon&>(handler.Econ());
  attackAmountText->SetText(ToText(econ.pointsGainPerAttack));
  attackBlockedAmountText->SetText(ToText(econ.pointsGainPerAttackBlocked));
  raidAmountText->SetText(ToText(econ.pointsGainPerRaid));
  perfectRaidAmountText->SetText(ToText(econ.pointsGainPerRaidPerfect));
  threeSymbolsAmountText->SetText(ToText(econ.pointsGainPerHit3Symbols));
}
