#include "economy/counters/GemCounter.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Player.h"
#include "engine/scene/Type.h"
#include "ui/stage/StagePart.h"

static const auto describedView =
    Describe<GemsStatView, CurrencyStatView>("GemsStatView")
        .Function("GemStatViewUpdate", &GemsStatView::GemStatViewUpdate);
static const auto describedTrail = Describe<GemsParticles, CurrencyParticles>("GemsParticles");
static const auto describedCollect =
    Describe<GemsCollectAnimationInstantiator, CurrencyCollectAnimationInstantiator>(
        "GemsCollectAnimationInstantiator");

Decimal GemsStatView::GetCountUpBalance() const {
  return App::Player()->gems();
}

void GemsCollectAnimationInstantiator::OverrideStatViewPostion(SceneObject* rect) {
  MetaGame().SetToGemsStatViewPos(rect);
}

bool GemsCollectAnimationInstantiator::ShouldCreate() {
  return MetaGame().GemsUnlocked();
}

static const StagePart inLobby(kAllGames, StagePart::LobbyCounters, 10, "economy/counters/Gems",
                               [] { return MetaGame().GemsUnlocked(); });
