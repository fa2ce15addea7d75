#include "games/phrases/store/SWQPiggyBankPopup.h"

#include "app/InPlaceOf.h"
#include "common/effects/ParticlePositionToPoint.h"
#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "economy/counters/CurrencyParticles.h"
#include "games/phrases/level/Phrases.h"

using This = SWQPiggyBankPopup;
static const auto described = Describe<This, PiggyBankPopup>("SWQPiggyBankPopup");
static const InPlaceOf<PiggyBankPopup, This> popup(kPhrases);

void This::AnimateParticleAttraction() {
  const CurrencyParticles* const stars = interstitialGoldAnimation->GetParticles();
  if (!stars) return;
  if (auto* const attraction = stars->object()->GetBelow<ParticlePositionToPoint>(true))
    attraction->SetAttractionPoint(piggyBankGraphic);
}
