// What is known, how every answer is taken in, and the prizes that answers bring.

#include "social/clubs/LeaguesDataController.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/Rewards.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/SettledIds.h"
#include "app/due/Winnings.h"
#include "app/player/CKeystash.h"
#include "app/player/JoinedSetting.h"
#include "app/player/Ledger.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "common/Localization.h"
#include "engine/data/Log.h"
#include "events/frame/kit/RunResult.h"
#include "net/Logger.h"
#include "net/ServerHandler.h"
#include "net/tracking/Events.h"
#include "social/clubs/LeaguesManager.h"
#include "social/clubs/LeaguesTracker.h"

#include <algorithm>

namespace KVQ::Social::Leagues {

using enum GuildStateChange;
using enum LeaguesNotifyType;

// Lists the function by name because the observer added in OnCreated refers to it by text.
DESCRIBE(LeaguesDataController, Component) {
  FUNCTIONS(OnFacebookPluginUpdate);
}

static constexpr std::string_view kDailyReward = "club's daily reward";
// The days already taken in. A day that a later answer repeats is recognized here and brings no
// second prize.
static const SettledIds dailyRewards("leagues_daily_rewards");
// The server offers a season's prize until it hears with the coins that this save has it.
static constexpr std::string_view kPaidSeason = "leagues_paid_season";
static const JoinedSetting paidSeason(kPaidSeason);

static const Step upload(kAllGames, ServerHandler::PlayerUploads(), 0,
                         [](Json& user) { user.Set(kPaidSeason, CKeystash::GetInt(kPaidSeason)); });

void LeaguesDataController::OnCreated() {
  // Stands in for the player until his own profile is known, so that MyProfile never has to return
  // null once this has run.
  dummyProfile = std::make_shared<Profile>();
  dummyProfile->ServerId = -1;
  RecallDailyReward();
  NotificationCenter::DefaultCenter()->AddObserver(this, "OnFacebookPluginUpdate");
}

// ---- what is known ----

ProfilePtr LeaguesDataController::MyProfile() const {
  const ProfilePtr known = MyId == -1 ? nullptr : knownMembers.Find(MyId);
  return known ? known : dummyProfile;
}

GuildPtr LeaguesDataController::MyGuild() const {
  return GetGuild(MyProfile()->GuildServerId);
}

int LeaguesDataController::MyGuildServerId() const {
  return MyProfile()->GuildServerId;
}

// The first table that holds the id wins, so a club that is both known and ranked comes from
// knownGuilds. The eligible clubs are not searched.
GuildPtr LeaguesDataController::GetGuild(int guildId) const {
  for (const Guilds* table : {&knownGuilds, &rankedGuilds, &rankedGuildsInTier, &myGuildInvites})
    if (const GuildPtr guild = table->Find(guildId)) return guild;
  return nullptr;
}

std::vector<GuildPtr> LeaguesDataController::GetKnownGuildsByName(
    std::string_view queryString) const {
  // Compares beginnings without regard to case: "go" finds "Golden" but not "Bingo". An empty
  // query finds all known clubs.
  const std::string start = ToLower(queryString);
  std::vector<GuildPtr> found;
  for (const GuildPtr& guild : knownGuilds)
    if (ToLower(guild->Name).starts_with(start)) found.push_back(guild);
  return found;
}

void LeaguesDataController::AddOrMergeKnownGuild(const GuildPtr& toKnow) {
  if (toKnow) knownGuilds.AddGuild(toKnow->ServerId, toKnow);
}

void LeaguesDataController::DecodeAndAddOrMergeGuild(const Json& responseObject) {
  if (responseObject.IsObject()) AddOrMergeKnownGuild(Guilds::Decode(responseObject));
}

void LeaguesDataController::AddOrMergeKnownMember(const ProfilePtr& toKnow) {
  if (toKnow) knownMembers.AddOrMerge(toKnow->ServerId, toKnow);
}

void LeaguesDataController::DecodeAndAnddOrMergeGuildMember(const Json& guildMemberData) {
  if (guildMemberData.IsObject()) AddOrMergeKnownMember(GuildMembers::Decode(guildMemberData));
}

// ---- the membership at the last answer ----

int LeaguesDataController::Pref_GuildId() const {
  // -2 means that no answer has been stored yet, while -1 means that the player had no club.
  // ReportMembershipChanges relies on the difference.
  return Prefs::GetInt("guild_id", -2);
}

void LeaguesDataController::SetPref_GuildId(int id) {
  Prefs::SetInt("guild_id", id);
}

// Tells a club that the player founds from one that he joins, when the next answer shows him as a
// member.
bool LeaguesDataController::Pref_CreatedGuild() const {
  return Prefs::GetInt("is_creating") == 1;
}

void LeaguesDataController::SetPref_CreatedGuild(bool creating) {
  Prefs::SetInt("is_creating", creating);
}

bool LeaguesDataController::IsMaster() const {
  return Prefs::GetInt("is_master") == 1;
}

void LeaguesDataController::SetIsMaster(bool master) {
  Prefs::SetInt("is_master", master);
}

bool LeaguesDataController::IsOfficer() const {
  return Prefs::GetInt("is_officer") == 1;
}

void LeaguesDataController::SetIsOfficer(bool officer) {
  Prefs::SetInt("is_officer", officer);
}

// Despite the key, this is the id of the request and not a flag; 0 is none.
int LeaguesDataController::Pref_PendingInviteId() const {
  return Prefs::GetInt("is_pending");
}

void LeaguesDataController::SetPref_PendingInviteId(int id) {
  Prefs::SetInt("is_pending", id);
}

// ---- every answer ----

void LeaguesDataController::DataFilter(const Json& responseObject) {
  // Seasons, news and tournaments come first, as they may arrive without the player's own profile.
  // The rest needs "myself": it is stored, and then compared with the membership at the last
  // answer.
  const Json& answer = responseObject;
  LeaguesManager& manager = *LeaguesManager::Instance();
  const bool knowsMyself = LeaguesServerController::KnowsMyself();
  if (knowsMyself) {
    // The current value is the default, so an answer that lacks a field changes nothing. The same
    // holds for the rollover flag and the season's results.
    FirstGuild = answer["first_guild"].Bool(FirstGuild);
    HasCollectedFirstGuildReward = answer["first_rew"].Bool(HasCollectedFirstGuildReward);
  }
  manager.IsInSeasonRollover = answer["rolling"].Bool(manager.IsInSeasonRollover);
  LeaguesManager::TakeSeasonEnd(answer);

  // Has to run before the results are taken, because it corrects the mark by which they are judged
  // paid.
  ForgetSeasonsToCome(answer);
  TakeSeasonResults(answer);
  if (answer["mvp_ranks"].IsArray()) {
    SeasonMvpMembers.Clear();
    SeasonMvpMembers.UpdateMembers(answer["mvp_ranks"]);
  }
  // Repeats what is still waiting from earlier answers. Changes found in this answer are announced
  // further down; running this after them would announce them twice.
  ShowNews();

  if (const Json& info = answer["tournament_info"]; answer.Has("tournament_info")) {
    if (Logger::Leagues) Log::Info("Tournament Info from Leagues:\n", info.WritePretty());
    if (info.IsObject() && MetaGame().supportsTournaments()) TournamentInfoArrived().Run(info);
  }

  if (!answer["myself"].IsObject()) return;
  // While the server's picture of the player is not yet settled, only his points are taken, and no
  // change of membership is reported.
  if (!knowsMyself) return TakeEarlierPoints(answer["myself"]);
  // Must come before TakeMyself, which puts the player's profile back into the emptied table.
  // Until then MyProfile gives the dummy. The clubs that invited him are kept.
  if (answer["data_flush"].Bool()) {
    if (Logger::Leagues) Log::Warning("|Flush Leagues Data| ", answer.WritePretty());
    knownMembers.Clear();
    for (Guilds* table : {&knownGuilds, &rankedGuilds, &rankedGuildsInTier, &eligibleGuilds})
      table->Clear();
  }
  TakeMyself(answer["myself"]);
  ReportMembershipChanges();
}

// A clock that was ahead may have ended the season that runs, and others after it.
void LeaguesDataController::ForgetSeasonsToCome(const Json& answer) {
  // If the answer says season 10 runs, the last that can have ended is 9. A paid mark of 12 drops
  // to 9, or the prizes of seasons 10 to 12 would later pass as paid. Without a season in the
  // answer the limit is so high that nothing changes.
  const int last = answer["season"].Int(INT32_MAX) - 1;
  if (CKeystash::GetInt(kPaidSeason) > last) CKeystash::SetInt(kPaidSeason, last);
  // An offer for a season that has not ended is withdrawn along with its amount.
  if (seasonOnOffer_ > last) SeasonRewardAmount = seasonOnOffer_ = 0;
}

void LeaguesDataController::TakeSeasonResults(const Json& answer) {
  const Json& result = answer["season_rewards"];
  if (const int season = result["season"].Int(); result.IsObject()) {
    const bool paid = season <= CKeystash::GetInt(kPaidSeason);
    // With season 7 paid, a result for 7 is ignored, one for 8 is taken, and 8 again is ignored
    // while it is on offer. Leaving here also skips the ranking and the flag, so the results do
    // not come up anew. A result without a number counts as 0 and is always taken.
    if (season != 0 && (paid || season == seasonOnOffer_)) return;
    seasonOnOffer_ = season;
    SeasonRewardAmount = result["reward"].Decimal(SeasonRewardAmount);
    SeasonPromotion = result["promoted"].Bool(SeasonPromotion);
    SeasonDemotion = result["demoted"].Bool(SeasonDemotion);
    LastSeasonRank = result["last_rank"].Int(LastSeasonRank);
    LastSeasonTier = result["last_tier"].Int(LastSeasonTier);
    LastSeasonMultiplier = result["last_points_multiplier"].Decimal(LastSeasonMultiplier);
  }
  if (!answer["season_ranks"].IsArray()) return;
  LastSeasonGuildRanking.clear();
  for (const Json& guild : answer["season_ranks"])
    LastSeasonGuildRanking.push_back(Guilds::Decode(guild));
  // A ranking on its own is stored but does not call for the results to be shown.
  if (!result.IsObject()) return;
  needToShowSeasonResultsThisSession = true;
  // A result without a number is taken from each answer that carries it, so it starts no fetch,
  // which could bring it once more.
  if (seasonOnOffer_ != 0) FetchMyClub();  // its new tier and rivals, which the screens show next
}

void LeaguesDataController::TakeMyself(const Json& myself) {
  const ProfilePtr told = GuildMembers::Decode(myself);
  // Copied before the lines below change the profile, so told_ keeps the server's own words.
  told_ = *told;
  // The stars in this save count, not the server's number.
  told->goldenCurrency = App::Player()->stars();
  // Has to be set before MyProfile is used below, which looks the player up by it.
  MyId = told->ServerId;
  JoinIdentity(*told);
  AddOrMergeKnownMember(told);
  if (const GuildPtr guild = MyGuild()) {
    // Brings the new values into the club's list as well, and makes him its guildMaster if he is
    // marked so.
    guild->AddMember(MyProfile());
    LeaguesTracker::CheckDailyRollover();
  }
}

// They only grow, whatever else has changed since.
void LeaguesDataController::TakeEarlierPoints(const Json& myself) {
  // Without an id MyProfile is the dummy, which must not collect points.
  if (MyId == -1) return;
  Profile& me = *MyProfile();
  // Known 120 and told 90 stays 120; told 150 becomes 150.
  me.leaguePoints = std::max(me.leaguePoints, GuildMembers::Decode(myself)->leaguePoints);
}

void LeaguesDataController::ShowNews() {
  LeaguesManager& manager = *LeaguesManager::Instance();
  // Asked at each answer until the prize is collected, which clears both conditions.
  if (SeasonRewardAmount != 0 && needToShowSeasonResultsThisSession)
    manager.OnGuildStatusChanged(seasonRollover, {}, -1, true);
  if (statusChangeToShowThisSession != none)
    manager.OnGuildStatusChanged(statusChangeToShowThisSession, {}, -1, true);
}

void LeaguesDataController::ReportMembershipChanges() {
  LeaguesManager& manager = *LeaguesManager::Instance();
  const ProfilePtr me = MyProfile();
  // What was stored at the last answer. It is compared with the profile that TakeMyself has just
  // merged.
  const int before = Pref_GuildId();
  const auto showUntilSeen = [&](GuildStateChange change, int leftGuildId = -1) {
    // Remembered so that ShowNews repeats it with later answers. Joining and requests are
    // announced without this, once.
    statusChangeToShowThisSession = change;
    manager.OnGuildStatusChanged(change, {}, leftGuildId);
  };

  // From no club to one. After -2, a first answer, membership is taken as it is and nobody is
  // congratulated on joining.
  if (before == -1 && me->GuildServerId != -1) {
    const bool created = Pref_CreatedGuild();
    manager.OnGuildStatusChanged(created ? createGuild : joinGuild, {}, -1, created);
    SetPref_CreatedGuild(false);
  }
  // The old id is handed on because the profile no longer has it: before 42, now -1, reports 42.
  if (before >= 0 && me->GuildServerId == -1) showUntilSeen(leaveGuild, before);
  // Straight from one club to another, say 42 to 57, and only once the new club's record is known.
  if (before >= 0 && MyGuild() && me->GuildServerId != before && !Pref_CreatedGuild())
    manager.OnGuildStatusChanged(joinGuild);
  if (!IsMaster() && me->GuildMaster) showUntilSeen(becameMaster);
  // Who led the club and was away for long is not congratulated.
  if (!IsOfficer() && !IsMaster() && me->Officer) showUntilSeen(bacameOfficer);
  // A request counts as news when its id differs from the stored one, so the same open request is
  // announced once.
  if (me->PendingGuildRequestId != 0 && me->PendingGuildRequestId != Pref_PendingInviteId())
    manager.OnGuildStatusChanged(nowPendingInvite);

  // Any change of club, including leaving, asks for fresh data; a first answer does not.
  if (before != -2 && before != me->GuildServerId) FetchMyClub();

  // Stored last, since all the tests above compare with the previous values. Stored earlier, they
  // would find no change.
  SetPref_GuildId(me->GuildServerId);
  SetIsMaster(me->GuildMaster);
  SetIsOfficer(me->Officer);
  SetPref_PendingInviteId(me->PendingGuildRequestId);
}

// ---- a club with its members ----

GuildPtr LeaguesDataController::GetGuildAndMembers(int guildId) {
  // The reply comes later through the callback. What is returned is the club as known now, which
  // may be null or still lack its members.
  LeaguesManager::API()->GetOtherGuild(
      *MyProfile(), guildId,
      {{this, &LeaguesDataController::GetGuildAndMembersCallback}, Reply::Unheeded});
  return GetGuild(guildId);
}

GuildPtr LeaguesDataController::GetMembersAndUpdateMyGuild() {
  return MyGuildServerId() == -1 ? nullptr : GetGuildAndMembers(MyGuildServerId());
}

void LeaguesDataController::GetGuildAndMembersCallback(const Json& responseObject) {
  // The routine takes the answer by value, because it runs on over several frames after this call
  // has returned.
  StartRoutine(DelayedGetGuildAndMembers(responseObject));
}

// A step a frame, for a club may have a hundred members.
Routine LeaguesDataController::DelayedGetGuildAndMembers(Json responseObject) {
  DecodeAndAddOrMergeGuild(responseObject["guild"]);
  co_await EndOfFrame();

  // Looked up again to work on the record in the tables. An answer without a club, or one whose
  // club has been cleared meanwhile, ends here without any notice.
  const GuildPtr guild = GetGuild(responseObject["guild"]["id"].Int(-1));
  if (!guild) co_return;
  const Json& memberships = responseObject["memberships"];
  if (memberships.IsArray()) {
    // The player himself is left out, so this list does not overwrite the profile that came as
    // "myself". The club's own list below does include him.
    knownMembers.UpdateMembers(memberships, EncodableModel::TemplateModel::Server, MyId);
    // Emptied first, so that those who have left do not linger.
    guild->members.Clear();
    guild->members.UpdateMembers(memberships);
  }
  co_await EndOfFrame();

  // An answer without this field leaves the open requests alone. One with it replaces them, and
  // their senders become known members too.
  if (responseObject.Has("invites")) {
    guild->MergeInvites(responseObject["invites"]);
    knownMembers.UpdateMembers(guild->pendingRequests);
  }
  co_await EndOfFrame();

  // Puts the club back if a flush has emptied the table during the frames between.
  AddOrMergeKnownGuild(guild);
  LeaguesNotifyController& notices = *LeaguesManager::NOTIFY_API();
  // Sent after the last step, so listeners find members and requests complete.
  notices.Notify(guild->ServerId == MyGuildServerId() ? OnMyGuildUpdate : OnGuildListUpdate);
  notices.Notify(OnDataUpdate);
}

// ---- prizes ----

// The button in the levels offers it until the next one comes. Then he has it without a word, for a
// notice each morning would be too many.
// Each day's is one of its own, by which his devices know it.
static void KeepDailyReward(std::string_view day, const Decimal& coins) {
  WonPrize prize{.id = std::string(kDailyReward),
                 .wonIn = Localization::Localize("club_reward_upper", "CLUB REWARD"),
                 .source = std::string(Events::LEAGUES_DAILY_REWARD),
                 .offeredUntil = DateTime::Latest(),
                 .feature = "clubs",
                 .once = Concat("club reward ", day)};
  prize.Add("credits", coins);
  // Must come before Keep, which uses the same id: a prize still waiting is paid out here and not
  // lost to the new one.
  Winnings::Give(kDailyReward);
  Winnings::Keep(prize);
}

void LeaguesDataController::TakeDailyReward(const Json& answer) {
  // Each new day brings the full amount. Three days at 500 pay 1000 at once and leave the last 500
  // on offer; days already known are passed over.
  for (const Json& day : answer["rewards"])
    if (dailyRewards.Add(day.Text())) KeepDailyReward(day.Text(), answer["reward"].Decimal());
  RecallDailyReward();
}

void LeaguesDataController::RecallDailyReward() {
  const std::optional<WonPrize> prize = Winnings::Find(kDailyReward);
  // A positive amount whose prize is gone falls to 0. With no prize and nothing positive shown,
  // the value is left as it is.
  if (prize || DailyRewardAmount > 0) DailyRewardAmount = prize ? prize->AmountOf("credits") : 0;
}

Decimal LeaguesDataController::CollectDailyReward() {
  // Read before Give, as the amount is needed after the prize has been handed out. If Give fails,
  // the result is 0.
  const std::optional<WonPrize> prize = Winnings::Find(kDailyReward);
  DailyRewardAmount = 0;
  return Winnings::Give(kDailyReward) ? prize->AmountOf("credits") : 0;
}

Decimal LeaguesDataController::CollectSeasonReward() {
  const std::string_view type = MetaGame().leaguesRewardsCoins() ? "credits" : "gems_won";
  // The season is part of the key, so each season's prize is told apart from the others.
  WonPrize prize{.once = Concat("club season ", seasonOnOffer_)};
  prize.Add(type, SeasonRewardAmount);
  if (!prize.things.empty()) {
    // Tracked while the season's amount is still set; it is cleared below.
    LeaguesTracker::TrackSeasonRollover();
    if (seasonOnOffer_ != 0) {
      // Marked before the coins are given, so that an answer which offers this season again is
      // turned away by TakeSeasonResults. A result without a number leaves no mark.
      CKeystash::SetInt(kPaidSeason, seasonOnOffer_);
      // From here on only the part still due counts, both for what is given and for what is
      // returned.
      prize = RunResult::StillDue(prize);
    }
    // Has to live until the reward has been given, and ends with this block.
    const Ledger::Once season(prize.once);
    Rewards::Give(type, prize.AmountOf(type), {Events::LEAGUES_SEASON_REWARD}, Rewards::kFlies);
  }
  // Clearing both stops ShowNews from raising the results again. The return value comes from the
  // prize, so it is not affected.
  SeasonRewardAmount = 0;
  needToShowSeasonResultsThisSession = false;
  return prize.AmountOf(type);
}

}  // namespace KVQ::Social::Leagues
