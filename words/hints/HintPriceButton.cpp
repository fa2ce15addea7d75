/*
 * Common part of the hint buttons: it redraws at the start, when the pets' status changes and when
 * prices change, each time through the subclass's UpdateDisplay, which passes its text to
 * ShowPrice.
 */
#include "words/hints/HintPriceButton.h"

#include "app/NotificationCenter.h"
#include "common/Prices.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Label.h"
#include "words/hints/HintHooks.h"

DESCRIBE(HintPriceButton, MyButton) {
  FIELDS(hintCostText, coinIcon, seasonPassIcon);
  Function("OnPetsStatusUpdated", &HintPriceButton::UpdateDisplay);
}

void HintPriceButton::OnStart() {
  MyButton::OnStart();
  NotificationCenter::DefaultCenter()->AddObserver(this, "OnPetsStatusUpdated");
  Prices::changed.Add(this, &HintPriceButton::UpdateDisplay);
  UpdateDisplay();
}

void HintPriceButton::ShowPrice(std::string_view text) {
  if (hintCostText) hintCostText->SetText(text);
  // The coin needs a digit at the very start: "120" gives position 0 and shows it, "FREE" finds no
  // digit and hides it.
  if (coinIcon) coinIcon->SetActive(text.find_first_of("0123456789") == 0);
  if (seasonPassIcon) seasonPassIcon->SetActive(HintHooks::Get().plusPassHeld());
}
