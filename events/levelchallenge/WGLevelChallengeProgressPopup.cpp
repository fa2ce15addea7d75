#include "events/levelchallenge/WGLevelChallengeProgressPopup.h"

#include "common/Localization.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/touch/Input.h"
#include "events/frame/kit/EventSound.h"
#include "events/levelchallenge/LevelChallengeHandler.h"
#include "ui/windows/KVQWindow.h"

using This = WGLevelChallengeProgressPopup;
using Handler = LevelChallengeHandler;
static const auto described =
    Describe<This, Component>("WGLevelChallengeProgressPopup")
        .Required("levelsCompleteText", &This::levelsCompleteText)
        .Required("prizeCoinsText", &This::prizeCoinsText)
        .Required("prizeGoldenCurrencyText", &This::prizeGoldenCurrencyText)
        .Required("winsRemainingText", &This::winsRemainingText)
        .Required("windowGroup", &This::windowGroup)
        .Function("Close", &This::Close);

void This::OnEnabled() {
  levelsCompleteText->SetText(Format("{0}/{1} {2}", Handler::CompletedLevels(),
                                     Handler::RequiredLevels(),
                                     Localization::Localize("levels", "Levels")));
  prizeCoinsText->SetText(Handler::Reward.Shown());
  prizeGoldenCurrencyText->SetText(Handler::RewardGoldenCurrency.Shown());
  winsRemainingText->SetText(ToText(Handler::GetWinsRemaining()));
  StartRoutine(Show());
}

Routine This::Show() {
  // The level's card is queued behind this window, and must not wait for it.
  After(0, "make way", {Get<KVQWindow>(), &KVQWindow::TellManagers});
  co_await Seconds(delayShowInSeconds);

  object()->MoveToFront();
  object()->SetAnchored({0, 500});
  windowGroup->SetActive(true);
  PlayEventSound("Progress Update");
  Tween::AnchoredY(object(), 0, 0.125f).SetEase(Ease::kLinear);
  co_await Seconds(1 + durationInSeconds);
  co_await Tween::AnchoredY(object(), 1000, 0.2f).SetEase(Ease::kLinear);
  Close();
}

void This::OnUpdate() {
  if (Input::pointerDown() || Input::pressed()) Close();
}

void This::Close() {
  StopAllRoutines();
  windowGroup->SetActive(false);
  KVQWindow::CloseWindow(object());
}
