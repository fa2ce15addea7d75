/*
 * Each change of visibility runs as one routine, which SetVisible starts after ending the one
 * before. Showing plays the whole course, in, wait and out; hiding runs just the last part.
 */
#include "games/rescue/popups/PWQMessageBanner.h"

#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"

namespace Pawlexa {

DESCRIBE(PWQMessageBanner, Component) {
  REQUIRED(canvasGroup, buttonClose, labelMessage);
}

void PWQMessageBanner::OnCreated() {
  buttonClose->clicked.Add(this, &PWQMessageBanner::OnCloseClicked);
}

void PWQMessageBanner::ShowMessage(std::string_view message) {
  labelMessage->SetText(message);
  SetVisible(true);
}

void PWQMessageBanner::SetVisible(bool isVisible) {
  // Without this stop, an earlier message's routine would wake up and hide the new one too soon.
  canvasSeq.Stop();
  Tween::KillAll(canvasGroup->object());
  canvasSeq = StartRoutine(Play(isVisible));
}

Routine PWQMessageBanner::Play(bool isVisible) {
  SceneObject* const banner = canvasGroup->object();
  if (isVisible) {
    TakeInput(true);
    Tween::Alpha(banner, 1, 0.2f).From(0).SetEase(Ease::kLinear);
    Tween::Scale(banner, 1, 0.2f).From(0).SetEase(Ease::kOutBack);
    // The tweens above are not awaited, so the 4.2 seconds include their 0.2: about 4 seconds at
    // full size.
    co_await Seconds(4.2);
  }
  Tween::Alpha(banner, 0, 0.1f).SetEase(Ease::kLinear);
  co_await Tween::Scale(banner, 1.15f, 0.1f).SetEase(Ease::kLinear);
  TakeInput(false);
}

void PWQMessageBanner::TakeInput(bool takes) {
  canvasGroup->SetBlocksInput(takes);
  canvasGroup->SetTakesInput(takes);
}

}  // namespace Pawlexa
