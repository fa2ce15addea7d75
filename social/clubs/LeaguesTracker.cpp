/*
 * Counts what the player gives to his clubs and reports it, along with joining, leaving and the
 * end of a season, to App::Tracker(). Contributions add to running totals as they happen;
 * CheckDailyRollover sends the day's totals once the stored time has passed, and FlushDailyData
 * then empties them and sets the next midnight. The facts about clubs are read from the data
 * controller at the moment of the call, so the store has to be up to date before.
 */
#include "social/clubs/LeaguesTracker.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/CKeystash.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "app/support/CompanyDevices.h"
#include "app/support/DateTimeCheat.h"
#include "common/AmountText.h"
#include "engine/scene/World.h"
#include "events/frame/WordGameEventsController.h"
#include "net/tracking/Calculators.h"
#include "net/tracking/Events.h"
#include "net/tracking/TrackerManager.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"
#include "social/clubs/LeaguesManager.h"

namespace KVQ::Social::Leagues {

// The totals and settings are found by these names; after a change of one, the old value is no
// longer read.
static constexpr std::string_view key_league_points_contrib_winnings = "my_lp_ctrb_wins";
static constexpr std::string_view key_credit_direct_contribution = "my_credit_ctrb";
// Stays out of FlushDailyData, so it runs on while my_credit_ctrb starts anew with each flush.
static constexpr std::string_view key_lifetime_credit_direct = "my_credit_ctrb_lifetime";
static constexpr std::string_view key_event_credit_contribution = "my_event_credit_ctrb";
static constexpr std::string_view pref_key_date_daily_rollover = "kvt_daily_event_rollover";
static constexpr std::string_view pref_key_num_completed_events = "kvt_complete_events";
static constexpr std::string_view coinsColor = "D3FB57", pointsColor = "24DDEA";

static std::deque<std::string>& _DebugLogicLogs = PerWorld();

// Needs the manager, since DAO() gives none without it; InjectLeaguesPlayerGlobals therefore asks
// DAO() first.
static const LeaguesDataController& Clubs() {
  return *LeaguesManager::DAO();
}

static Json FactsOf(const Guild& guild) {
  return Json()
      .Set("Club Name", guild.Name)
      .Set("Club ID", guild.ServerId)
      .Set("Club Level", guild.guildLevel)
      .Set("League Tier", guild.tier)
      .Set("Num Members", guild.MemberCount);
}

// Fills the same keys as FactsOf. The number is Json, so that a caller can give -1 or a text.
static Json FactsOfUnknown(int id, std::string_view text, const Json& number) {
  return Json()
      .Set("Club Name", text)
      .Set("Club ID", id)
      .Set("Club Level", number)
      .Set("League Tier", text)
      .Set("Num Members", number);
}

static std::string TierOrNone(int tier) {
  return tier == -1 ? "None" : GuildTierLoc::Name(tier);
}

// ---- joining, leaving, seasons ----

void LeaguesTracker::TrackGuildJoined(bool createdGuild) {
  // Comes first, so that nothing given before counts for the new club; totals not yet tracked are
  // dropped.
  FlushDailyData();
  const GuildPtr guild = Clubs().MyGuild();
  // The id of the club can be known before its data are, so that at least is reported.
  Json facts = guild ? FactsOf(*guild)
                     : FactsOfUnknown(Clubs().MyGuildServerId(), "Guild Not Yet Known", -1);
  facts.Set("Club Requirement", guild ? guild->requiredVIPLevel : -1)
      .Set("Existing Club", !createdGuild)
      .Set("Leader", Clubs().MyProfile()->GuildMaster);
  if (MetaGame().supportsEvents())
    facts.Set("Join From Letter Bank",
              AmplitudePluginHelper::lastFeatureAccessPoint ==
                  AmplitudePluginHelper::FeatureAccessPoints::letter_bank_event_leagues_entry);
  App::Tracker()->track(Events::LEAGUES_GUILD_JOIN, facts);
}

void LeaguesTracker::TrackGuildLeft(int guildId, bool wasKicked) {
  const GuildPtr guild = Clubs().GetGuild(guildId);
  Json facts = guild ? FactsOf(*guild) : FactsOfUnknown(guildId, "n/a", "n/a");
  facts.Set("Was Kicked", wasKicked);
  const bool inactive = !Clubs().MyProfile()->isMemberActive;
  // The fact is left out if an active member goes by himself; a kicked active one gets false, and
  // an inactive one true in either case.
  if (wasKicked || inactive) facts.Set("Inactive Member", inactive);
  App::Tracker()->track(Events::LEAGUES_GUILD_LEAVE, facts);
}

// Reads the LastSeason and Season values of the store, which must tell of the ended season by now.
// Without a club the current tier is -1.
void LeaguesTracker::TrackSeasonRollover() {
  const LeaguesDataController& store = Clubs();
  App::Tracker()->track(
      Events::LEAGUES_SEASON_ROLLOVER,
      Json()
          .Set("Previous Tier", store.LastSeasonTier)
          .Set("Current Tier", store.MyGuild() ? store.MyGuild()->tier : -1)
          .Set("Multiplier Level", store.LastSeasonMultiplier)
          .Set("Club Promoted", store.SeasonPromotion)
          .Set("Club Demoted", store.SeasonDemotion)
          .Set("Amount Earned", store.SeasonRewardAmount)
          .Set("Rank", store.LastSeasonRank)
          .Set("Member Rank", store.MyProfile()->LastSeasonRankInClub)
          .Set("Player League Points", store.MyProfile()->LastSeasonLeaguePoints));
}

void LeaguesTracker::InjectLeaguesPlayerGlobals(Json& globals) {
  if (!LeaguesManager::DAO()) return;
  const GuildPtr guild = Clubs().MyGuild();
  const Profile& me = *Clubs().MyProfile();
  const PlayerProperties& player = *App::Player()->properties;
  // Without a club the roles are false and the tiers None, whatever the profile and the store
  // still say. League Points is a sum: 300 of leaguePoints and 1200 of LifetimeLeaguePoints give
  // 1500.
  globals.Set("League Member", guild != nullptr)
      .Set("Leagues Leader", guild && me.GuildMaster)
      .Set("Leagues Co-Leader", guild && me.Officer)
      .Set("Club Name", guild ? guild->Name : "")
      .Set("Club Level", guild ? guild->guildLevel : -1)
      .Set("Club ID", guild ? guild->ServerId : -1)
      .Set("League Points", me.leaguePoints + me.LifetimeLeaguePoints)
      .Set("Golden Currency", me.goldenCurrency)
      .Set("Golden Currency Extra Words", player.LifetimeApplesEarnedFromExtraWords)
      .Set("League Contributions", AggregateEventCalculator(key_lifetime_credit_direct).Aggregate())
      .Set("Club Chats Sent",
           AggregateEventCalculator(Events::CLUB_WALL_POSTS_MADE_TOTAL).Aggregate())
      .Set("League Inactive Member", !me.isMemberActive)
      .Set("Lifetime Profile Avatar Changes", player.LifetimeProfileAvatarChanges)
      .Set("Lifetime Profile Name Changes", player.LifetimeProfileNameChanges)
      .Set("Leagues Tier Current", TierOrNone(guild ? guild->tier : -1))
      .Set("Leagues Tier Previous", TierOrNone(guild ? Clubs().LastSeasonTier : -1));
}

// ---- contributions ----

static void AddDebugLogicLog(std::string_view amountColor, const Decimal& amount,
                             std::string_view what, std::string_view textColor,
                             std::string_view text) {
  if (!CompanyDevices::CompanyDevice()) return;
  _DebugLogicLogs.push_back(Format("<color=#{0}>+{1} {2}</color> : <color=#{3}>{4}</color>",
                                   amountColor, AmountText(amount, "#,##0"), what, textColor,
                                   text));
  // The 51st line pushes out the oldest, so 50 stay.
  if (_DebugLogicLogs.size() > 50) _DebugLogicLogs.pop_front();
}

const std::deque<std::string>& LeaguesTracker::DebugLogicLogs() {
  return _DebugLogicLogs;
}

void LeaguesTracker::AddLeaguePointsContributionFromSlots(int leaguePoints) {
  // Only added up here; the tracker gets the sum with the next daily rollover.
  AggregateEventCalculator(key_league_points_contrib_winnings).Calculate(leaguePoints);
  AddDebugLogicLog(pointsColor, leaguePoints, "POINTS", "C7325F", "From Slots Winnings");
}

static void AddDirectContribution(const Decimal& amount, std::string_view source,
                                  std::string_view clubTotal, std::string_view currency) {
  AggregateEventCalculator(key_credit_direct_contribution).Calculate(amount);
  AggregateEventCalculator(key_lifetime_credit_direct).Calculate(amount);
  const GuildPtr guild = Clubs().MyGuild();
  // Without a club only source and amount are sent. The club's total is taken from the store as it
  // stands, so it holds this contribution only if the store has counted it before.
  Json facts = guild ? FactsOf(*guild).Set(clubTotal, guild->GetLeagueContributedCoins()) : Json();
  App::Tracker()->track(Events::LEAGUES_CONTRIBUTION,
                        facts.Set("Source", source).Set("Amount Contributed", amount));
  AddDebugLogicLog(coinsColor, amount, currency, "5F7AB9", "Leagues Contribution");
}

void LeaguesTracker::AddDirectCreditContribution(const Decimal& contribution,
                                                 std::string_view source) {
  AddDirectContribution(contribution, source, "Total Coin Contribution of Club", "COINS");
}

void LeaguesTracker::AddDirectGemContribution(const Decimal& contribution,
                                              std::string_view source) {
  AddDirectContribution(contribution, source, "Total Gem Contribution of Club", "GEMS");
}

void LeaguesTracker::AddToChatMessageCount() {
  // Not among the totals of FlushDailyData, so it is not emptied with the day.
  AggregateEventCalculator(Events::CLUB_WALL_POSTS_MADE_TOTAL).Calculate(1);
}

// ---- the day's totals ----

static DateTime NextMidnight() {
  // In UTC, and always later than now: 14:30 on the 5th gives 0:00 on the 6th.
  return DateTimeCheat::UtcNow().date().AddDays(1);
}

DateTime LeaguesTracker::ScheduledDailyRollover() {
  const DateTime due = Prefs::GetTime(pref_key_date_daily_rollover);
  if (due != DateTime()) return due;
  // Stored at the first question, since NextMidnight moves on with the day: unstored, the time
  // would lie ahead at every check and never pass.
  SetScheduledDailyRollover(NextMidnight());
  return NextMidnight();
}

void LeaguesTracker::SetScheduledDailyRollover(DateTime due) {
  Prefs::SetTime(pref_key_date_daily_rollover, due);
}

void LeaguesTracker::CheckDailyRollover() {
  // After three days away this sends one event, not three, as the next time is reckoned from now
  // and not from the one that passed.
  if (DateTimeCheat::UtcNow() > ScheduledDailyRollover()) TrackDailyRollover();
}

void LeaguesTracker::TrackDailyRollover() {
  const GuildPtr guild = Clubs().MyGuild();
  // Nothing is flushed either, so the rollover stays due and is tried again at the next check.
  if (!guild) return;
  // A rollover on the 6th reports changes made on the 5th; one made on the 6th is left for the
  // next day's.
  const DateTime yesterday = DateTimeCheat::UtcNow().date().AddDays(-1);
  Json facts = FactsOf(*guild);
  facts.Set("Club Requirement", guild->requiredVIPLevel)
      .Set("My Point Contribution",
           AggregateEventCalculator(key_league_points_contrib_winnings).Aggregate())
      .Set("My Coin Contribution",
           AggregateEventCalculator(key_credit_direct_contribution).Aggregate())
      .Set("Total Coin Contribution of Club", guild->GetLeagueContributedCoins())
      .Set("Profile Avatar Changed", LastAvatarChange().date() == yesterday)
      .Set("Profile Name Changed", LastNameChange().date() == yesterday);
  if (auto* const events = WordGameEventsController::Instance())
    events->AppendLeaguesRolloverData(facts);
  App::Tracker()->track(Events::LEAGUES_DAILY_ROLLOVER, facts);
  // Comes last, as the facts above read the totals that this empties.
  FlushDailyData();
}

void LeaguesTracker::FlushDailyData() {
  for (const std::string_view name :
       {key_event_credit_contribution, key_league_points_contrib_winnings,
        key_credit_direct_contribution})
    AggregateEventCalculator(name).Flush();
  Prefs::SetInt(pref_key_num_completed_events, 0);
  SetScheduledDailyRollover(NextMidnight());
}

int LeaguesTracker::NumCompletedEvents() {
  return Prefs::GetInt(pref_key_num_completed_events);
}

void LeaguesTracker::SetNumCompletedEvents(int num) {
  // Only raises the number: after 3, a 2 changes nothing. FlushDailyData puts it back to 0.
  if (num > NumCompletedEvents()) Prefs::SetInt(pref_key_num_completed_events, num);
}

// ---- changes of the profile ----

DateTime LeaguesTracker::LastNameChange() {
  return CKeystash::GetTime(PlayerProperties::kNameChanged);
}

// To be set before UpdateUserInfo is called, which sends this time along with the name.
void LeaguesTracker::SetLastNameChange(DateTime time) {
  CKeystash::SetTime(PlayerProperties::kNameChanged, time);
}

DateTime LeaguesTracker::LastAvatarChange() {
  return CKeystash::GetTime(PlayerProperties::kAvatarChanged);
}

void LeaguesTracker::SetLastAvatarChange(DateTime time) {
  CKeystash::SetTime(PlayerProperties::kAvatarChanged, time);
}

}  // namespace KVQ::Social::Leagues
