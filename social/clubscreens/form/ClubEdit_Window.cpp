/*
 * Shows the form's messages in a note that fades in, stays for 3.5 seconds and fades out. By
 * listening to showMessageFlyout it also keeps the form from using the game's own flyout.
 */
#include "social/clubscreens/form/ClubEdit_Window.h"

#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/graphics/Label.h"
#include "social/clubscreens/form/LeaguesUICreateGuildView.h"

namespace KVQ::Social::Leagues {

DESCRIBE(ClubEdit_Window, Component) {
  REQUIRED(editGuildView, flyoutCanvasGroup, flyoutText);
}

void ClubEdit_Window::OnStart() {
  editGuildView->showMessageFlyout.Add(this, &ClubEdit_Window::ShowTopFlyoutWithMessage);
}

void ClubEdit_Window::ShowTopFlyoutWithMessage(const std::string& message) {
  if (!running()) return;
  flyoutText->SetText(message);
  // The routine and the tweens of an earlier message must both end first, or they would fade out
  // the new text too early.
  fading_.Stop();
  Tween::KillAll(flyoutCanvasGroup->object());
  flyoutCanvasGroup->SetAlpha(0);
  fading_ = StartRoutine(Fade());
}

Routine ClubEdit_Window::Fade() {
  co_await Tween::Alpha(flyoutCanvasGroup->object(), 1, 0.5f);
  co_await Seconds(3.5);
  Tween::Alpha(flyoutCanvasGroup->object(), 0, 0.5f);
}

}  // namespace KVQ::Social::Leagues
