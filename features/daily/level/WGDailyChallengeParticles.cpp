#include "features/daily/level/WGDailyChallengeParticles.h"

#include "engine/scene/Type.h"
#include "engine/ui/graphics/Particles.h"
#include "events/frame/kit/EventSound.h"

using This = WGDailyChallengeParticles;
static const auto described = Describe<This, Component>("WGDailyChallengeParticles")
                                  .Required("trailParticles", &This::trailParticles)
                                  .Required("burstParticles", &This::burstParticles)
                                  .Required("trailDestination", &This::trailDestination);

void This::PlayParticles(Vec2 destinationPosition) {
  trailDestination->SetWorldPosition(destinationPosition);
  trailParticles->FlyTo(trailDestination, 1, kFlight);
  burstParticles->Play();
  PlayEventSound("DailyPoint");
}
