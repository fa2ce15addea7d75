#pragma once
// Another club than the player's: its points, members and requirement, and the button that joins
// it or asks to. It is fetched anew from time to time while this is open.

#include "engine/scene/Component.h"

#include <string>

class PanelryNetworkedButton;

namespace KVQ::Social::Leagues {

class LeaguesUIGuildDisplay;
class LeaguesUIMembersView;

class ClubInfo_Window : public Component {
 public:
  Ref<Label> leaguePoints, activeMembers, vipRequirement, mottoText;
  Ref<Image> requirementMetByYou;
  Ref<PanelryNetworkedButton> joinButton;
  Ref<Label> joinButtonText;
  Ref<SceneObject> errorTooltip;
  Ref<Label> errorTooltipMessage;
  Ref<Image> errorTooltipCurrencyImage;  // optional
  Ref<LeaguesUIMembersView> membersView;
  Ref<LeaguesUIGuildDisplay> infoDisplay;
  Action onHidden;  // once

  void ShowGuild(int guildId);
  void RequestGuildUpdate();
  void RefreshInfoAndMembers();
  void Refresh();
  void OnJoinGuildClick(bool connected);

  void OnCreated() override;
  void OnEnabled() override;
  void OnUpdate() override;
  void OnDisabled() override;

 private:
  void Refuse(const std::string& reason);

  int currentGuildId = -1, guildIdToDisplay = -1;  // drawn last; asked for
  double nextSlowRefresh = 30;
};

}  // namespace KVQ::Social::Leagues
