/*
 * Follows the player through one run of the contest. Apples are gathered in apples_ and reported
 * in batches, and the server's records bring back the tiers, the ranked list and the player's own
 * standing. Standings count as final only when they were parsed from a record after the end, which
 * final_ notes; the result window and the prize depend on it. Until then RequestResult asks for
 * them. CollectReward pays at most once a run and reports that back, while keys in Prefs remember
 * what was already shown.
 */
#include "events/leaderboard/LeaderboardEventHandler.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Winnings.h"
#include "app/player/JoinedSetting.h"
#include "app/player/Player.h"
#include "app/player/PlayerHooks.h"
#include "app/player/Prefs.h"
#include "app/support/CompanyDevices.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "common/MetricSystem.h"
#include "common/Ordinal.h"
#include "common/resources/MoldkitsFromFolder.h"
#include "engine/data/Clock.h"
#include "engine/data/Log.h"
#include "engine/ui/touch/Input.h"
#include "events/frame/GameEventsManager.h"
#include "events/frame/LiveEvent.h"
#include "events/frame/WordGameEventsController.h"
#include "events/frame/kit/EventData.h"
#include "events/frame/kit/RunResult.h"
#include "events/frame/kit/TimeLeft.h"
#include "events/leaderboard/LeaderboardViews.h"
#include "events/leaderboard/WGLeaderboardCompletePopup.h"
#include "events/leaderboard/WGLeaderboardPopup.h"
#include "net/PanelryNetworkedButton.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"
#include "social/clubscreens/profile/EditProfileButton.h"
#include "social/contests/ContestStyle.h"
#include "social/identity/SocialManager.h"
#include "social/network/FacebookPlugin.h"
#include "ui/popups/WGMessagePopup.h"
#include "ui/windows/Doors.h"
#include "ui/windows/StartPopups.h"

#include <algorithm>

using KVQ::Social::SocialManager;
DESCRIBE(LeaderboardEventHandler, WGEventHandler) {}
static const LiveEvent<LeaderboardEventHandler> leaderboard(
    kAllGames.Except(GameId::Saywheel),
    {.type = LeaderboardEventHandler::LEADERBOARD_EVENT_ID,
     .picture = "events/leaderboard/podium",
     .color = "#2f9bb3",
     .news = {"leadrbrd_pnl",
              LocalizedText("notif_leaderboard",
                            "Leaderboards are active! Come compete to earn coins!")},
     .appleRefreshSeconds = 30,
     .isContest = true});
static const Step profile(kAllGames, EditProfileButton::Unlockers(), 0, [](bool& unlocked) {
  // Only adds a reason: what another step has unlocked stays so, and a leaderboard that is present
  // unlocks it too.
  unlocked = unlocked || LeaderboardEventHandler::Instance;
});

static const JoinedSetting applesOfBoth("lbd_apples", ReportedPoints::Join);
// The first key names the run that the others belong to. Init clears them when another timestamp
// comes.
static constexpr std::string_view kRun = "lbd_timestamp", kFirstEntry = "lbd_first_entry";
static constexpr std::string_view kPulled = "lbd_pulled_latest_info";
static constexpr std::string_view kCameLate = "lbd_came_late";  // when it was over

static ContestStyle Style() {
  return ContestStyle::OfThisGame()();
}

// ---- the run ----

void LeaderboardEventHandler::Init(const EventRecord& record) {
  WGEventHandler::Init(record);
  // A new run begins with a clean slate. The late mark is set after the clearing, which would
  // delete it, and stands only if the run was already over when this device first saw it.
  if (Prefs::GetInt(kRun) != record->serverTimestamp) {
    Prefs::SetInt(kRun, record->serverTimestamp);
    ClearEventData();
    if (InExpireSession()) Prefs::SetInt(kCameLate, 1);
  }
  // Has to come before the parsing, which tells apples_ what the server counts for this run.
  apples_.Begin(*record);
  ParseEventData(record->eventData);
  // What a kill has left goes at once.
  lastServerUpdate = Clock::realSeconds() - (apples_.pending() > 0 ? secondsToLastUpdate : 0);
  dataInitialized = true;
  TellResult();
}

