#pragma once
// Flies the prize balloon over the level, from left to right, and lets it burst under a finger.
// WGPrizeBalloonManager sends it off.

#include "app/KestrelSingleton.h"
#include "engine/scene/tweens/Tween.h"

class PrizeBalloonUIController : public KestrelSingleton<PrizeBalloonUIController> {
 public:
  Ref<Button> balloon;
  Ref<SceneObject> start, end;  // of its way; both beyond the screen's edges
  Ref<Particles> shreds;

  // Nothing happens while one is under way. `close` runs when it has gone, but not with the scene.
  void Setup(int amount, Action close);
  void OnBalloonTapped();
  void HideBalloon();

 private:
  void InitKestrelSingleton() override;
  Routine Fly();

  int coinReward = 0;
  Tween balloonTweener;  // it sways
  RoutineHandle balloonShowingStepline;
  Action onClose;
};
