#include "words/hints/HintPriceButton.h"

#include "app/NotificationCenter.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/Label.h"
#include "words/hints/HintHooks.h"

static const auto described = Describe<HintPriceButton, MyButton>("HintPriceButton")
                                  .Field("hintCostText", &HintPriceButton::hintCostText)
                                  .Field("seasonPassIcon", &HintPriceButton::seasonPassIcon)
                                  .Function("OnPetsStatusUpdated", &HintPriceButton::UpdateDisplay);

void HintPriceButton::OnStart() {
  MyButton::OnStart();
  NotificationCenter::DefaultCenter()->AddObserver(this, "OnPetsStatusUpdated");
  UpdateDisplay();
}

void HintPriceButton::ShowPrice(std::string_view text) {
  if (hintCostText) hintCostText->SetText(text);
  if (seasonPassIcon) seasonPassIcon->SetActive(HintHooks::Get().plusPassHeld());
}
