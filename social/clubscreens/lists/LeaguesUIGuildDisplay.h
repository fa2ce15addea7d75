#pragma once
// A club's badge: name, crest and tier. With a button, a tap opens the club.

#include "engine/scene/Component.h"

namespace KVQ::Social::Leagues {

class LeaguesUIGuildTierDisplay;

class LeaguesUIGuildDisplay : public Component {
 public:
  Ref<Label> guildName;
  Ref<Image> guildAvatar;
  Ref<LeaguesUIGuildTierDisplay> guildTierDisplay;  // optional
  Ref<Button> guildButton;                          // optional
  bool defaultToMyGuildOnEnable = false, refreshOnMyGuildUpdate = false;
  Action OnGuildDisplayClicked;  // instead of opening the club

  void Refresh(int guildId);  // a club that is not known changes nothing
  void OnThisButtonClicked();
  void SetButtonInteractable(bool isInteractable);  // Nothing calls this yet.

  void OnMyGuildUpdate();
  void OnCreated() override;
  void OnEnabled() override;

 private:
  int guildDisplaying = -1;
};

}  // namespace KVQ::Social::Leagues
