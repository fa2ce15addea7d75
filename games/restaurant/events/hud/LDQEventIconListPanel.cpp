/*
 * Puts the event buttons in a fixed order and finds the button template for an event type; both go
 * by the same four names, so a new event must be added to each.
 */
#include "games/restaurant/events/hud/LDQEventIconListPanel.h"

#include "engine/scene/Type.h"
#include "events/frame/WGEventHandler.h"

#include <algorithm>

namespace Larderlux {

DESCRIBE(LDQEventButton, EventColumnButton) {}
DESCRIBE(LDQEventIconListPanel, EventColumn) {
  REQUIRED(buttonAttackMadness, buttonRaidMadness, buttonHotSpicySymbols, buttonRestaurantMaster);
}

static int Rank(const WGEventHandler& handler) {
  // Runs from 0 for AttackMadness to 3 for RestaurantMaster; an unlisted type gets 4 and sorts
  // last.
  constexpr std::string_view kOrder[] = {"AttackMadness", "RaidMadness", "HotNSpicy",
                                         "RestaurantMaster"};
  return static_cast<int>(std::ranges::find(kOrder, handler.EventType()) - std::begin(kOrder));
}

int LDQEventSort::Compare(const WGEventHandler& a, const WGEventHandler& b) {
  // Reduced to -1, 0 or 1: RestaurantMaster against RaidMadness is 3 - 1 = 2, which becomes 1.
  return std::clamp(Rank(a) - Rank(b), -1, 1);
}

LDQEventButton* LDQEventIconListPanel::GetButtonMoldkit(std::string_view eventId) const {
  if (eventId == "AttackMadness") return buttonAttackMadness;
  if (eventId == "RaidMadness") return buttonRaidMadness;
  if (eventId == "HotNSpicy") return buttonHotSpicySymbols;
  return eventId == "RestaurantMaster" ? buttonRestaurantMaster.get() : nullptr;
}

}  // namespace Larderlux
