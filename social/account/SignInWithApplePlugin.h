#pragma once
// Signing in with an Apple account, the second way to keep one's progress. Android has none: there
// nothing is offered, and LogIn does nothing and never completes.

#include "app/KestrelSingleton.h"

#include <string>
#include <string_view>

class SignInWithApplePlugin : public KestrelSingletonSelfGenerating<SignInWithApplePlugin> {
 public:
  static constexpr std::string_view DefaultPlayerName = "Player";
  // Whether it went well; the player's properties hold the id by then.
  static Event<bool>& OnSignInComplete();

  static bool IsSupported();
  bool IsSignInAvailable() const { return IsSupported() && KnobEnabled(); }
  static bool IsLoggedIn();  // without making the plugin
  static bool IsOffered() { return IsLoggedIn() || (IsSupported() && KnobEnabled()); }
  static bool KnobEnabled();
  static float iOSVersion() { return 0; }  // Nothing calls this yet.

  void Init();
  void UpdateKnob();
  void OnServerResponded();

  void LogIn();
  void Logout();  // the caller saves the player
  // The account of an earlier run still counts.
  void UpdateCredentialStatus();

  void OnCreated() override { object()->Survive(); }

 private:
  void OnSignedIn(const std::string& userId);

  bool initialized = false;
  std::string appleUserId;
};
