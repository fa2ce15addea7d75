#pragma once
// Stands on the settings window and drives its button that signs in with an Apple account, where
// the device has such accounts.

#include "ui/windows/Popup.h"

enum class ServerResponse;

class QZRAppleSignInController : public Popup {
 public:
  Ref<PanelryNetworkedButton> appleSignInButton;

  void SetButtonSignedIn();
  void OnClickAppleSignin(bool connected);
  void OnAppleSignin(bool success);
  void ShowInternetError(bool isWebException);

  void OnCreated() override;
  void OnEnabled() override;

 private:
  void OnImportResponded(ServerResponse response);
};
