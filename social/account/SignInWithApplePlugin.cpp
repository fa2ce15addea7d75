#include "social/account/SignInWithApplePlugin.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/ZareRir.h"
#include "app/player/Player.h"
#include "app/support/KnobsModel.h"
#include "engine/scene/World.h"
#include "net/ServerHandler.h"
#include "platform/accounts/AppleAccounts.h"

using This = SignInWithApplePlugin;
static const auto described =
    Describe<This, Component>("SignInWithApplePlugin")
        .Function(ServerHandler::ONSERVERRESPONDED, &This::OnServerResponded);

static bool _knobEnabled = true;
static Event<bool> signInComplete;
static const ResetWith reset([] {
  _knobEnabled = true;
  signInComplete = {};
});

static const Step start(kAllGames, ZareRir::GameStarts(), 0, [] {
  if (This::IsSupported()) This::Instance()->Init();
});

Event<bool>& This::OnSignInComplete() {
  return signInComplete;
}

bool This::IsSupported() {
  return AppleAccounts::Offered();
}

bool This::IsLoggedIn() {
  return InstanceExists() && !Instance()->appleUserId.empty();
}

bool This::KnobEnabled() {
  return _knobEnabled;
}

void This::Init() {
  if (std::exchange(initialized, true)) return;
  UpdateKnob();
  UpdateCredentialStatus();
  NotificationCenter::DefaultCenter()->AddObserver(this, ServerHandler::ONSERVERRESPONDED);
}

void This::UpdateKnob() {
  _knobEnabled = KnobsModel::getGameplayKnobs()["asi"].Bool(_knobEnabled);
}

void This::OnServerResponded() {
  NotificationCenter::DefaultCenter()->RemoveObserver(this, ServerHandler::ONSERVERRESPONDED);
  UpdateKnob();
}

void This::UpdateCredentialStatus() {
  if (IsSupported()) appleUserId = App::Player()->properties->appleUserId;
}

void This::LogIn() {
  if (IsSupported()) AppleAccounts::SignIn({this, &This::OnSignedIn});
}

void This::OnSignedIn(const std::string& userId) {
  if (!userId.empty()) {
    App::Player()->properties->appleUserId = appleUserId = userId;
    App::Player()->properties->Save(true);
  }
  OnSignInComplete()(!userId.empty());
}

void This::Logout() {
  Player& player = *App::Player();
  player.email.clear();
  player.properties->profile_name = DefaultPlayerName;
  player.properties->appleUserId.clear();
  appleUserId.clear();
}