void LeaderboardEventHandler::ClearEventData() {
  for (const std::string_view key : {kPulled, kFirstEntry, kCameLate}) Prefs::DeleteKey(key);
  LeaderboardPlayerInfo_Self::ClearData();
}

// Takes a record if a report is waiting for its answer, or if it differs in the apples or in being
// over. Others are skipped and leave the parsed lists as they are.
void LeaderboardEventHandler::OnDataUpdated(const EventRecord& record) {
  // No report asks for the final standings, and an answer that was under way may have come in the
  // place of a report's own.
  const bool news = record->inExpireInterval != final_ ||
                    record->eventData["apples"].Int() != playerInfo.apples();
  if (dataInitialized && !news) return;
  ParseEventData(record->eventData);
  UpdateProgress();
  dataInitialized = true;
  if (final_) TellResult();
}

// ---- what the server says ----

void LeaderboardEventHandler::ParseEventData(const Json& eventData) {
  const EventData data(eventData);
  ParseTiers(data["economy"]["value"].json());
  ParseRankedList(data["leaderboard"].json());
  ParseOwnEntry(eventData);
  // Set last, so it describes the numbers just parsed. OnDataUpdated compares the next record with
  // it to notice the end.
  final_ = myEvent->inExpireInterval;
}

// Rebuilds the tiers from the server's list. Entries that are no objects are passed over, but a
// tier that lacks a bound or its reward stops the reading, and those before it stay in use.
void LeaderboardEventHandler::ParseTiers(const Json& tiers) {
  leaderboardTiers.clear();
  for (const Json& tier : tiers) {
    if (!tier.IsObject()) continue;
    if (!tier.Has("min") || !tier.Has("max") || !tier.Has("rew")) {
      if (CompanyDevices::CompanyDevice())
        Log::Error("something wrong with the econ values setup!");
      return;
    }
    leaderboardTiers.push_back({tier["min"].Int(), tier["max"].Int(), tier["rew"].Int()});
  }
}

// Keeps the server's order, because the player's index points into this list. An entry without a
// name gets the player's own, and a network id is taken only from those who show their photo.
void LeaderboardEventHandler::ParseRankedList(const Json& entries) {
  rankedPlayerInfo.clear();
  const std::string myName = playerInfo.name();
  for (const Json& entry : entries) {
    if (!entry.IsObject()) continue;
    const Json& member = entry["membership"];
    LeaderboardPlayerInfo& info = rankedPlayerInfo.emplace_back();
    info.SetApples(entry["stats"].Int());
    info.SetRank(entry["rank"].Int());
    info.SetName(member["name"].Text(myName));
    if (member.Has("avatar")) info.SetAvatar(member["avatar"].Int());
    if (member["use_fb"].Bool()) info.SetFbid(member["fbid"].Text());
  }
}

void LeaderboardEventHandler::ParseOwnEntry(const Json& data) {
  if (data.Has("apples")) {
    playerInfo.SetApples(data["apples"].Int());
    apples_.ServerCounts(playerInfo.apples());
  }
  if (data.Has("rank")) {
    // A smaller number is a better rank: from 12 to 9 is a rise, from 9 to 12 is none. A first
    // rank after none, which is below 1, doesn't count as one either.
    if (data["rank"].Int() < playerInfo.rank()) playerInfo.notifyRankup = true;
    playerInfo.SetRank(data["rank"].Int());
  }
  playerInfo.rankIndex = data.Has("index") ? data["index"].Int() : 1;
  playerInfo.reward = data["final_reward"].Int();
  // Comes after the comparison, so a final rank replaces the running one without being announced
  // as a rise.
  if (data.Has("final_rank")) playerInfo.SetRank(data["final_rank"].Int());
  if (!InExpireSession()) playerInfo.SetRewarded(false);  // a clock that was ahead had ended it
  if (!data["rewarded"].Bool()) return;
  playerInfo.SetRewarded();
  WordGameEventsController::Instance()->CancelTimer("leaderboard");  // nothing is left to tell
}

// ---- what it is told ----

void LeaderboardEventHandler::OnAppleAwarded(int appleAwarded) {
  // Apples won after the end no longer count, so they are not even gathered.
  if (!InExpireSession()) UpdateProgressionToServer(appleAwarded, false);
}

