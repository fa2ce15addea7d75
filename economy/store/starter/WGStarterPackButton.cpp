/*
 * Shows the starter pack's entry for as long as the controller finds the offer relevant, and opens
 * its popup on a tap. Where an opposing button is set, a regular check swaps the two, and Replace
 * remembers how that button stood.
 */
#include "economy/store/starter/WGStarterPackButton.h"

#include "app/timing/FrameSkipper.h"
#include "economy/store/starter/WGStarterPackController.h"
#include "ui/stage/StagePart.h"

DESCRIBE(WGStarterPackButton, EntrySource) {
  FIELDS(opposingButton);
  FUNCTIONS(OnClick, OnPurchaseCompleted);
}
static const StagePart starterPackButtonInRail(kAllGames, StagePart::RailRight, 10,
                                               "economy/store/starter/Entry");

EntryState WGStarterPackButton::State() const {
  if (!WGStarterPackController::featureRelavent()) return {.hidden = true};
  return {.timeLeft = WGStarterPackController::timeRemaining()};
}

void WGStarterPackButton::OnClick() {
  if (WGStarterPackController* const starter = WGStarterPackController::Instance())
    starter->ShowPopup(TrackerPurchasePoints::StarterPackGameplay);
}

void WGStarterPackButton::OnEnabled() {
  // With nothing to give way there is nothing to check for.
  if (!opposingButton) return;
  GetOrAdd<FrameSkipper>()->updateLogic = {
      this, [this] { Replace(WGStarterPackController::featureRelavent()); }};
}

void WGStarterPackButton::Replace(bool shown) {
  // Acts on changes only; a repeated call would otherwise note the opposing button as off after
  // hiding it itself.
  if (!opposingButton || std::exchange(thisWasActive, shown) == shown) return;
  if (shown) wasActive = opposingButton->active();
  // Returns the button to its former state: one that was off before stays off.
  opposingButton->SetActive(!shown && wasActive);
}
