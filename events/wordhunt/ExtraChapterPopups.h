#pragma once
// The windows of extra chapter rewards: what the event offers, and the strip that drops in after
// each level of a player who takes part.

#include "engine/ui/touch/Pointer.h"
#include "events/frame/kit/EventWindow.h"

class WGExtraChapterRewardsPopup : public EventPopup {
 public:
  Ref<Label> descriptionText, timeRemainingText, multiplierText;
  Ref<Slider> chapterBar;
  Ref<Label> chapterBarText;

  void Init(bool particpating);
  void OnCreated() override;

 private:
  void UpdateTimeRemaining();
};

// It stays for three seconds. A finger held beside it sends it away sooner.
class WGExtraChapterEventProgressPopup : public Component,
                                         public PressHandler,
                                         public HoverHandler {
 public:
  Ref<SceneObject> panel;  // that slides
  Ref<Label> timeRemainingText, currentMultiplierText;
  bool canClick = false;
  float pressed = 0;  // for so long

  void Init(float currentMultiplier);

  void OnStart() override { StartRoutine(DropIn()); }
  void OnUpdate() override;
  void OnPointerEnter(const Pointer&) override { Touched(); }
  void OnPointerExit(const Pointer&) override { canClick = true; }
  void OnPointerDown(const Pointer&) override { Touched(); }

 private:
  Routine DropIn();
  void ShowTime();
  void Touched();
};
