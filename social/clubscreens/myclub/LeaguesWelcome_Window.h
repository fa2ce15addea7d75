#pragma once
// Some members greet a player who has just joined, and offer the tour.

#include "engine/scene/Component.h"

#include <vector>

class AvatarSlotPanelry;

namespace KVQ::Social::Leagues {

class LeaguesWelcome_Window : public Component {
 public:
  std::vector<Ref<AvatarSlotPanelry>> friendAvatars;
  Ref<Label> descriptionText;
  Ref<Button> skipButton, tourButton;

  void Close();

  void OnCreated() override;
  void OnEnabled() override;

 private:
  Routine CloseAtEndOfFrame();
};

}  // namespace KVQ::Social::Leagues
