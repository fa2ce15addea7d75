/*
 * Ties the club member record to the short keys under which it is decoded and encoded, and
 * supplies its word IQ. That value is kept as text: empty means that none is known, and the first
 * read then fills in the starting value from the tunable settings.
 */
#include "social/clubs/Profile.h"

#include "app/econ/FeatureEcon.h"

namespace KVQ::Social {

DESCRIBE_AS("Social.Profile", Profile) {
  Field("id", &Profile::ServerId);
  Field("name", &Profile::Name);
  Field("level", &Profile::Level);
  // A key is the only link between a stored value and its member, so a member can be renamed
  // freely, but changing a key cuts it off from existing data.
  Field("llp", &Profile::LifetimeLeaguePoints);
  Field("last_season_lp", &Profile::LastSeasonLeaguePoints);
  Field("best_season_lp", &Profile::BestSeasonLeaguePoints);
  Field("last_season_rank", &Profile::LastSeasonRankInClub);
  Field("avatar", &Profile::AvatarId);
  Field("name_changed", &Profile::nameChanged);
  Field("avatar_changed", &Profile::avatarChanged);
  Field("fbid", &Profile::FacebookId);
  Field("use_fb", &Profile::UseFacebook);
  Field("kvq_cs", &Profile::IsAdmin);
  Field("guild_id", &Profile::GuildServerId);
  Field("u_id", &Profile::UserId);
  Field("first_club_joined_at", &Profile::firstJoinedClubAt);
  Field("points", &Profile::leaguePoints);
  Field("leader", &Profile::GuildMaster);
  Field("co_leader", &Profile::Officer);
  Field("contributed_at", &Profile::contributedAt);
  Field("coins", &Profile::leagueCoins);
  Field("pending", &Profile::PendingGuildRequestId);
  Field("requests", &Profile::requestsToAnswer);
  FIELDS(mvp);
  Field("mvp_rew", &Profile::mvpReward);
  Field("golden_currency", &Profile::goldenCurrency);
  Field("gt_subscription", &Profile::hasSubscriptionActive);
  Field("active", &Profile::isMemberActive);
  Field("word_player_iq", &Profile::_wordIQ);
}

namespace {
struct ProfileEcon : FeatureEcon<ProfileEcon> {
  float firstWordIQ = 100;
};
}  // namespace
static const FeatureKnobs profileKnobs([]() -> KnobTable {
  return {{"wiq.b_iq", ProfileEcon::Get().firstWordIQ}};
});

// Reading can write: with no text yet, the starting value, 100 unless tuned otherwise, is stored
// first. From then on this profile keeps its own number, even if the tunable changes.
float Profile::WordIQ() {
  float iq = ProfileEcon::Get().firstWordIQ;
  if (_wordIQ.empty()) SetWordIQ(iq);
  FromText(_wordIQ, iq);
  return iq;
}

void Profile::SetWordIQ(float iq) {
  // The leading :: picks the global conversion for numbers, not this namespace's ToText for
  // profiles.
  _wordIQ = ::ToText(iq);
}

std::string ToText(const Profile& profile) {
  return Format("[Profile: {0}]", profile.Encode().WritePretty());
}

}  // namespace KVQ::Social
