#include "ui/audio/WGSFXController.h"

#include "app/SceneManagers.h"
#include "common/resources/WGResources.h"
#include "engine/data/Log.h"
#include "engine/ui/graphics/Particles.h"

DESCRIBE(WGSFXController, Component) {}
static const GameManager<WGSFXController> sfxManager(kAllGames, "Effects", 20, InMinigames::kStays);

Particles* WGSFXController::PlaySFX(std::string_view name, SceneObject* parent, bool playAtOnce) {
  const auto* const original = WGResources::Find<Particles>(Concat("Moldkits/SFX/", name));
  if (!original) {
    Log::Error("no particle system found on loaded SFX asset ", name);
    return nullptr;
  }
  SceneObject* const copy = SceneObject::Copy(original->object(), parent);
  copy->SetPosition({0, 0});
  auto* const effect = copy->Get<Particles>();
  if (!playAtOnce) return effect;
  effect->Play();
  constexpr float kLongestLife = 1.3f;  // times the usual one
  copy->DestroyAfter(effect->duration + effect->life * kLongestLife);
  return effect;
}
