// For scripts: a raid or an attack without waiting for its card.

#include "engine/play/Driver.h"
#include "games/forest/raids/RaidAttackManager.h"
#include "games/forest/raids/RaidAttackScreenUI.h"

namespace Groveline {

static DriverAnswer Visit(Driver&, const std::string& rest) {
  if (!RaidAttackManager::Instance()) return DriverAnswer::Error("there are no rivals here");
  // The attack screen is tried only when the word is not "raid". An unknown word leaves shown
  // false, just as a screen that did not open does, so both get the same question back as an
  // error.
  const bool shown = rest == "raid" ? RaidAttackScreenUI::ShowRaidScreen()
                                    : rest == "attack" && RaidAttackScreenUI::ShowAttackScreen();
  return shown ? DriverAnswer::Ok() : DriverAnswer::Error("raid or attack?");
}

static const DriverCommand command(
    "rival", "raid|attack",
    "in the forest game: opens that screen; events count only cards of chests", Visit,
    DriverCommand::kOnScreen);

}  // namespace Groveline
