#pragma once
// On the card of a completed level, an event's points of that level fly onto its button. Each time
// they fill it the reward comes forward and is collected, and the next one is shown. Attack Madness
// and Island Paradise each make one for a card, which may go at any wait.

#include "engine/scene/Component.h"

class WGEventButtonV2;
class WGEventButtonV2_Reward;
class WGEventHandler;
class WGLevelClearPopup;

namespace Groveline {

class LevelEndClimb {
 public:
  struct Ladder {
    WGEventHandler* event;  // its points include the level's; ProgressDisplayPoints are those
    Callback<void(int)> setLevelPoints;
    Callback<bool()> allCollected;
    Callback<void(Action onClose)> showReward;
    Action showEnd;
    bool revealsEachReward;  // else only the one at which the points come to rest
  };

  // Start it on the event's handler.
  static Routine Play(Ladder ladder, WGEventButtonV2* eventButton, WGEventButtonV2* eventProgressUI,
                      WGLevelClearPopup* popup);

 private:
  LevelEndClimb(Ladder ladder, WGEventButtonV2* eventButton, WGEventButtonV2* eventProgressUI,
                WGLevelClearPopup* popup);

  Routine Run();
  Routine Climb();
  Routine PlayPointCollectionSequence(int points);
  void FlyIcon();
  Routine RewardSequence();
  Routine PlayNextRewardSequence();
  void ShowCurrent();

  int LevelPoints() const;
  bool RewardReached() const;

  Ladder ladder_;
  WGEventHandler& event_;
  Ref<WGEventButtonV2_Reward> button_;
  Ref<WGEventButtonV2> entry_;
  Ref<SceneObject> card_;
  int current_ = 0;  // the points on the button
};

}  // namespace Groveline
