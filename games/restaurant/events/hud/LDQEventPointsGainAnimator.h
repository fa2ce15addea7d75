#pragma once
// Lets points fly from the middle of the dimmed slot screen into the event's bar, which then fills.
// Gains that come while one plays wait their turn.

#include "engine/scene/Component.h"

#include <deque>

class GameMaskOverlay;

namespace Larderlux {

class LDQEventProgressBar;

class LDQEventPointsGainAnimator : public Component {
 public:
  Ref<FadeGroup> pointsIconCanvasGroup;
  Ref<SceneObject> radialRayTransform, pointsIconRootTransform;

  // `onAnimationComplete` runs also when there is nothing to show.
  void ShowPointGainAnimation(int qty, Action onAnimationComplete, bool onlyAnimateProgressBar);
  void OnIndividualPointIconAnimComplete(SceneObject* pointObj);
  bool playing() const { return !gains_.empty(); }

 private:
  struct Gain {
    int qty;
    Action then;
    bool onlyBar;
  };

  static LDQEventProgressBar* EventProgressBar();
  void Begin();
  void Fly(int qty);
  void FlyIcon(int index, Action landed);
  void AllLanded(int qty);
  void End();

  std::deque<Gain> gains_;  // the first one plays
  Ref<GameMaskOverlay> overlay_;
};

}  // namespace Larderlux
