/*
 * Shows a short notice of the levels done, the prize and the prizes left, then removes itself.
 * OnEnabled() fills the texts at once and starts Show(), which waits, slides the notice in, holds
 * it and slides it out. A touch or the end of that routine leads to Close().
 */
#include "events/levelchallenge/WGLevelChallengeProgressPopup.h"

#include "common/Localization.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/touch/Input.h"
#include "events/levelchallenge/LevelChallengeHandler.h"
#include "ui/audio/Play.h"
#include "ui/windows/KVQWindow.h"

DESCRIBE(WGLevelChallengeProgressPopup, Component) {
  REQUIRED(levelsCompleteText, prizeCoinsText, prizeGoldenCurrencyText, winsRemainingText,
           windowGroup);
  FUNCTIONS(Close);
}

void WGLevelChallengeProgressPopup::OnEnabled() {
  levelsCompleteText->SetText(Format("{0}/{1} {2}", LevelChallengeHandler::CompletedLevels(),
                                     LevelChallengeHandler::RequiredLevels(),
                                     Localization::Localize("levels", "Levels")));
  prizeCoinsText->SetText(LevelChallengeHandler::Reward.Shown());
  prizeGoldenCurrencyText->SetText(LevelChallengeHandler::RewardGoldenCurrency.Shown());
  winsRemainingText->SetText(ToText(LevelChallengeHandler::GetWinsRemaining()));
  StartRoutine(Show());
}

Routine WGLevelChallengeProgressPopup::Show() {
  co_await Seconds(delayShowInSeconds);

  object()->SetAnchored({0, 500});
  windowGroup->SetActive(true);
  PlaySound("Progress Update");
  // This slide is not awaited, so its 0.125 seconds are part of the pause below. With the default
  // duration of 3 the pause lasts 4 seconds.
  Tween::AnchoredY(object(), 0, 0.125f).SetEase(Ease::kLinear);
  co_await Seconds(1 + durationInSeconds);
  co_await Tween::AnchoredY(object(), 1000, 0.2f).SetEase(Ease::kLinear);
  Close();
}

void WGLevelChallengeProgressPopup::OnUpdate() {
  if (Input::pointerDown()) Close();
}

void WGLevelChallengeProgressPopup::Close() {
  // Stops Show() first; after a touch during the delay it would otherwise go on to activate a
  // window that is already closed.
  StopAllRoutines();
  windowGroup->SetActive(false);
  KVQWindow::CloseWindow(object());
}
