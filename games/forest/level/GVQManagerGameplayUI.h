#pragma once
// Lets an acorn fly from each new letter to the level's counter, and leads the back key to the
// forest.

#include "app/KestrelSingleton.h"

class CurrencyParticles;

namespace Groveline {

class GVQGameAcornStatView;

class GVQManagerGameplayUI : public KestrelSingleton<GVQManagerGameplayUI> {
 public:
  Ref<GVQGameAcornStatView> acornStatView;
  Ref<CurrencyParticles> acornParticleSystem;
  Ref<SceneObject> shieldStatView;  // a place, which the raids fill

  void OnPlayerMoveUpdated();

  void OnStart() override;
  void OnDisabled() override;

 private:
  Routine FlyAcorns(int line, std::vector<int> positions);
  void FlyAcornFrom(const SceneObject* origin);
  bool OnKey(const KeyPress& press);
};

}  // namespace Groveline
