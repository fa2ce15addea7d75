#include "words/hints/WGMegaHintButton.h"

#include "app/App.h"
#include "app/behavior/GameBehavior.h"
#include "app/behavior/GameplayBehavior.h"
#include "engine/scene/Type.h"
#include "words/hints/HintPrice.h"
#include "words/hints/WGMegaHintController.h"
#include "words/stage/StagePart.h"

static const auto described = Describe<WGMegaHintButton, HintPriceButton>("WGMegaHintButton");

static const StagePart part(StagePart::HintsRight, 20, "words/hints/Mega", [] {
  return App::getBehavior()->gameplayBehavior->SupportsMegaHint();
});

void WGMegaHintButton::UpdateDisplay() {
  ShowPrice(HintPrice::Of(HintKind::Mega).Text());
}

void WGMegaHintButton::OnButtonClick() {
  if (auto* const hint = WGMegaHintController::Instance()) hint->OnMegaHintPressed(false);
}
