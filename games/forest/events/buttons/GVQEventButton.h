#pragma once
// The lobby's card of events in the forest game. It steps through them by itself, and until they
// unlock it shows those that are coming, behind a padlock.

#include "engine/scene/tweens/Tween.h"
#include "events/frame/GameEventV2.h"
#include "events/frame/buttons/WGEventButton.h"

class GVQEventButton : public WGEventButton {
 public:
  bool isInSneakPreviewMode = false;
  std::vector<Ref<WGEventHandler>> sneakPreviewLockedEventList;  // they hear nothing of the game
  std::vector<std::string> eventsToSkipProcessing;

  void PrevEvent() override;
  void NextEvent() override;
  void OnClick(bool isConnected) override;
  void OnCreated() override;

 protected:
  Routine UpdateDisplayDelayed() override;

 private:
  void StepByItself();
  void StepPreview(int by);
  void ConsiderForPreview(const EventRecord& record);
  void ShowPreview();

  Ref<Image> iconLocked;
  Ref<Label> lockedLabel;
  Ref<FadeGroup> buttonContentCanvasGroup, sneakPreviewTooltip;
  Tween sneakTooltipTween, eventDisplayLoop;
};