// Adds first and then looks at the time, so a report carries the newest apples too. If 3 and 5
// come within the wait, both stay pending and go out together with a later call. Init sets the
// time back when a former session left some, which makes the next call send.
void LeaderboardEventHandler::UpdateProgressionToServer(int progress, bool rewarded) {
  if (rewarded) ReportRewarded();
  apples_.Add(progress);
  if (Clock::realSeconds() - lastServerUpdate >= secondsToLastUpdate) SendProgression();
}

void LeaderboardEventHandler::SendProgression() {
  lastServerUpdate = Clock::realSeconds();
  // Makes OnDataUpdated accept the next record even if its apples equal the known ones, as the
  // rank may have changed all the same.
  dataInitialized = false;
  GameEventsManager::Instance()->PutUpdate(myEvent->id, apples_.Report("apples"));
}

// He may not come back before the contest has ended.
void LeaderboardEventHandler::OnPause(bool paused) {
  // Reports without regard to the wait between two reports, but only if there is something to
  // report and the contest still runs.
  if (!paused || apples_.pending() <= 0 || InExpireSession()) return;
  SendProgression();
  GameEventsManager::Instance()->SendUploads();
}

// ---- how the player stands ----

const LeaderboardTier* LeaderboardEventHandler::OpenTier() const {
  // The tier without a lower end stands for everyone behind the ranks that are told exactly. The
  // pointer leads into leaderboardTiers and holds until the tiers are parsed again.
  const auto tier =
      std::ranges::find(leaderboardTiers, LeaderboardTier::kOpen, &LeaderboardTier::lowerLevel);
  return tier == leaderboardTiers.end() ? nullptr : &*tier;
}

// With an open tier that starts at 101, rank 100 is in and 101 is out. Without such a tier
// everybody is in.
bool LeaderboardEventHandler::IsInLeaderboard() const {
  return !OpenTier() || playerInfo.rank() < OpenTier()->upperLevel;
}

std::string LeaderboardEventHandler::GetCurrentRankText() {
  if (playerInfo.rank() < 1) return {};
  // Being out implies that there is an open tier, so it can be used here. Rank 250 then reads 101+
  // if that tier starts at 101.
  return IsInLeaderboard() ? ToText(playerInfo.rank()) : Concat(OpenTier()->upperLevel, "+");
}

int LeaderboardEventHandler::GetCurrentRewardAmount() const {
  const int rank = playerInfo.rank();
  // Both bounds belong to the tier: one from 4 to 10 pays rank 4 as well as rank 10. The first
  // match wins, and a rank that is not known yet, or that no tier covers, gets 0.
  for (const LeaderboardTier& tier : leaderboardTiers)
    if (rank >= 1 && tier.upperLevel <= rank && rank <= tier.lowerLevel) return tier.reward;
  return 0;
}

const LeaderboardPlayerInfo* LeaderboardEventHandler::OwnEntry() const {
  // The index counts from 1, so 1 is the first entry. Outside the list there is no entry, and
  // callers have to expect null.
  const int index = playerInfo.rankIndex;
  return index >= 1 && index <= std::ssize(rankedPlayerInfo) ? &rankedPlayerInfo[index - 1]
                                                             : nullptr;
}

static std::string MyNetworkId() {
  return App::Player()->properties->online_fb_id;
}

// Who ties with the last of a full list may have been left off it.
void LeaderboardEventHandler::CheckPlayerRankInLeaderboard() {
  // The last entry is made the player's if the apples are equal. With 100 entries, index 103 and
  // 40 apples on both sides, entry 100 takes his name and picture and his index becomes 100. It
  // changes only the local list, so it is repeated before the window opens.
  if (rankedPlayerInfo.empty() || std::ssize(rankedPlayerInfo) >= playerInfo.rankIndex) return;
  LeaderboardPlayerInfo& last = rankedPlayerInfo.back();
  if (last.apples() != playerInfo.apples()) return;
  last.SetName(playerInfo.name());
  FacebookPlugin::IsLoggedIn() ? last.SetFbid(MyNetworkId())
                               : last.SetAvatar(SocialManager::AvatarID());
  playerInfo.rankIndex = static_cast<int>(rankedPlayerInfo.size());
}

