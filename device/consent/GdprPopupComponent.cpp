/*
 * Adds the consent question to the start popups, and registers UserConsentComponent, which only
 * gives its name.
 */
#include "device/consent/GdprPopupComponent.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Player.h"
#include "device/consent/WGUserConsentPopup.h"
#include "ui/windows/StartPopups.h"

static const StartPopup consent(kAllGames, 10,
                                [](Arrival&) { GdprPopupComponent::ShowGdprPopup(); });
static const AppComponentOf<UserConsentComponent> gdprPopupRegistered(kAllGames,
                                                                      "UserConsentComponent", 9);

void GdprPopupComponent::ShowGdprPopup() {
  // Checked at each call, because the start popups and both server callbacks of GdprPopupComponent
  // lead here and the window must appear only while consent is due.
  if (App::Player()->properties->ShouldShowGdprConsent())
    MetaGame().ShowPanelryMonolith<WGUserConsentPopup>();
}

UserConsentComponent::UserConsentComponent(std::string_view gameName, std::string_view receiver)
    : AppComponent(gameName, receiver) {
  componentName = "UserConsentComponent";
}
