#include "games/forest/raids/RivalPopups.h"

namespace Groveline {

static const auto info = Describe<GVQRaidAttackInfoPopup, ForestPopup>("GVQRaidAttackInfoPopup");

}  // namespace Groveline
