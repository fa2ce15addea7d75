/*
 * Runs the clubs: it creates their controllers, fetches the first data, refreshes it on two
 * timers, turns won golden currency into club points and shows errors and changes of membership.
 * The first answer is worked through over several frames, and until it arrives the slow timer only
 * asks for it again. Points are added to a stored total, which shrinks only when some are reported
 * as accepted. Windows appear only while the club screens are open, but requests and points go on
 * without them.
 */
#include "social/clubs/LeaguesManager.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/SceneManagers.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Orders.h"
#include "app/econ/GameEcon.h"
#include "app/player/Deeds.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "app/scenes/SceneDictator.h"
#include "app/support/CompanyDevices.h"
#include "app/support/DateTimeCheat.h"
#include "app/support/KVQDebug.h"
#include "app/timing/TrueTime.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "economy/golden/VazezeZudozaZuvivir.h"
#include "engine/data/Clock.h"
#include "engine/data/Log.h"
#include "engine/data/Text.h"
#include "engine/scene/Resources.h"
#include "engine/scene/World.h"
#include "features/awards/AwardController.h"
#include "net/Logger.h"
#include "net/ServerHandler.h"
#include "social/clubs/ClubScreens.h"
#include "social/clubs/LeaguesEconomy.h"
#include "social/clubs/LeaguesTracker.h"
#include "social/identity/AvatarConfig.h"
#include "ui/popups/WGMessagePopup.h"

