/*
 * Checks for a sale on enabling and then again and again through a FrameSkipper, asking the offers
 * registered in Sales.
 */
#include "ui/popups/WGToggleSaleBanner.h"

#include "app/timing/FrameSkipper.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/FadeGroup.h"

DESCRIBE(WGToggleSaleBanner, Component) {}

void WGToggleSaleBanner::OnEnabled() {
  cg = GetOrAdd<FadeGroup>();
  auto* const skipper = GetOrAdd<FrameSkipper>();
  skipper->updateLogic = {this, &WGToggleSaleBanner::UpdateDisplay};
  skipper->framesToSkip = 200;
  UpdateDisplay();
}

void WGToggleSaleBanner::UpdateDisplay() {
  // Hides by alpha alone: an inactive object would get no more updates and could not come back.
  cg->SetAlpha(ShouldShowBanner() ? 1 : 0);
}

bool WGToggleSaleBanner::ShouldShowBanner() {
  bool sale = false;
  Sales().Run(sale);
  return sale;
}
