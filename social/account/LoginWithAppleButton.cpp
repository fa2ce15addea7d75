#include "social/account/LoginWithAppleButton.h"

#include "social/account/SignInWithApplePlugin.h"

DESCRIBE(LoginWithAppleButton, Component) {
  REQUIRED(overlayButton);
  FUNCTIONS(OnClick);
}

void LoginWithAppleButton::UpdateState() {
  overlayButton->SetActive(!SignInWithApplePlugin::IsSupported() ||
                           !SignInWithApplePlugin::Instance()->IsSignInAvailable());
}

void LoginWithAppleButton::OnClick() {
  SignInWithApplePlugin::Instance()->LogIn();
}
