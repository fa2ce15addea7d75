#pragma once
// The golden light that grows around the screen with each word of a streak, and the sun that turns
// behind the word under the finger. It lies below everything that the player reads or touches.

#include "app/KestrelSingleton.h"
#include "app/SceneType.h"

#include <vector>

class CRotate;

class GoldenApplesEffectController : public KestrelSingleton<GoldenApplesEffectController> {
 public:
  static constexpr int effectLevelCount = 11;

  void PlayEffects(int streak);
  void StopEffects();
  void OnCanvasResized();  // fills the screen again

  Ref<SceneObject> effectParent;
  Ref<Image> borderGlow;
  std::vector<Ref<Particles>> borderParticles;
  Ref<Image> starTexture;
  Ref<CRotate> starRotation;
  float tweeningDuration = 0.5f;
  // For streaks of 1 to effectLevelCount words: how bright, how many a second, degrees a second.
  std::vector<float> borderAlphaValues, particleRateOverTimeValues, starRotationSpeedValues;

  void OnStart() override;
  void OnResized() override { OnCanvasResized(); }

 private:
  void InitKestrelSingleton() override;
  void FadeStar(float alpha);
  void Change(int streak);
  void SetShown(bool shown) { effectParent->SetActive(shown); }
  void OnSceneLoaded(SceneType type);
  void OnSceneUnloaded(SceneType type);

  bool playing_ = false;
};
