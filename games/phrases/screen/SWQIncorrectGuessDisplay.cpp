#include "games/phrases/screen/SWQIncorrectGuessDisplay.h"

#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Button.h"
#include "games/phrases/play/SWQGameplayController.h"
#include "games/phrases/screen/SWQGameplayUIController.h"

DESCRIBE(SWQIncorrectGuessDisplay, Component) {
  REQUIRED(canvasGroup, buttonGuessAgain, buttonRevealAnswer);
}

void SWQIncorrectGuessDisplay::OnCreated() {
  buttonGuessAgain->clicked.Add(this, &SWQIncorrectGuessDisplay::AskForVideo);
  buttonRevealAnswer->clicked.Add(this, &SWQIncorrectGuessDisplay::Reveal);
}

// It comes up under the finger that has just submitted, so it answers only once it is there.
void SWQIncorrectGuessDisplay::Show() {
  if (isShown()) return;
  object()->SetActive(true);
  canvasGroup->SetAlpha(0);
  canvasGroup->SetTakesInput(false);
  Tween::Alpha(object(), 1, 0.2f).OnComplete(this, [this] { canvasGroup->SetTakesInput(true); });
}

void SWQIncorrectGuessDisplay::AskForVideo() {
  RewardedVideo::Show({.told = {this, &SWQIncorrectGuessDisplay::OnVideoResponse}});
}

void SWQIncorrectGuessDisplay::OnVideoResponse(VideoOutcome outcome) {
  if (isShown() && outcome == VideoOutcome::Watched)
    SWQGameplayUIController::Instance()->GuessAgain();
}

// The next panel fades in over this one, so that the keys do not shine up between the two.
void SWQIncorrectGuessDisplay::Reveal() {
  canvasGroup->SetTakesInput(false);
  SWQGameplayController::Instance()->RevealAnswer();
  After(0.2f, "hide", {this, &SWQIncorrectGuessDisplay::Hide});
}
