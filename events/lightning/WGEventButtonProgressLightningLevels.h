#pragma once
// The countdown of a struck level in a panel of the progress layout. It throbs through the last
// seconds, and shows a tick once the level is won.

#include "engine/scene/tweens/Tween.h"
#include "events/frame/panel/WGEventButtonProgress.h"

class LightningLevelsEventHandler;

class WGEventButtonProgressLightningLevels : public WGEventButtonProgress {
 public:
  Ref<Image> completedIcon;

  void Initialize(WGEventHandler& handler) override;
  void Refresh() override;
  void StopUpdate();
  void DoCompleteAnimation();

 private:
  void ShowCompleted(bool completed);
  void Throb();

  Ref<LightningLevelsEventHandler> lightningEventHandler;
  bool showingFinishedState = false;
  Tween countdownSeq;
};
