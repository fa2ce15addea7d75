#pragma once
// How won spins are shown: the large battery of a line of three, and the small ones that fly to
// the bar.

#include "engine/data/Geometry.h"
#include "engine/scene/Component.h"

namespace Larderlux {

class BatteryCollectEffect : public Component {
 public:
  Ref<Particles> batteryParticles;
  Ref<SceneObject> windField;
  float windFieldDelay = 0.8f, showTextDelay = 0.5f;

  // Without an origin they start on the reels.
  void Play(int spins, const SceneObject* origin);
  void ShowSpinGainAmount(int spins);
  void UpdateSpinAmount();

  void OnCreated() override { windField->SetActive(false); }

 private:
  Routine PlayBatteryCollectEffect(int spinGain);
};

// Pulls particles to a place while it is active.
class WindField : public Component {
 public:
  Ref<Particles> particles;
  Ref<SceneObject> towards;

  void OnLateUpdate() override;
};

// Plays each time it is activated, and ends the conclusion of the spin.
class LDQBatteryGettingPopup : public Component {
 public:
  Ref<SceneObject> batteryObject;
  Ref<FadeGroup> canvasGroup;

  void OnEnabled() override { StartRoutine(Flash()); }

 private:
  Routine Flash();
};

}  // namespace Larderlux
