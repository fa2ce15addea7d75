/*
 * Fills the list of coin packs on construction, with fixed amounts except in id_removeAds1, which
 * follows the economy's setting.
 */
#include "games/tiles/ZVTPackageDefinitions.h"

#include "app/App.h"
#include "app/econ/GameEcon.h"

#include <algorithm>

namespace KVQ::Tilewhirl {

ZVTPackageDefinitions::ZVTPackageDefinitions() {
  // A tenth of the setting, but at least 10: 240 gives 24, while 60 would give 6 and is raised to
  // 10. The economy must exist by now.
  const float withNoAds =
      std::max(10.f, static_cast<float>(App::getGameEcon()->NoAdsStarterPackCoinAmount) / 10);
  _StandardCreditsScheme = {
      Pack("id_removeAds1", "credits", withNoAds, 2.99f),
      Pack("id_credits1", "credits", 24, 0.99f),
      Pack("id_credits199", "credits", 48, 1.99f),
      Pack("id_credits2", "credits", 72, 2.99f),
      Pack("id_credits3", "credits", 133, 4.99f),
      Pack("id_credits4", "credits", 290, 9.99f),
      Pack("id_credits5", "credits", 630, 19.99f),
      Pack("id_credits6", "credits", 1700, 49.99f),
      Pack("id_credits7", "credits", 940, 29.99f),
      Pack("id_credits8", "credits", 2600, 74.99f),
  };
}

}  // namespace KVQ::Tilewhirl
