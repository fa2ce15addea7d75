/*
 * Fills in the texts whenever it is enabled, with the number of levels from the game's economy
 * settings, and lets the button close the window.
 */
#include "economy/ads/popups/WGFreeAdsControlPopup.h"

#include "app/App.h"
#include "app/econ/GameEcon.h"
#include "common/Localization.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "ui/windows/KVQWindow.h"

DESCRIBE(WGFreeAdsControlPopup, Component) {
  FIELDS(title, description, continueText, continueButton);
}

void WGFreeAdsControlPopup::OnEnabled() {
  if (title) title->SetText(Localization::Localize("thank_you_e_upper", "THANK YOU!"));
  // A postLevelAdsControl_duration of 3 reads "for the next 3 levels". The number is put into the
  // translated text, which therefore has to keep its {0}.
  if (description)
    description->SetText(
        Format(Localization::Localize(
                   "free_ads_control_success_description",
                   "Thank you for watching!\n\nAds are removed for the next {0} levels"),
               App::getGameEcon()->postLevelAdsControl_duration));
  if (continueText) continueText->SetText(Localization::Localize("continue_upper", "CONTINUE"));
  if (continueButton)
    continueButton->clicked.Set(this, [this] { KVQWindow::CloseWindow(object()); });
}
