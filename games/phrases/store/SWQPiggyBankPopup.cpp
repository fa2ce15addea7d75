/*
 * Stands in for the shared piggy bank popup in the phrase game and draws the animation's particles
 * to the piggy bank graphic; without particles, or without an attraction component below them, it
 * changes nothing.
 */
#include "games/phrases/store/SWQPiggyBankPopup.h"

#include "app/InPlaceOf.h"
#include "common/effects/ParticlePositionToPoint.h"
#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "economy/counters/CurrencyParticles.h"
#include "games/phrases/level/Phrases.h"

DESCRIBE(SWQPiggyBankPopup, PiggyBankPopup) {}
static const InPlaceOf<PiggyBankPopup, SWQPiggyBankPopup> popup(kPhrases);

void SWQPiggyBankPopup::AnimateParticleAttraction() {
  const CurrencyParticles* const stars = interstitialGoldAnimation->GetParticles();
  if (!stars) return;
  if (auto* const attraction = stars->object()->GetBelow<ParticlePositionToPoint>(true))
    attraction->SetAttractionPoint(piggyBankGraphic);
}
