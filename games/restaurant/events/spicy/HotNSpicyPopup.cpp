/*
 * Fills the popup from its handler: the points still missing or a closing text, the ladder, and
 * the worth of each deed. The extra button only closes it.
 */
#include "games/restaurant/events/spicy/HotNSpicyPopup.h"

#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "games/restaurant/events/spicy/HotNSpicyEventHandler.h"

DESCRIBE(HotNSpicyPopup, PointEventPopup) {
  REQUIRED(collectFireText, attackAmountText, attackBlockedAmountText, raidAmountText,
           perfectRaidAmountText, threeSymbolsAmountText, burningHotButton);
}

void HotNSpicyPopup::OnCreated() {
  burningHotButton->clicked.Add(this, &HotNSpicyPopup::Close);
}

// The gap after the number is where the symbol goes.
static std::string MissingText(int points) {
  // The four spaces are the mark that Replace looks for, so both strings must keep the same width.
  // For 12 points the first line becomes "Collect 12" and the symbol.
  const std::string text = Format("Collect {0}    \nto win!", points);
  return Replace(text, "    ", " <sprite games/restaurant/events/spicy>");
}

void HotNSpicyPopup::Show(PointEventHandler& handler) {
  // Points beyond the requirement count as none missing: 50 - 55 gives 0, not -5.
  collectFireText->SetText(
      handler.EventCompleted()
          ? AllCollectedText()
          : MissingText(std::max(0, handler.PointsRequired() - handler.PointsCollected())));
  ShowLadder(handler);

  // The cast is unchecked and holds only for a handler whose Econ is a HotNSpicyEcon.
  const auto& econ = static_cast<const HotNSpicyEcon&>(handler.Econ());
  attackAmountText->SetText(ToText(econ.pointsGainPerAttack));
  attackBlockedAmountText->SetText(ToText(econ.pointsGainPerAttackBlocked));
  raidAmountText->SetText(ToText(econ.pointsGainPerRaid));
  perfectRaidAmountText->SetText(ToText(econ.pointsGainPerRaidPerfect));
  threeSymbolsAmountText->SetText(ToText(econ.pointsGainPerHit3Symbols));
}
