#include "app/econ/FeatureEcon.h"

#include "app/Steps.h"
#include "app/econ/GameEcon.h"
#include "engine/scene/World.h"

void AnyFeatureEcon::Register(void (*knobsRead)(const GameEcon& game), void (*beginAfresh)(),
                              const std::source_location& from) {
  GameEcon::KnobsRead().Add(0, knobsRead, kAllGames, from);
  World::OnReset(beginAfresh);
}

void AnyFeatureEcon::Follow(const GameEcon& game, const KnobTable& table) {
  for (const Knob& knob : table) knob.Follow(game.GetGameplayKnobs());
}