KVQ::Social::Profile LeaderboardEventHandler::GetPlayerProfile() const {
  KVQ::Social::Profile profile;
  const LeaderboardPlayerInfo* const entry = OwnEntry();
  // Behind the listed ranks there is no entry to read, so the picture comes from the device. For
  // all others the entry is required, and the early return guards its use below.
  const bool unlisted = playerInfo.rank() > kListed;
  if (!unlisted && !entry) {
    Log::Warning("Leaderboard Info Not Found");
    return profile;
  }
  // The avatar stays behind the photo, for slots that show none.
  profile.AvatarId = unlisted ? SocialManager::AvatarID() : std::max(entry->avatar(), 0);
  if (FacebookPlugin::IsLoggedIn()) profile.FacebookId = unlisted ? MyNetworkId() : entry->fbid();
  // An entry without a photo has an empty id and falls back to the avatar.
  profile.UseFacebook = !profile.FacebookId.empty();
  return profile;
}

// ---- after the end ----

bool LeaderboardEventHandler::MissedIt() const {
  // True for a run first seen after its end in which no apple was won: there is no result to show.
  return Prefs::HasKey(kCameLate) && playerInfo.apples() < 1;
}

// Asking changes the answer: the first call after the end notes the pull and returns true, later
// ones return false until the prize is settled. Thus the first scene after the end shows nothing.
bool LeaderboardEventHandler::HandlingExpireSession() {
  if (playerInfo.rewarded()) return true;
  if (Prefs::GetInt(kPulled) == 1 || !InExpireSession()) return false;
  Prefs::SetInt(kPulled, 1);
  return true;
}

bool LeaderboardEventHandler::IsRewardReadyToCollect() {
  return final_ && ResultWaits() && GetCurrentRewardAmount() > 0;
}

bool LeaderboardEventHandler::EventRewardsGems() {
  return Style().paysGems;
}

WonPrize LeaderboardEventHandler::Owes() {
  // The prize carries the run's own mark, so StillDue can tell it from that of another run.
  // Nothing is added before the standings are final or after the reward was collected.
  WonPrize prize{.source = "Leaderboard Reward", .once = RunResult::Once(run)};
  if (final_ && !playerInfo.rewarded())
    prize.Add(EventRewardsGems() ? "gems_won" : "credits", GetCurrentRewardAmount());
  return RunResult::StillDue(prize);
}

int LeaderboardEventHandler::CollectReward() {
  if (playerInfo.rewarded() || !InExpireSession()) return 0;  // the next run may have begun
  // The prize is worked out before the run is marked as rewarded, because Owes adds nothing after
  // that.
  const WonPrize prize = Owes();
  playerInfo.SetRewarded();
  const int reward = prize.things.empty() ? 0 : prize.things[0].second.ToInt();
  if (reward > 0) Winnings::Pay(prize);
  UpdateProgressionToServer(0, true);  // also without a prize: then the next run is named
  return reward;
}

// ---- its windows ----

void LeaderboardEventHandler::OnGameSceneBegan() {
  // The order counts: HandlingExpireSession uses up its one pass when asked, so a daily challenge
  // or a missed run has to be ruled out first.
  if (PlayerHooks::Get().playingDailyChallenge() || MissedIt() || HandlingExpireSession()) return;
  if (ResultWaits()) return ShowLeaderboardCompletePopup();
  if (Prefs::GetInt(kFirstEntry) != 1 && IsItsDay()) {
    // Noted before the window opens, so the intro, or the board where the style has none on offer,
    // comes up by itself once a run.
    Prefs::SetInt(kFirstEntry, 1);
    const std::string_view intro = Style().leaderboardIntro;
    !intro.empty() && Doors::Offers(intro, Visit::Button) ? Doors::Open(intro)
                                                          : ShowLeaderboardPopup();
  }
  if (playerInfo.notifyRankup)
    NotificationCenter::DefaultCenter()->PostNotification(this, SHOW_RANK_UP_FLYOUT);
}

void LeaderboardEventHandler::OnPressed(bool connected, bool inLevel) {
  using enum AmplitudePluginHelper::FeatureAccessPoints;
  // Final standings are already on the device and can be shown offline. Otherwise the connection
  // is needed to fetch them, and the result window waits for the answer.
  if (ResultWaits() && (final_ || connected)) return ShowLeaderboardCompletePopup();
  if (!connected) return ShowInternetRequiredPopup();
  ShowLeaderboardPopup();
  AmplitudePluginHelper::lastFeatureAccessPoint =
      inLevel ? lb_gameplay_event_button : lb_lobby_event_button;
}

