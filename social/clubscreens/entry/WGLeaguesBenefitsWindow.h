#pragma once
// Tells a player without a club what one is good for, and leads there.

#include "engine/scene/Component.h"

class PanelryNetworkedButton;

namespace KVQ::Social::Leagues {

class WGLeaguesBenefitsWindow : public Component {
 public:
  Ref<PanelryNetworkedButton> joinClubButton;
  Ref<Button> showInfoButton, closeButton;
  Ref<Label> benifitText;  // optional

  void OnConnectionClick(bool connected);
  void onClick_ShowInfo();

  void OnCreated() override;

 private:
  void Close();
};

}  // namespace KVQ::Social::Leagues
