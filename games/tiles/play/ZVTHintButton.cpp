/*
 * Shows what a hint costs and passes clicks to ZVTMainController, which does the charging. The
 * label and the coin are redrawn at the start and whenever prices change.
 */
#include "games/tiles/play/ZVTHintButton.h"

#include "app/player/Player.h"
#include "common/AmountText.h"
#include "common/Prices.h"
#include "engine/ui/graphics/Label.h"
#include "games/tiles/ZVTGameEcon.h"
#include "games/tiles/play/ZVTMainController.h"

namespace KVQ::Tilewhirl {

DESCRIBE(ZVTHintButton, MyButton) {
  REQUIRED(hintCostText, coin);
}

bool ZVTHintButton::isFree() {
  // The comparison is strict: with freeHintFinalLevel at 5, level 4 is free and level 5 pays.
  return App::Player()->level() < ZVTGameEcon::Instance()->freeHintFinalLevel;
}

void ZVTHintButton::OnStart() {
  MyButton::OnStart();
  Prices::changed.Add(this, &ZVTHintButton::ShowPrice);
  ShowPrice();
}

void ZVTHintButton::ShowPrice() {
  const GameEcon& econ = *ZVTGameEcon::Instance();
  hintCostText->SetText(isFree() ? "FREE" : AmountText(econ.HintCost));
  coin->SetActive(!isFree());
}

void ZVTHintButton::OnButtonClick() {
  ZVTMainController::Instance()->HintClick(isFree());
}

}  // namespace KVQ::Tilewhirl
