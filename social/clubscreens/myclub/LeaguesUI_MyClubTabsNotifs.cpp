/*
 * Keeps the badges on the tabs of the club screen. The chat badge is counted anew when the chat
 * changes or its tab is switched, the one for requests when the player's profile changes.
 */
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
  REQUIRED(chatsNotifObject, chatsNotifCountText, chatToggle, requestsNotifObject,
           requestsNotifCountText);
  FUNCTIONS(OnMyGuildChatUpdate, OnMyProfileUpdate);
}

void LeaguesUI_MyClubTabsNotifs::OnCreated() {
  Observe(this, {LeaguesNotifyType::OnMyGuildChatUpdate, LeaguesNotifyType::OnMyProfileUpdate});
  chatToggle->changed.Add(this, [this](bool) { OnMyGuildChatUpdate(); });
}

// From the end, as people say the same thing twice.
void LeaguesUI_MyClubTabsNotifs::OnMyGuildChatUpdate() {
  const GuildPtr club = Clubs()->MyGuild();
  if (!club) return;
  // For a chat of a, b, a, c with a last seen, the search meets the later a first and counts one
  // unread. If the entry is no longer in the chat, the whole chat counts as unread.
  const auto seen = std::find(club->chat.rbegin(), club->chat.rend(),
                              Prefs::GetString(LeaguesChatLastMessagePref));
  const auto unread = seen - club->chat.rbegin();
  chatsNotifObject->SetActive(unread > 0 && !chatToggle->on());
  chatsNotifCountText->SetText(ToText(unread));
}

void LeaguesUI_MyClubTabsNotifs::OnMyProfileUpdate() {
  const int waiting = Clubs()->MyProfile()->requestsToAnswer;
  requestsNotifObject->SetActive(waiting > 0);
  // Only a rise fetches the members: 2 to 3 does, 3 to 2 does not. The new number is stored before
  // the request, so the same number arriving again asks for nothing.
  requestsNotifCountText->SetText(ToText(waiting));
  // The list of members may be older than that number.
  if (waiting > std::exchange(waiting_, waiting)) Clubs()->GetMembersAndUpdateMyGuild();
}

}  // namespace KVQ::Social::Leagues
