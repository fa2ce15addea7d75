/*
 * Holds the id of the player's Apple account in two places, this plugin and the player's
 * properties, and tells those who wait how a sign-in went. Where Apple accounts are offered, the
 * start of a game runs Init, which reads the knob, copies the stored id and waits for a server
 * answer to read the knob again. LogIn leads through AppleAccounts to OnSignedIn; Logout empties
 * both copies.
 */
#include "social/account/SignInWithApplePlugin.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/ZareRir.h"
#include "app/player/Player.h"
#include "app/support/KnobsModel.h"
#include "engine/scene/World.h"
#include "net/ServerHandler.h"
#include "platform/accounts/AppleAccounts.h"

DESCRIBE(SignInWithApplePlugin, Component) {
  Function(ServerHandler::ONSERVERRESPONDED, &SignInWithApplePlugin::OnServerResponded);
}

static bool& _knobEnabled = PerWorld(true);
static Event<bool>& signInComplete = PerWorld();

static const Step start(kAllGames, ZareRir::GameStarts(), 0, [] {
  if (SignInWithApplePlugin::IsSupported()) SignInWithApplePlugin::Instance()->Init();
});

Event<bool>& SignInWithApplePlugin::OnSignInComplete() {
  return signInComplete;
}

bool SignInWithApplePlugin::IsSupported() {
  return AppleAccounts::Offered();
}

bool SignInWithApplePlugin::IsLoggedIn() {
  return InstanceExists() && !Instance()->appleUserId.empty();
}

bool SignInWithApplePlugin::KnobEnabled() {
  return _knobEnabled;
}

void SignInWithApplePlugin::Init() {
  // A second call changes nothing, so the observer is added only once.
  if (std::exchange(initialized, true)) return;
  UpdateKnob();
  UpdateCredentialStatus();
  NotificationCenter::DefaultCenter()->AddObserver(this, ServerHandler::ONSERVERRESPONDED);
}

void SignInWithApplePlugin::UpdateKnob() {
  // The present value is the default: without "asi" among the knobs it stays as it was, at first
  // true.
  _knobEnabled = KnobsModel::getGameplayKnobs()["asi"].Bool(_knobEnabled);
}

void SignInWithApplePlugin::OnServerResponded() {
  // One answer is enough; later ones no longer reach the plugin.
  NotificationCenter::DefaultCenter()->RemoveObserver(this, ServerHandler::ONSERVERRESPONDED);
  UpdateKnob();
}

void SignInWithApplePlugin::UpdateCredentialStatus() {
  if (IsSupported()) appleUserId = App::Player()->properties->appleUserId;
}

void SignInWithApplePlugin::LogIn() {
  if (IsSupported()) AppleAccounts::SignIn({this, &SignInWithApplePlugin::OnSignedIn});
}

void SignInWithApplePlugin::OnSignedIn(const std::string& userId) {
  // An empty id means the sign-in failed: the ids held so far stay, and the event reports false.
  if (!userId.empty()) {
    App::Player()->properties->appleUserId = appleUserId = userId;
    App::Player()->properties->Save(true);
  }
  OnSignInComplete()(!userId.empty());
}

void SignInWithApplePlugin::Logout() {
  Player& player = *App::Player();
  player.email.clear();
  player.properties->profile_name = DefaultPlayerName;
  player.properties->appleUserId.clear();
  appleUserId.clear();
}
