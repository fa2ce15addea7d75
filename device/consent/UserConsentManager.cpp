/*
 * Holds back scene loading at boot until consent is settled. OnStart either posts
 * UnlockSceneLoading at once, or shows the question and waits; the GDPRConsented method ends both
 * paths.
 */
#include "device/consent/UserConsentManager.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/SceneManagers.h"
#include "app/player/Player.h"
#include "device/consent/WGUserConsentPopup.h"
#include "engine/scene/Resources.h"
#include "engine/scene/Type.h"

DESCRIBE(UserConsentManager, Component) {
  Function(WGUserConsentPopup::GDPRConsented, &UserConsentManager::GDPRConsented);
}
static const SceneManager<UserConsentManager> userConsentManager(kAllGames, "UserConsentManager",
                                                                 SceneType::Bootstrap, 30);

void UserConsentManager::OnStart() {
  if (!App::Player()->properties->ShouldShowGdprConsent()) return GDPRConsented();
  // Observing starts before the popup is made, so that its answer cannot be missed.
  NotificationCenter::DefaultCenter()->AddObserver(this, WGUserConsentPopup::GDPRConsented);
  object()->Stretch();
  userConsentPopup = Resources::Make("device/consent/Welcome", object());
}

void UserConsentManager::GDPRConsented() {
  NotificationCenter::DefaultCenter()->PostNotification(this, UnlockSceneLoading);
}