namespace KVQ::Social::Leagues {

using enum GuildStateChange;
using enum LeaguesNotifyType;

DESCRIBE(LeaguesManager, Component) {
  FUNCTIONS(OnServerResponded, OnServerImportResponded);
}
static const SceneManager<LeaguesManager> manager(kAllGames, "LeaguesManager", SceneType::Bootstrap,
                                                  75);

static constexpr std::string_view PP_CachedPoints = "PP_iuon213-xzc";
// Both the starting values and the lower limits for what the server asks for.
static constexpr float kShortestRefresh = 30, kShortestSlowRefresh = 50;  // seconds
static constexpr double kSecondsBetweenContributions = 30;

float& LeaguesManager::RefreshRequestInterval = PerWorld(kShortestRefresh);
float& LeaguesManager::SlowRefreshRequestInterval = PerWorld(kShortestSlowRefresh);
int& LeaguesManager::cachedPoints = PerWorld(0);

namespace {
struct Shared {
  // Empty until the first contribution, so that one never counts as too soon.
  std::optional<double> lastContributed;  // by Clock::realSeconds
  DateTime seasonEnd;
  // The index is the tier, from 80000 clubs in tier 0 to 15 in tier 5. The first answer may
  // replace the list, but never with an empty one.
  std::vector<int> clubCountByTier = {80000, 6000, 800, 60, 30, 15};
};
}  // namespace
static Shared& shared = PerWorld();

// May be null, so callers test it before they use it.
static ClubScreens* Screens() {
  return ClubScreens::Open()();
}

void LeaguesManager::InitKestrelSingleton() {
  object()->Survive();
  NotificationCenter::DefaultCenter()->AddObserver(this, ServerHandler::ONSERVERRESPONDED);
  NotificationCenter::DefaultCenter()->AddObserver(this, ServerHandler::ONSERVERIMPORTRESPONDED);
  serverController = object()->Add<LeaguesServerController>();
  dataController = object()->Add<LeaguesDataController>();
  chatController = object()->Add<LeaguesChatController>();
  notifyController = object()->Add<LeaguesNotifyController>();
  // DAO() gives the data controller just added above, so this can't move up. One filter serves
  // both controllers, and chat answers pass through the same DataFilter as the others.
  const OnAnswer filter(DAO(), &LeaguesDataController::DataFilter);
  serverController->RegisterDataFilter(filter);
  chatController->RegisterDataFilter(filter);
  SceneDictator::Instance()->OnSceneLoaded.Add(this, &LeaguesManager::OnSceneLoaded);
  VazezeZudozaZuvivir::OnAppleAwarded.Add(this, OnAppleAwarded);
  LoadCachedPoints();
}

// Null while there is no manager, as with the three below. IsAvailable tests this one before it
// asks anything else.
LeaguesDataController* LeaguesManager::DAO() {
  return Instance() ? Instance()->dataController.get() : nullptr;
}

LeaguesServerController* LeaguesManager::API() {
  return Instance() ? Instance()->serverController.get() : nullptr;
}

LeaguesChatController* LeaguesManager::CHAT_API() {
  return Instance() ? Instance()->chatController.get() : nullptr;
}

LeaguesNotifyController* LeaguesManager::NOTIFY_API() {
  return Instance() ? Instance()->notifyController.get() : nullptr;
}

const AvatarConfig& LeaguesManager::guildAvatarHandler() {
  return *Resources::Template("social/clubs/Crests")->Get<AvatarConfig>();
}

const AvatarConfig& LeaguesManager::memberAvatarHandler() {
  return AvatarConfig::OfPlayers();
}

bool LeaguesManager::IsAvailable() {
  return DAO() && GameEcon::IsEnabledAndLevelMet(App::Player()->level(),
                                                 App::getGameEcon()->leaguesUnlockLevel);
}

bool LeaguesManager::IsAvailableAndInGuild() {
  return IsAvailable() && DAO()->MyGuild();
}

// Negative once the end has passed.
TimeSpan LeaguesManager::GetSeasonTimeRemaining() {
  return shared.seasonEnd - DateTimeCheat::UtcNow();
}

void LeaguesManager::TakeSeasonEnd(const Json& answer) {
  if (!answer.Has("season_remaining")) return;
  const int ahead = DateTimeCheat::Seconds();  // a tester sees the whole of it, too
  // Counted from the time of the answer. A tester's clock runs ahead by the same seconds that are
  // added here, so they cancel out: 3600 left and 600 ahead put the end at 4200, and taking off
  // the 600 again gives 3600.
  shared.seasonEnd =
      TrueTime::Of(answer) + TimeSpan::FromSeconds(answer["season_remaining"].Int() + ahead);
}

int LeaguesManager::GetClubCountByTier(int tier) {
  // A tier out of range gives the nearest entry: with the built-in list, 9 gives 15 clubs and -1
  // gives 80000.
  return shared.clubCountByTier[std::clamp<int>(tier, 0, shared.clubCountByTier.size() - 1)];
}

// ---- the first data ----

void LeaguesManager::RequestInitialData() {
  if (!App::Player()->IsKnownToServer() || _InitialResponseSuccess) return;
  // While this is set OnUpdate refreshes nothing. The callback clears it.
  onInitialRequest = true;  // after a failure, the next synchronisation tries again
  SendInitialRequest();
}

// It often goes out while the first scene loads, and must not be dropped with that.
void LeaguesManager::SendInitialRequest() {
  API()->InitialRequest({{this, &LeaguesManager::RequestInitialDataCallback}, Reply::Unheeded});
}

// Only the first answer goes through the routine. A later one, such as after an import, merges the
// club, sends the waiting points and refreshes everything at once.
void LeaguesManager::RequestInitialDataCallback(const Json& response) {
  onInitialRequest = false;
  if (!_InitialResponseSuccess) {
    StartRoutine(InitialLeaguesDataRequest_stepline(response));
    return;
  }
  DAO()->DecodeAndAddOrMergeGuild(response["guild"]);
  FlushGCContributions();  // who has signed out is a member still
  FullUpdate();
}

// The answer is taken by value, because the routine goes on in later frames, when the caller's
// reference may be gone.
Routine LeaguesManager::InitialLeaguesDataRequest_stepline(Json response) {
  if (Logger::Leagues) Log::Warning("LEAGUES INITIAL RESPONSE: ", response.WritePretty());
  // Set before the first wait, so that another answer arriving between the frames doesn't start
  // this routine a second time.
  _InitialResponseSuccess = true;
  // The answer is fresh, so the slow refresh is put off by a whole interval.
  nextSlowRefresh = Time::now() + SlowRefreshRequestInterval;
  if (response.Has("myself")) DAO()->UpdateMyProfileInfo(false);
  co_await NextFrame();

  // Who has no club gets the clubs he can join and his invitations instead.
  if (response.Has("guild")) {
    DAO()->DecodeAndAddOrMergeGuild(response["guild"]);
    DAO()->FetchMyClub();
  } else {
    DAO()->UpdateEligibleGuildsToJoin();
    DAO()->UpdateMyGuildInvites();
  }
  co_await NextFrame();

  LeaguesEconomy::UpdateFromServer(response["economy"]);
  co_await NextFrame();

  std::vector<int> counts;
  for (const Json& count : response["clubs_counts"]) counts.push_back(count.Int());
  if (!counts.empty()) shared.clubCountByTier = counts;
  const Json& intervals = response["refresh_intervals"];
  // The server can make refreshing slower but not faster than the limits. 10 becomes 30, 90 stays
  // 90.
  RefreshRequestInterval = std::max<float>(kShortestRefresh, intervals["normal"].Int());
  SlowRefreshRequestInterval = std::max<float>(kShortestSlowRefresh, intervals["slow"].Int());
  FlushGCContributions();  // those of the last run have waited for the membership
}

void LeaguesManager::OnServerResponded() {
  // Costs nothing after the first data has come, as the request returns at once then.
  RequestInitialData();
}

void LeaguesManager::OnServerImportResponded() {
  Log::Info("LeaguesManager: OnServerImportResponded RequestInitialDataCallback");
  // Forgotten before the request, so that nothing of the old membership stands when the answer
  // comes. _InitialResponseSuccess stays as it is, so if the first data had come already, the
  // answer takes the short way through the callback.
  DAO()->ForgetMembership();
  // Before somebody else signs in.
  if (Orders* const orders = Orders::Instance()) orders->SendAll();
  SendInitialRequest();
}

// ---- refreshing ----

bool LeaguesManager::WaitFullDataUpdate() const {
  return !_InitialResponseSuccess || Time::now() > nextSlowRefresh;
}

void LeaguesManager::ResetRefreshTime() {
  // The next update after this moment finds the refresh due and fetches the chat if the club
  // screens are open.
  nextRefresh = Time::now();
}

void LeaguesManager::OnUpdate() {
  const double now = Time::now();
  if (onInitialRequest || now <= std::min(nextRefresh, nextSlowRefresh)) return;
  // Returns before the timers are moved, so a refresh that falls due during a minigame is made up
  // for right after it.
  if (MetaGame().getActiveSceneType() == SceneType::Minigame) return;
  if (now > nextSlowRefresh) {
    // Moved before anything is requested. A request that fails is repeated after an interval and
    // not in every frame.
    nextSlowRefresh = now + SlowRefreshRequestInterval;
    if (!_InitialResponseSuccess)
      RequestInitialData();
    else if (DAO()->MyId == -1)  // after a restore whose request failed
      SendInitialRequest();
    else
      FullUpdate();
  }
  if (now > nextRefresh) {
    nextRefresh = now + RefreshRequestInterval;
    // The timer runs on without the screens, but the chat is fetched only for somebody who can see
    // it.
    if (Screens()) DAO()->GetGuildChat();
  }
}

// Also the way to notice that a membership has changed elsewhere. A member asks for his club,
// anybody else for open clubs and invitations.
void LeaguesManager::FullUpdate() {
  DAO()->UpdateMyProfileInfo(false);
  if (DAO()->MyGuildServerId() != -1) return DAO()->FetchMyClub();
  DAO()->UpdateEligibleGuildsToJoin();
  DAO()->UpdateMyGuildInvites();
}

// Who comes back sees how his tournament ended and who asks to join, and may go on to a club that is
// no longer that of before. Not at once, or the answer might not know of the points that are sent now.
void LeaguesManager::RefreshSoon() {
  // Can only bring the refresh forward. At 100, one due at 140 moves to 101, and one due at 100.5
  // stays.
  nextSlowRefresh = std::min(nextSlowRefresh, Time::now() + 1);
}

// The season may be over when he comes back.
void LeaguesManager::OnPause(bool paused) {
  if (!paused) return RefreshSoon();
  // Points held back by the 30 seconds are contributed first, and then all open orders are sent.
  FlushGCContributions();
  if (Orders* const orders = Orders::Instance()) orders->SendAll();
}

void LeaguesManager::OnSceneLoaded(SceneType scene) {
  if (scene == SceneType::Lobby) RefreshSoon();
  DAO()->RecallDailyReward();  // the lobby's notice may have given it
  ResetRefreshTime();
  FlushGCContributions();
}

// ---- golden currency becomes points ----

void LeaguesManager::OnAppleAwarded(int appleAwarded) {
  ContributePointsFromWinnings(appleAwarded);
}

void LeaguesManager::FlushGCContributions() {
  // No new winnings, only the stored total, and without regard to the 30 seconds.
  ContributePointsFromWinnings(0, {}, false, true);
}

// Once a day, a player without a club is shown what a member would have got.
static void TeaseWithDailyReward() {
  constexpr std::string_view kDay = "leagues_last_cont_day";
  const DateTime today = DateTimeCheat::Today();
  if (Prefs::GetTime(kDay) == today) return;
  // Noted before the notification, so that whatever that sets off finds the day already used.
  Prefs::SetTime(kDay, today);
  // A reward above 0 is left alone. Anything else becomes -1.
  if (LeaguesManager::DAO()->DailyRewardAmount <= 0) LeaguesManager::DAO()->DailyRewardAmount = -1;
  LeaguesManager::NOTIFY_API()->Notify(OnMyProfileUpdate);
}

// Adds the winnings to the stored total and contributes the whole of it, at most every 30 seconds
// unless bypassCaching is set. The total isn't lowered here but in RemoveCachedGC, so points whose
// request fails are still there for the next try.
void LeaguesManager::ContributePointsFromWinnings(int goldenCurrencyWinnings, std::string_view,
                                                  bool, bool bypassCaching) {
  if (!IsAvailable()) return;
  // Until the first answer, only the stored id tells a member from the others.
  if (!DAO()->MyGuild() && DAO()->Pref_GuildId() < 0) TeaseWithDailyReward();

  const int before = cachedPoints;
  // Added in 64 bits and then clamped. 2147483000 and 1000 more stop at 2147483647 instead of
  // overflowing, and a loss can't push the total below 0.
  cachedPoints = std::clamp<int64_t>(int64_t{before} + goldenCurrencyWinnings, 0, INT_MAX);
  // Stored before the wait is tested, so that points held back outlast the end of the game.
  if (cachedPoints != before) SaveCachedPoints();
  const bool tooSoon = shared.lastContributed && Clock::realSeconds() - *shared.lastContributed <
                                                     kSecondsBetweenContributions;
  // If 40 are sent at second 0 and 25 are won at second 10, the 25 are only stored. The first call
  // from second 30 on sends what is there, even if it brings no winnings itself.
  if ((tooSoon && !bypassCaching) || cachedPoints < 1) return;

  KVQDebug::Log(
      Format("Leagues Contribution: Contributing winnings ({0}) + cachedPoints ({1}), total {2}",
             goldenCurrencyWinnings, before, cachedPoints),
      "#DD7BEE");
  if (CompanyDevices::CompanyDevice() && Logger::Leagues)
    Log::Info("ContributePointsFromWinnings() winnings: ",
              AmountText(goldenCurrencyWinnings, "#,##0"), ", league points: ", cachedPoints);
  DAO()->ContributePoints(cachedPoints);
  // Noted only after a contribution. Calls that ended above don't prolong the wait.
  shared.lastContributed = Clock::realSeconds();
}

void LeaguesManager::LoadCachedPoints() {
  cachedPoints = Prefs::GetInt(PP_CachedPoints);
}

void LeaguesManager::SaveCachedPoints() {
  Prefs::SetInt(PP_CachedPoints, cachedPoints);
}

void LeaguesManager::RemoveCachedGC(int accepted) {
  if (accepted < 1) return;
  // Subtracted rather than set to 0, since more may have been won meanwhile. If 100 were sent, 20
  // won and 100 accepted, 20 remain.
  cachedPoints = std::max(cachedPoints - accepted, 0);
  SaveCachedPoints();
  timesAccepted = timesAccepted + 1;
}

// ---- trouble ----

// The server speaks English: "Club is full" is under "leagues_error_club_is_full".
static std::string InPlayersLanguage(const std::string& error) {
  const std::string key = "leagues_error_" + Replace(ToLower(error), " ", "_");
  // An error without a translation is shown as the server wrote it.
  return Localization::Localize(key, error);
}

// What speaks for itself gives no reason.
std::string LeaguesManager::ReasonOf(const std::string& apiCall, const Json& responseObject) {
  // Some errors are dealt with here and give an empty reason, which HandleError doesn't show
  // unless a refusal text came along. The rest are translated and joined, one to a line.
  const Json& errors = responseObject["errors"];
  const std::string first = errors[size_t{0}].Text();
  // What isn't an object counts as no answer at all. The comma runs the notification and then
  // returns the empty reason.
  if (!responseObject.IsObject() || first == "WebException")
    return NOTIFY_API()->Notify(OnError_Null_Response), "";
  if (!errors.IsArray() || errors.empty()) return "";
  if (first == "Forbidden") {
    // A server that forbids the list, too, would be asked without end.
    if (!Contains(apiCall, "/open/")) DAO()->UpdateEligibleGuildsToJoin();
    return "";
  }
  if (first == "Nothing to collect") {
    NotificationCenter::DefaultCenter()->PostNotification(this, kNothingToCollect);
    return "";
  }
  const int guild = responseObject["guild"].Int(-1);
  // The club's terms may differ from those known here, so it is fetched again. Unlike the cases
  // above, the player still gets to read the error.
  if ((first == "Private club" || first == "Vip level required") && guild != -1)
    DAO()->GetGuildAndMembers(guild);

  std::string reason;
  for (const Json& error : errors) reason += InPlayersLanguage(error.Text()) + "\n";
  // Sets the name of the call apart on company devices. Elsewhere Trim takes it off again.
  reason += "\n";
  if (CompanyDevices::CompanyDevice()) reason += "API Call: " + apiCall;
  return Trim(reason);
}

void LeaguesManager::HandleError(const std::string& apiCall, const Json& responseObject,
                                 std::string_view ifRefused) {
  const std::string reason = ReasonOf(apiCall, responseObject);
  const std::string title = Localization::Localize("leagues_error_upper", "ERROR");
  // Without a refusal text this is an ordinary error, shown only if there is a reason.
  if (ifRefused.empty()) return reason.empty() ? void() : DisplayError(reason, title);
  // Orders for the profile go under this path. Unless the name and picture are given up, the
  // profile would go on offering the server what it has refused.
  if (Contains(apiCall, "/memberships/")) DAO()->GiveUpIdentity();
  // A refusal always gets a second line. Where ReasonOf gave nothing, it asks to try again later.
  const std::string message = Concat(
      ifRefused, "\n", reason.empty() ? InPlayersLanguage("Please try again later") : reason);
  // Where he looks at the clubs he reads it at once, and his other devices keep quiet about it.
  const std::string news = Concat("refused ", responseObject["order_id"].Text());
  if (!AwardController::Tell(title, message, news)) return;
  DisplayError(message, title);
  if (Screens()) ServerHandler::Instance()->CashOutAward(news);
}

void LeaguesManager::DisplayError(std::string_view message, std::string_view title) {
  // Posted even when no club screen is open to show the window.
  NotificationCenter::DefaultCenter()->PostNotification(this, kErrorShown);
  if (CompanyDevices::CompanyDevice()) Log::Error("LEAGUES ERROR: ", title, " - ", message);
  if (Screens()) WGMessagePopup::TellIn(Screens()->ShowErrorWindow(), title, message);
}

// ---- membership ----

static std::string LeavingWarning() {
  const std::string earned =
      Localization::Localize("letter_bank_loss_ln1", "• Previously earned {0} will not transfer.");
  // The name of the currency is put into its line first, and the finished line then goes into the
  // whole.
  return Format(
      "{0}\n{1}\n{2}",
      Localization::Localize("letter_bank_loss_leave", "Are you sure you want to leave this club?"),
      Format(earned, MetaGame().GetGoldenAppleNameForGame()),
      Localization::Localize("letter_bank_loss_ln2",
                             "• You will be ineligible to participate in a Club event if you "
                             "switch Clubs during an event."));
}

static std::string SwitchingWarning(bool inviteRequired) {
  if (inviteRequired)
    return Localization::Localize(
        "request_join_club_leave_club",
        "If you request to join this club you will leave your current club.");
  return Localization::Localize("join_club_leave_club",
                                "If you join this club you will leave your current club.");
}

void LeaguesManager::OnLeaveGuildClicked(int newGuildIdToJoin, bool inviteRequired) {
  // Kept in a member because the answer comes later, from the window. -1 means leaving without
  // joining another club.
  guildIdToJoin = newGuildIdToJoin;
  // Who has no club has nothing to lose and isn't asked.
  if (!DAO()->MyGuild()) return OnLeaveGuildConfirm();
  WGMessagePopup* const popup = Screens() ? Screens()->ShowMessageNext() : nullptr;
  if (!popup) return;
  const bool leaving = guildIdToJoin == -1;
  const WGMessagePopup::Answer cancel(this, [this] { return OnLeaveGuildCancel(), true; });
  const WGMessagePopup::Answer confirm(this, [this] { return OnLeaveGuildConfirm(), true; });
  // Labels and answers belong together by position, cancel first and confirm second. Changing the
  // order of one list alone would swap what the buttons do.
  popup->SetupMessage(Localization::Localize("are_you_sure_upper", "ARE YOU SURE?"),
                      leaving ? LeavingWarning() : SwitchingWarning(inviteRequired), {true, true},
                      {Localization::Localize("cancel_upper", "CANCEL"),
                       leaving ? Localization::Localize("yes_leave_club", "YES, LEAVE CLUB")
                               : Localization::Localize("join_club", "JOIN CLUB")},
                      false, {cancel, confirm}, -1, "credits");
}

void LeaguesManager::OnLeaveGuildConfirm() {
  Deeds::Count();  // the window that he tapped has closed since
  // Read and reset in one step, so that this choice can't carry over into a later confirmation.
  const int toJoin = std::exchange(guildIdToJoin, -1);
  if (toJoin == -1) {
    // The membership may have ended while the window was open.
    if (!DAO()->MyGuild()) return;
    if (Screens())
      Screens()->ShowWaitNext(
          Localization::Localize("leaving_club_wait", "Leaving your Club.\nPlease Wait..."),
          OnMyProfileUpdate);
    return DAO()->RemoveGuildMember(DAO()->MyProfile());
  }
  const GuildPtr guild = DAO()->JoinGuild(toJoin);
  // A club that requires an invitation only receives a request, so there is no joining to wait
  // for.
  if (guild && !guild->InviteRequired) ShowJoining();
}

void LeaguesManager::AcceptInvitation(int guildId) {
  DAO()->RespondToClubInvite(guildId, true);
  ShowJoining();
}

// The window waits for OnMyGuildUpdate, while the one for leaving waits for OnMyProfileUpdate.
void LeaguesManager::ShowJoining() {
  if (Screens())
    Screens()->ShowWaitNext(
        Localization::Localize("joining_club_wait", "Joining Club.\nPlease Wait..."),
        OnMyGuildUpdate);
}

static void Show(ClubScreens& screens, GuildStateChange state, bool byChoice) {
  switch (state) {
    case joinGuild:
    case createGuild:
      return screens.OnGuildJoinSuccess(state == createGuild);
    case leaveGuild:
      // Being removed and leaving by choice are the same state. Only the source given to
      // OnGuildStatusChanged tells them apart.
      return byChoice ? screens.OnLeftGuild() : screens.OnRemovedFromGuild();
    case seasonRollover:
      // A season that paid nothing passes without a screen.
      if (LeaguesManager::DAO()->SeasonRewardAmount != 0) screens.OnSeasonRollover();
      return;
    case becameMaster:
      return screens.OnBecameMaster();
    case bacameOfficer:
      return screens.OnBecameOfficer();
    case nowPendingInvite:
      return screens.OnGotGuildInvite();
    case none:
      return;
  }
}

void LeaguesManager::OnGuildStatusChanged(GuildStateChange state, std::string_view source,
                                          int leftGuildId, bool forDisplayOnly) {
  const bool byChoice = source == kLeftByChoice;
  // With forDisplayOnly the change is shown but neither tracked nor followed by a refresh, so
  // showing it again doesn't count it twice.
  if (!forDisplayOnly) {
    if (state == joinGuild || state == createGuild)
      LeaguesTracker::TrackGuildJoined(state == createGuild);
    if (state == leaveGuild) LeaguesTracker::TrackGuildLeft(leftGuildId, !byChoice);
    ResetRefreshTime();
  }
  if (ClubScreens* const screens = Screens()) Show(*screens, state, byChoice);
}

}  // namespace KVQ::Social::Leagues
