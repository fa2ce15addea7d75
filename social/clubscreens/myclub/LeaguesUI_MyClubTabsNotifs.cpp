#include "social/clubscreens/myclub/LeaguesUI_MyClubTabsNotifs.h"

#include "app/player/Prefs.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/graphics/Label.h"
#include "social/clubs/Guild.h"
#include "social/clubs/LeaguesServerController.h"
#include "social/clubscreens/ScreenHelpers.h"

#include <algorithm>

namespace KVQ::Social::Leagues {

DESCRIBE(LeaguesUI_MyClubTabsNotifs, Component) {
  REQUIRED(chatsNotifObject, chatsNotifCountText, chatToggle);
  FUNCTIONS(OnMyGuildChatUpdate);
}

void LeaguesUI_MyClubTabsNotifs::OnCreated() {
  Observe(this, {LeaguesNotifyType::OnMyGuildChatUpdate});
  chatToggle->changed.Add(this, [this](bool) { OnMyGuildChatUpdate(); });
}

// From the end, as people say the same thing twice.
void LeaguesUI_MyClubTabsNotifs::OnMyGuildChatUpdate() {
  const GuildPtr club = Clubs()->MyGuild();
  if (!club) return;
  const auto seen = std::find(club->chat.rbegin(), club->chat.rend(),
                              Prefs::GetString(LeaguesChatLastMessagePref));
  const auto unread = seen - club->chat.rbegin();
  chatsNotifObject->SetActive(unread > 0 && !chatToggle->on());
  chatsNotifCountText->SetText(ToText(unread));
}

}  // namespace KVQ::Social::Leagues
