#pragma once
// The windows in which the player picks whom to attack, and the one that explains raids.

#include "games/forest/raids/UserForestProfile.h"
#include "games/forest/screen/ForestPopups.h"

namespace Groveline {

class GVQRaidAttackInfoPopup : public ForestPopup {};

}  // namespace Groveline
