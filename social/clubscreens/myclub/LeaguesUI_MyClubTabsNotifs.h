#pragma once
// The number of unread messages on the chat's tab, and of players who ask to join on that of the
// members.

#include "engine/scene/Component.h"

#include <string_view>

namespace KVQ::Social::Leagues {

class LeaguesUI_MyClubTabsNotifs : public Component {
 public:
  // Where the chat keeps the last entry that the player has seen.
  static constexpr std::string_view LeaguesChatLastMessagePref = "leagues_last_message_seen";

  Ref<SceneObject> chatsNotifObject, requestsNotifObject;
  Ref<Label> chatsNotifCountText, requestsNotifCountText;
  Ref<Toggle> chatToggle;

  void OnMyGuildChatUpdate();
  void OnMyProfileUpdate();
  void OnCreated() override;
  void OnEnabled() override { OnMyProfileUpdate(); }

 private:
  int waiting_ = 0;
};

}  // namespace KVQ::Social::Leagues
