#include "device/consent/WGUserConsentPopup.h"

#include "app/App.h"
#include "app/AppConfigs.h"
#include "app/NotificationCenter.h"
#include "app/player/Player.h"
#include "device/apps/SharePlugin.h"
#include "engine/ui/controls/Button.h"
#include "net/ServerHandler.h"
#include "net/tracking/TrackingComponent.h"
#include "ui/windows/KVQWindow.h"

using This = WGUserConsentPopup;
static const auto described = Describe<This, Component>("WGUserConsentPopup")
                                  .Required("Button_Continue", &This::Button_Continue)
                                  .Required("Button_TermsOfService", &This::Button_TermsOfService)
                                  .Required("Button_PrivacyPolicy", &This::Button_PrivacyPolicy);

std::string This::url_tos() {
  return App::Configuration()->gameConfig->termsOfServiceURL;
}

std::string This::url_privacy() {
  return App::Configuration()->gameConfig->privacyPolicyUrl;
}

void This::OnCreated() {
  Button_Continue->clicked.Add(this, &This::OnClick_Continue);
  Button_TermsOfService->clicked.Add(this, &This::OnClick_TermsOfService);
  Button_PrivacyPolicy->clicked.Add(this, &This::OnClick_PrivacyPolicy);
}

void This::OnClick_Continue() {
  if (Get<KVQWindow>()->leaving()) return;
  PlayerProperties& properties = *App::Player()->properties;
  properties.gdprConsent = true;
  properties.Save(true);
  if (ServerHandler* const server = ServerHandler::Instance())
    server->RequestDataFlush(true, false);
  KVQWindow::CloseWindow(object());
  TrackingComponent::ConsentGiven();
  NotificationCenter::DefaultCenter()->PostNotification(this, GDPRConsented);
}

void This::OnClick_TermsOfService() {
  SharePlugin::OpenURL(url_tos());
}

void This::OnClick_PrivacyPolicy() {
  SharePlugin::OpenURL(url_privacy());
}
