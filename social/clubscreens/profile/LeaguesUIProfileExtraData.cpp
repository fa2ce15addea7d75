/*
 * Fills the small panel that tells a member's rank and points, or that the member is inactive.
 * Setup goes through the cases in order and returns at the first that settles the panel, so the
 * rank is looked up just for an active member whose club is known.
 */
#include "social/clubscreens/profile/LeaguesUIProfileExtraData.h"

#include "common/Localization.h"
#include "common/Ordinal.h"
#include "engine/data/Text.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Label.h"
#include "social/clubs/Guild.h"
#include "social/clubs/LeaguesManager.h"
#include "social/clubscreens/ScreenHelpers.h"

#include <algorithm>

namespace KVQ::Social::Leagues {

DESCRIBE(LeaguesUIProfileExtraData, Component) {
  REQUIRED(rankText, pointsText, inactiveText, ordinalText, extraDataCategory, activePlayerBox,
           inactivePlayerBox);
}

// Looks in the requests waiting at the player's own club, so it is false for everybody while the
// player has none.
static bool AsksToJoin(const Profile& profile) {
  const GuildPtr mine = Clubs()->MyGuild();
  return mine &&
         std::ranges::any_of(mine->pendingRequests, [&](const GuildJoinRequestPtr& request) {
           return request->sender && request->sender->ServerId == profile.ServerId;
         });
}

std::string LeaguesUIProfileExtraData::InactiveText(const Profile& profile) {
  const std::string inactive = Localization::Localize("inactive_upper", "INACTIVE");
  const std::string leader = Localization::Localize("leader_upper", "LEADER");
  // An inactive leader reads "LEADER - INACTIVE" in English, any other member "INACTIVE".
  return profile.GuildMaster ? Format("{0} - {1}", leader, inactive) : inactive;
}

void LeaguesUIProfileExtraData::Setup(const Profile& profile) {
  const bool me = profile.ServerId == Clubs()->MyProfile()->ServerId;
  if (AsksToJoin(profile)) return extraDataCategory->SetActive(false);  // nothing to tell yet
  // Others are shown always at this point, the player's own data just while in an available club.
  extraDataCategory->SetActive(!me || LeaguesManager::IsAvailableAndInGuild());
  activePlayerBox->SetActive(profile.isMemberActive);
  inactivePlayerBox->SetActive(!profile.isMemberActive);
  if (!profile.isMemberActive) return inactiveText->SetText(InactiveText(profile));
  // The club named in the profile, which need not be the player's own. If it is not found there is
  // no rank to give, so the panel switched on above is hidden again.
  const GuildPtr guild = Clubs()->GetGuild(profile.GuildServerId);
  if (!guild) return extraDataCategory->SetActive(false);
  const int rank = guild->GetRankInGuildById(profile.ServerId);
  rankText->SetText(ToText(rank));
  ordinalText->SetText(Ordinal::AddOrdinal(rank));
  pointsText->SetText(ToText(profile.leaguePoints));
}

}  // namespace KVQ::Social::Leagues
