#pragma once
// Asks the player to accept the terms and the privacy policy, and lets him read both. The only way
// on is to accept. Trackers and adverts start after that.

#include "engine/scene/Component.h"

class WGUserConsentPopup : public Component {
 public:
  static constexpr std::string_view GDPRConsented = "GDPRConsented";

  Ref<Button> Button_Continue, Button_TermsOfService, Button_PrivacyPolicy;

  static std::string url_tos();
  static std::string url_privacy();

  void OnCreated() override;

 private:
  void OnClick_Continue();
  void OnClick_TermsOfService();
  void OnClick_PrivacyPolicy();
};
