#include "economy/store/starter/WGStarterPackButton.h"

#include "app/timing/FrameSkipper.h"
#include "economy/store/starter/WGStarterPackController.h"
#include "ui/stage/StagePart.h"

using This = WGStarterPackButton;
using Starter = WGStarterPackController;
static const auto described = Describe<This, EntrySource>("WGStarterPackButton")
                                  .Field("opposingButton", &This::opposingButton)
                                  .Function("OnClick", &This::OnClick)
                                  .Function("OnPurchaseCompleted", &This::OnPurchaseCompleted);
static const StagePart inRail(kAllGames, StagePart::RailRight, 10, "economy/store/starter/Entry");

EntryState This::State() const {
  if (!Starter::featureRelavent()) return {.hidden = true};
  return {.timeLeft = Starter::timeRemaining()};
}

void This::OnClick() {
  if (Starter* const starter = Starter::Instance())
    starter->ShowPopup(TrackerPurchasePoints::StarterPackGameplay);
}

void This::OnEnabled() {
  if (!opposingButton) return;
  GetOrAdd<FrameSkipper>()->updateLogic = {this, [this] { Replace(Starter::featureRelavent()); }};
}

void This::Replace(bool shown) {
  if (!opposingButton || std::exchange(thisWasActive, shown) == shown) return;
  if (shown) wasActive = opposingButton->active();
  opposingButton->SetActive(!shown && wasActive);
}
