#include "words/hints/HintPriceButton.h"

#include "app/NotificationCenter.h"
#include "app/econ/GameEcon.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Label.h"
#include "words/hints/HintHooks.h"

DESCRIBE(HintPriceButton, MyButton) {
  FIELDS(hintCostText, coinIcon, seasonPassIcon);
  Function("OnPetsStatusUpdated", &HintPriceButton::UpdateDisplay);
}

// New knobs may change the price in mid-level; what is shown is what is charged.
static const Step newPrices(kWordGames, GameEcon::KnobsRead(), 100, [] {
  for (HintPriceButton* button : Scenes::FindAll<HintPriceButton>()) button->UpdateDisplay();
});

void HintPriceButton::OnStart() {
  MyButton::OnStart();
  NotificationCenter::DefaultCenter()->AddObserver(this, "OnPetsStatusUpdated");
  UpdateDisplay();
}

void HintPriceButton::ShowPrice(std::string_view text) {
  if (hintCostText) hintCostText->SetText(text);
  if (coinIcon) coinIcon->SetActive(text.find_first_of("0123456789") == 0);
  if (seasonPassIcon) seasonPassIcon->SetActive(HintHooks::Get().plusPassHeld());
}
