/*
 * Dims the screen through the shared mask overlay, lifts the given objects above it and shows a
 * tooltip, while open_ records whether there is something of its own to close.
 */
#include "features/daily/tutorial/DailySpotlight.h"

#include "ui/windows/backdrop/GameMaskOverlay.h"

void DailySpotlight::Show(const std::vector<SceneObject*>& lifted, SceneObject* target,
                          ToolTipSettings tip, float fadeIn) {
  GameMaskOverlay* const overlay = GameMaskOverlay::Instance();
  if (!overlay) return;
  open_ = true;
  overlay->SetOptions(Color{0, 0, 0, 0.45f}, fadeIn, 0.15f);
  overlay->SetBlockRaycasts(true);
  overlay->SetInteractable(true);
  overlay->ShowOverlay(lifted);

  tip.ofALesson = true;
  tip.width = 800;
  // A height of 0 counts as not given; the lobby step's 250 stays.
  if (tip.height == 0) tip.height = 300;
  TT = DynamicToolTip::Show(target, tip);
}

void DailySpotlight::Close(bool atOnce) {
  if (!std::exchange(open_, false)) return;
  if (TT) TT->Dismiss();
  if (GameMaskOverlay* const overlay = GameMaskOverlay::Instance()) overlay->CloseOverlay(atOnce);
}
