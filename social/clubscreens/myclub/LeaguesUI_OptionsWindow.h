#pragma once
// What a member can do about the club: read about the League, contribute, leave, and as its leader
// edit it.

#include "engine/scene/Component.h"

namespace KVQ::Social::Leagues {

class LeaguesUI_OptionsWindow : public Component {
 public:
  Ref<Button> leagueInfoButton, contributeButton, leaveClubButton, editClubButton;

  void OnEnabled() override;
  void OnStart() override;

 private:
  void CloseAnd(Button& button, void (*then)());
  void OnEditClicked();
};

}  // namespace KVQ::Social::Leagues
