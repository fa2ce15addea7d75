#pragma once
// Help: what a player needs to tell the support desk, the way to how to play and to the privacy
// policy.

#include "engine/scene/Component.h"

#include <string>

class PanelryNetworkedButton;

class WGHelpMenuPopup : public Component {
 public:
  Ref<Button> howToPlayButton;  // optional
  Ref<PanelryNetworkedButton> privacyButton;
  Ref<Label> versionText, supportIDText;

  static std::string url_privacy();
  void OnClick_Privacy(bool connected);
  void OnClickHowToPlay();

  void OnCreated() override;
  void OnEnabled() override;
};
