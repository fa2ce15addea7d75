#include "device/consent/UserConsentManager.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/SceneManagers.h"
#include "app/player/Player.h"
#include "device/consent/WGUserConsentPopup.h"
#include "engine/scene/Resources.h"
#include "engine/scene/Type.h"

using This = UserConsentManager;
static const auto described =
    Describe<This, Component>("UserConsentManager")
        .Function(WGUserConsentPopup::GDPRConsented, &This::GDPRConsented);
static const SceneManager<This> manager(kAllGames, "UserConsentManager", SceneType::Bootstrap, 30);

void This::OnStart() {
  if (!App::Player()->properties->ShouldShowGdprConsent()) return GDPRConsented();
  NotificationCenter::DefaultCenter()->AddObserver(this, WGUserConsentPopup::GDPRConsented);
  object()->Stretch();
  userConsentPopup = Resources::Make("device/consent/Welcome", object());
}

void This::GDPRConsented() {
  NotificationCenter::DefaultCenter()->PostNotification(this, UnlockSceneLoading);
}
