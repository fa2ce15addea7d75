#pragma once
// The spin button. A tap spins; once auto-spin is unlocked, holding it for a second switches that
// on, and the next tap switches it off. It also shows the hand that points at it.

#include "engine/scene/tweens/Tween.h"
#include "engine/ui/Sprites.h"
#include "engine/ui/touch/Pointer.h"
#include "games/restaurant/hud/ALDQUIController.h"

namespace Larderlux {

class LDQSpinButtonController : public ALDQUIController, public PressHandler {
 public:
  Ref<SceneObject> SpinButtonGroup;
  Ref<SceneObject> spinButton;  // goes down under the finger
  Ref<Image> buttonText;        // its face
  Ref<Label> faceLabel;
  SpriteRef spinSprite, stopSprite;
  Ref<SceneObject> auto_spin_txt;
  Ref<FadeGroup> auto_spin_highlight;
  Ref<SceneObject> ftuxHand;

  // Inside the button, the hand is lifted with it above a tutorial's shade.
  void ShowFTUXHand(bool show, bool inButton);
  void CheckAutoSpinUnlock();
  void OnAutoSpinStopped();

  void OnStart() override;
  void OnUpdate() override;
  void OnPointerDown(const Pointer&) override;
  void OnPointerUp(const Pointer&) override;
  void OnSpinEnded() override;
  void OnSpinAmountUpdate() override;

 private:
  void ShowAutoSpin();
  void MoveButton(float y) const;
  void ShowWhetherItAnswers() const;

  float pressTime = 0;      // counted only while auto-spin is unlocked
  bool validClick = false;  // the press began while the reels were idle
  Tween ftuxHandTweener;
};

}  // namespace Larderlux
