/*
 * Answers a click with a tooltip of 3.5 seconds on toolTipOwner, or on the button itself if none
 * is set.
 */
#include "ui/popups/DynamicToolTipButton.h"

#include "common/Localization.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "ui/popups/DynamicToolTip.h"

DESCRIBE(DynamicToolTipButton, MyButton) {
  FIELDS(topToolTip, toolTipOwner, tooltipLocKey, toolTipText);
}

void DynamicToolTipButton::OnButtonClick() {
  MyButton::OnButtonClick();
  PlaceToolTip();
}

void DynamicToolTipButton::PlaceToolTip() {
  constexpr float kSeconds = 3.5f;
  // Clicks do nothing while the last tooltip still exists, its fade-out included, so they don't
  // pile up.
  if (currentToolTip) return;
  currentToolTip = DynamicToolTip::Show(toolTipOwner ? toolTipOwner.get() : object(),
                                        {.text = Localization::Localize(tooltipLocKey, toolTipText),
                                         .topToolTip = topToolTip,
                                         .displayDuration = kSeconds});
}
