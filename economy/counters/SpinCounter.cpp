#include "economy/counters/SpinCounter.h"

#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "economy/counters/CounterHooks.h"
#include "engine/scene/Type.h"

static const auto describedView =
    Describe<SpinsStatView, CurrencyStatView>("SpinsStatView")
        .Function("OnSpinAmountUpdate", &SpinsStatView::OnSpinAmountUpdate);
static const auto describedTrail = Describe<SpinsParticles, CurrencyParticles>("SpinsParticles");
static const auto describedCollect =
    Describe<SpinsCollectAnimationInstantiator, CurrencyCollectAnimationInstantiator>(
        "SpinsCollectAnimationInstantiator");

Decimal SpinsStatView::GetCountUpBalance() const {
  return CounterHooks::Get().spins();
}

void SpinsCollectAnimationInstantiator::OverrideStatViewPostion(SceneObject* rect) {
  MetaGame().SetToSpinsStatViewPos(rect);
}

bool SpinsCollectAnimationInstantiator::ShouldCreate() {
  return MetaGame().supportsSpins();
}
