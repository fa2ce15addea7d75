#pragma once
// The heart between two questions: how many free lives there are, or when the next one comes.

#include "app/timing/FrameSkipper.h"

class QZRExtraLifeButton : public FrameSkipper {
 public:
  static std::string TimeUntilFreeLife();
  static bool VideosEarnLives();  // for this player, who may be too new for videos

  Ref<SceneObject> freeLifeCooldownOverlay;  // while there is a life
  Ref<SceneObject> labelOverlayObject;       // while there is none
  Ref<Label> timeRemainingText;
  Event<bool> ExtraLifeStateChange;

  Event<>& onClick();
  bool ExtraLifeAvailable() const { return available_; }  // Nothing calls this yet.
  void Init() { UpdateCoolDown(); }

  void OnEnabled() override;

 protected:
  void UpdateLogic() override { UpdateCoolDown(); }

 private:
  void UpdateCoolDown();

  bool available_ = false;
};