void LeaderboardEventHandler::ShowLeaderboardPopup() {
  CheckPlayerRankInLeaderboard();
  MetaGame().ShowPanelryMonolith<WGLeaderboardPopup>();
}

void LeaderboardEventHandler::ShowLeaderboardCompletePopup() {
  if (!final_) return RequestResult();  // a rank from before the end would pay the wrong prize
  MetaGame().ShowPanelryMonolith<WGLeaderboardCompletePopup>();
}

// Who has tapped for it gets it in his level, too, unless he has gone on.
void LeaderboardEventHandler::RequestResult() {
  // What the tap was is read now, since the answer comes later. If the touch count is still the
  // same he has done nothing else, and the window opens over his level; if not, the result is left
  // to TellResult. An answer that isn't final opens nothing.
  const bool hasTapped = PanelryNetworkedButton::told;
  const auto answered = [this, hasTapped, begun = Input::begun()](bool) {
    if (!final_ || !ResultWaits()) return;
    begun == Input::begun() && hasTapped ? ShowLeaderboardCompletePopup() : TellResult();
  };
  GameEventsManager::Instance()->RequestAtOnce({this, answered});
}

void LeaderboardEventHandler::TellResult() {
  StartPopups::TellOnceFree({this, &LeaderboardEventHandler::OnMenuLoaded});
}

void LeaderboardEventHandler::ShowInternetRequiredPopup() {
  WGMessagePopup::TellOfflineNext();
}

// ---- texts ----

std::string LeaderboardEventHandler::GetEventDisplayName() {
  return Style().pluralName ? Localization::Localize("leaderboards_upper", "LEADERBOARDS")
                            : Localization::Localize("leaderboard_upper", "LEADERBOARD");
}

std::string LeaderboardEventHandler::RankWithSuffix(int suffixSize, int plusSize) const {
  const int rank = playerInfo.rank();
  // After the end a rank that isn't final may be wrong, so none is shown until the final standings
  // are in.
  const bool outdated = !final_ && IsEventExpired();
  if (rank < 1 || outdated) return {};
  const bool inside = IsInLeaderboard();
  // The player's own rank is written even outside: 250 gets a plus here, where GetCurrentRankText
  // gives the start of the open tier.
  return Format("{0}<size={1}>{2}</size>", rank, inside ? suffixSize : plusSize,
                inside ? Ordinal::AddOrdinal(rank) : "+");
}

std::string LeaderboardEventHandler::GetMainMenuButtonText() {
  if (Style().pluralName) return GetEventDisplayName();
  // The rank may be empty, and trimming takes away the space that would be left behind the name.
  return Trim(Concat(GetEventDisplayName(), " ", RankWithSuffix(40, 45)));
}

std::string LeaderboardEventHandler::GetRemainingTime() {
  const TimeSpan left = GetTimeLeft();
  if (!Style().spellsTime) return TimeLeft::Ticking(left);
  // One day, 3 hours, 5 minutes and 9 seconds read 1d 03h 05m 09s in English. Only the part with
  // days and hours is translated.
  return Format("{0} {1}m {2}s",
                Format(Localization::Localize("days_hours_#", "{0}d {1}h"), left.days(),
                       TwoDigits(left.hours())),
                TwoDigits(left.minutes()), TwoDigits(left.seconds()));
}

std::string LeaderboardEventHandler::ApplesText(int apples) {
  return Style().scoresInFull ? AmountText(apples, "#,##0") : MetricSystem::Abbreviate(apples);
}

void LeaderboardEventHandler::LoadEventListItemContent(MoldkitsFromFolder& loader) {
  const std::string rank = GetCurrentRankText();
  if (auto* const row = loader.LoadStrictlyTypeNamedMoldkit<EventListItemContentLeaderboard>())
    row->SetupLeaderboardPlayerInfo(
        Replace(rank, "+", ""), Contains(rank, "+") ? "" : Ordinal::AddOrdinal(playerInfo.rank()),
        MetricSystem::Abbreviate(playerInfo.apples()));
}
