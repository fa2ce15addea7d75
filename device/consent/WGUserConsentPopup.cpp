/*
 * Runs the consent window: two buttons open the legal pages, Continue records the consent and the
 * Back key quits the app. Continue ends by posting GDPRConsented, for which UserConsentManager
 * waits in the boot scene.
 */
#include "device/consent/WGUserConsentPopup.h"

#include "app/App.h"
#include "app/AppConfigs.h"
#include "app/NotificationCenter.h"
#include "app/player/Player.h"
#include "device/apps/SharePlugin.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/touch/Input.h"
#include "net/ServerHandler.h"
#include "net/tracking/TrackingComponent.h"
#include "ui/windows/KVQWindow.h"

DESCRIBE(WGUserConsentPopup, Component) {
  REQUIRED(Button_Continue, Button_TermsOfService, Button_PrivacyPolicy);
}

std::string WGUserConsentPopup::url_tos() {
  return App::Configuration()->gameConfig->termsOfServiceURL;
}

std::string WGUserConsentPopup::url_privacy() {
  return App::Configuration()->gameConfig->privacyPolicyUrl;
}

void WGUserConsentPopup::OnCreated() {
  Button_Continue->clicked.Add(this, &WGUserConsentPopup::OnClick_Continue);
  Button_TermsOfService->clicked.Add(this, &WGUserConsentPopup::OnClick_TermsOfService);
  Button_PrivacyPolicy->clicked.Add(this, &WGUserConsentPopup::OnClick_PrivacyPolicy);
  // Who does not accept can only leave.
  Input::TakeKeys(this, [](const KeyPress& press) {
    if (press.key == "Back") App::Quit();
    return press.key == "Back";
  });
}

void WGUserConsentPopup::OnClick_Continue() {
  // A second tap while the window is leaving is ignored, so consent is not recorded and announced
  // twice.
  if (Get<KVQWindow>()->leaving()) return;
  PlayerProperties& properties = *App::Player()->properties;
  properties.gdprConsent = true;
  properties.Save(true);
  if (ServerHandler* const server = ServerHandler::Instance()) server->RequestDataFlush(true);
  KVQWindow::CloseWindow(object());
  // Tracking and the observers come after the save, so whoever reads the properties in answer to
  // either call finds the consent already there.
  TrackingComponent::ConsentGiven();
  NotificationCenter::DefaultCenter()->PostNotification(this, GDPRConsented);
}

void WGUserConsentPopup::OnClick_TermsOfService() {
  SharePlugin::OpenURL(url_tos());
}

void WGUserConsentPopup::OnClick_PrivacyPolicy() {
  SharePlugin::OpenURL(url_privacy());
}
