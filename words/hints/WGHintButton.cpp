/*
 * Keeps the regular hint button's label current and runs its speech bubble. The label is redrawn
 * when a level loads and after each click, besides the occasions of the base class; the click
 * itself goes to the gameplay behavior. SetPopup prepares the bubble and hands over to the
 * WaitThenShow routine, which shows it, waits for time or a touch and hides it again.
 */
#include "words/hints/WGHintButton.h"

#include "app/behavior/GameplayBehavior.h"
#include "common/Localization.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/touch/Input.h"
#include "ui/stage/StagePart.h"
#include "words/board/WordRegion.h"
#include "words/hints/HintFeatureManager.h"
#include "words/hints/HintPrice.h"
#include "words/hints/tutorials/WGHintButtonDemoPopup.h"

DESCRIBE(WGHintButton, HintPriceButton) {
  FIELDS(hintImage, popUp, popupText);
}

static const StagePart hintButtonPart(kWordGames, StagePart::WheelUpperLeft, 10,
                                      "words/hints/Hint");

void WGHintButton::OnStart() {
  // The base class already draws the price here. The level may load later and change it, hence the
  // subscription below.
  HintPriceButton::OnStart();
  if (popUp) popUp->SetActive(false);
  if (WordRegion* const board = WordRegion::instance())
    board->addOnLevelLoadedAction(this, &WGHintButton::OnLevelLoaded);
  if (auto* const features = HintFeatureManager::Instance())
    features->DoHintButtonStartBehavior(this);
}

// Hints are cheaper on some levels.
void WGHintButton::OnLevelLoaded(const std::shared_ptr<GameLevel>&) {
  UpdateDisplay();
}

void WGHintButton::UpdateDisplay() {
  const auto* const features = HintFeatureManager::Instance();
  // Free either because the feature manager's last check said so or because the demo popup is
  // open. In both cases no price is worked out.
  const bool free =
      (features && features->freeHintOnLastCheck) || WGHintButtonDemoPopup::IsShowing();
  ShowPrice(free ? Localization::Localize("free_upper", "FREE")
                 : HintPrice::Of(HintKind::Regular).Text());
}

void WGHintButton::OnButtonClick() {
  HintPriceButton::OnButtonClick();
  Gameplay().OnClick_UseHint();
  // Using a hint can change what the next one costs or whether it is free.
  UpdateDisplay();
}

// ---- the speech bubble ----

void WGHintButton::SetPopup(std::string_view message, bool interactablePopup) {
  if (!popUp || !popupText) return;
  // Ends the routine of an older message, which would otherwise close the bubble while the new
  // text is being read.
  StopAllRoutines();
  // Also makes sure that the FadeGroup exists, as WaitThenShow uses it without a check.
  popUp->GetOrAdd<FadeGroup>()->SetBlocksInput(interactablePopup);
  popupText->SetText(message);
  StartRoutine(WaitThenShow());
}

Routine WGHintButton::WaitThenShow() {
  constexpr float kFade = 0.1f, kShown = 2.1f;
  constexpr float kTooEarly = 0.05f;  // the tap that brought the bubble does not close it

  co_await NextFrame();
  // Stopping a routine does not by itself end the fade it started, and a leftover fade would work
  // against the new one.
  Tween::KillAll(popUp);
  popUp->SetActive(true);
  popUp->Get<FadeGroup>()->SetAlpha(0);
  Tween::Alpha(popUp, 1, kFade);
  if (hintImage) {
    // Brings a jump that is still under way to its end before the next one begins.
    Tween::CompleteAll(hintImage);
    Tween::Jump(hintImage, {}, 50, 2, 1);
  }
  float shown = 0;
  // The fade-in is not awaited, so its 0.1 seconds count too. A touch at 0.03 seconds is ignored,
  // one at 0.06 closes the bubble, and without a touch it goes after 2.1.
  while (shown < kShown && !(shown > kTooEarly && Input::pointerDown())) {
    co_await NextFrame();
    shown += Time::delta();
  }
  if (hintImage) Tween::CompleteAll(hintImage);
  co_await Tween::Alpha(popUp, 0, kFade);
  popUp->SetActive(false);
}
