#include "ui/popups/DynamicToolTipButton.h"

#include "common/Localization.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "ui/popups/DynamicToolTip.h"
#include "ui/popups/PanelryDynamicPlacementManager.h"

DESCRIBE(DynamicToolTipButton, MyButton) {
  FIELDS(topToolTip, toolTipOwner, tooltipLocKey, toolTipText);
}

void DynamicToolTipButton::OnButtonClick() {
  MyButton::OnButtonClick();
  PlaceToolTip();
}

void DynamicToolTipButton::PlaceToolTip() {
  constexpr float kSeconds = 3.5f;
  auto* const placement = PanelryDynamicPlacementManager::Instance();
  if (currentToolTip || !placement) return;
  auto* const tip = placement->PlacePropnode<DynamicToolTip>(DynamicPlacementLocation::none);
  if (!tip) return;
  currentToolTip = tip->object();
  tip->ShowToolTip(toolTipOwner ? toolTipOwner.get() : object(),
                   {.text = Localization::Localize(tooltipLocKey, toolTipText),
                    .topToolTip = topToolTip,
                    .displayDuration = kSeconds});
}
