/*
 * Shows the mega hint's price and passes the tap to WGMegaHintController, which decides whether a
 * hint is possible and paid for.
 */
#include "words/hints/WGMegaHintButton.h"

#include "app/behavior/GameplayBehavior.h"
#include "engine/scene/Type.h"
#include "ui/stage/StagePart.h"
#include "words/hints/HintPrice.h"
#include "words/hints/WGMegaHintController.h"

DESCRIBE(WGMegaHintButton, HintPriceButton) {}

static const StagePart megaHintButtonPart(kWordGames, StagePart::WheelMiddleLeft, 10,
                                          "words/hints/Mega",
                                          [] { return Gameplay().SupportsMegaHint(); });

void WGMegaHintButton::UpdateDisplay() {
  ShowPrice(HintPrice::Of(HintKind::Mega).Text());
}

void WGMegaHintButton::OnButtonClick() {
  // False asks for a paid hint. In a scene without the controller the tap has no effect.
  if (auto* const hint = WGMegaHintController::Instance()) hint->OnMegaHintPressed(false);
}
