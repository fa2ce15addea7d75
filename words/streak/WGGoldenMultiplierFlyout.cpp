/*
 * Invites the player to raise the multiplier with a flyout placed on its counter, and opens the
 * purchase popup on a tap. OnStart launches the timed routine Show, which looks up the counter;
 * from then on OnUpdate keeps the flyout at its centre. The flyout hides when the routine ends, on
 * a tap, before the level completes or when there is no counter.
 */
#include "words/streak/WGGoldenMultiplierFlyout.h"

#include "app/behavior/MetaGameBehavior.h"
#include "common/Localization.h"
#include "engine/data/Log.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/graphics/Label.h"
#include "words/board/WordRegion.h"
#include "words/flow/MainController.h"
#include "words/streak/GoldenApplesMultiplierStatView.h"
#include "words/streak/WGGoldenMultiplierPopup.h"

DESCRIBE(WGGoldenMultiplierFlyout, Popup) {
  REQUIRED(completeFlyout, completeText);
  FUNCTIONS(OnTouched);
}

void WGGoldenMultiplierFlyout::OnStart() {
  if (const WordRegion* const board = WordRegion::instance(); board && board->solved())
    return Hide();  // the counter that it points at leaves with the level
  if (MainController* const flow = MainController::instance())
    flow->onBeforeLevelComplete.Add(this, &WGGoldenMultiplierFlyout::Hide);
  if (playingAnimation) StartRoutine(Show());
}

Routine WGGoldenMultiplierFlyout::Show() {
  const auto* const counter = Scenes::FindFirst<GoldenApplesMultiplierStatView>();
  if (!counter) {
    Log::Error("Trying to display the Golden Multiplier flyout but the stat view is not present");
    Hide();
    co_return;
  }
  uiButton = counter->GetButtonTransform();
  completeText->SetText(
      Localization::Localize("increase_golden_mult_ex", "Increase your Golden Multiplier!"));
  // Shrunk before it is activated, so that it doesn't flash up at full size.
  completeFlyout->SetScale(0);
  completeFlyout->SetActive(true);
  // During this pause OnUpdate can move the flyout to the counter while its scale is still 0.
  co_await Seconds(0.05);
  co_await Tween::Scale(completeFlyout, 1, 0.1f);
  co_await Seconds(5);
  co_await Tween::Scale(completeFlyout, 0, 0.1f);
  Hide();
}

void WGGoldenMultiplierFlyout::OnUpdate() {
  // Empty until Show has found the counter.
  if (uiButton) completeFlyout->SetWorldPosition(uiButton->worldRect().centre());
}

void WGGoldenMultiplierFlyout::OnTouched() {
  Hide();
  MetaGame().ShowPanelryMonolith<WGGoldenMultiplierPopup>();
}
