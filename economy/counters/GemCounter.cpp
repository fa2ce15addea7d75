/*
 * Connects the gem counter to the player's gems and decides where gems may be seen. The collect
 * animation and the lobby counter are created separately, yet both depend on GemsUnlocked, so a
 * change to that rule has to be made in both places.
 */
#include "economy/counters/GemCounter.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Player.h"
#include "engine/scene/Type.h"
#include "ui/stage/StagePart.h"

DESCRIBE(GemsStatView, CurrencyStatView) {
  FUNCTIONS(GemStatViewUpdate);
}
DESCRIBE(GemsParticles, CurrencyParticles) {}
DESCRIBE(GemsCollectAnimationInstantiator, CurrencyCollectAnimationInstantiator) {}

Decimal GemsStatView::GetCountUpBalance() const {
  return App::Player()->gems();
}

GemsCollectAnimationInstantiator::GemsCollectAnimationInstantiator()
    : CurrencyCollectAnimationInstantiator("StatView_Gems", "Anim_Gems_Particles",
                                           &MetaGameBehavior::SetToGemsStatViewPos) {}

bool GemsCollectAnimationInstantiator::ShouldCreate() {
  return MetaGame().GemsUnlocked();
}

// The lobby counter has its own condition because it does not go through ShouldCreate above.
static const StagePart gemCounterInLobby(kAllGames, StagePart::LobbyCounters, 10,
                                         "economy/counters/Gems",
                                         [] { return MetaGame().GemsUnlocked(); });
