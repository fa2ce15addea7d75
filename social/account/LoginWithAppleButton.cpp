#include "social/account/LoginWithAppleButton.h"

#include "social/account/SignInWithApplePlugin.h"

using This = LoginWithAppleButton;
static const auto described = Describe<This, Component>("LoginWithAppleButton")
                                  .Required("overlayButton", &This::overlayButton)
                                  .Function("OnClick", &This::OnClick);

void This::UpdateState() {
  overlayButton->SetActive(!SignInWithApplePlugin::IsSupported() ||
                           !SignInWithApplePlugin::Instance()->IsSignInAvailable());
}

void This::OnClick() {
  SignInWithApplePlugin::Instance()->LogIn();
}
