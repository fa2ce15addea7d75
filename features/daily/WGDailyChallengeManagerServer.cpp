// The exchange with the game server. What it has not taken yet counts as if it had.

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/FormerKey.h"
#include "app/due/Orders.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "app/support/CompanyDevices.h"
#include "app/support/DateTimeCheat.h"
#include "app/support/KVQDateTime.h"
#include "engine/data/Log.h"
#include "features/daily/WGDailyChallengeManager.h"
#include "features/daily/WGDailyChallengeManagerHelper.h"
#include "features/daily/zoo/ZooTile.h"
#include "net/JsonApiRequester.h"
#include "net/NetworkConnectivityPinger.h"
#include "platform/DeviceIdPlugin.h"

#include <algorithm>

static constexpr std::string_view kPath = "/api/word/daily_challenges/1";
static constexpr double data_request_cooldown = 1;  // seconds

static std::string HackTime() {
  return KVQDateTime::SerializeInvariant(DateTimeCheat::Now());
}

// The time zone is sent in whole hours, which leaves the day in doubt around midnight.
static std::string LocalDate() {
  return DateTimeCheat::Today().Format("yyyy-MM-dd");
}

// Being out of reach is no fault of ours, and the requester has told of it already.
static void LogFailure(const Json& reply, const std::string& line) {
  reply.Has("error_status") ? Log::Warning(line) : Log::Error(line);
}

// ---- asking ----

void WGDailyChallengeManager::RequestServerUpdate(Callback<void(bool)> callback) {
  // The callback waits in the list for the answer. If no request can be made, DoRequest answers it
  // with false before this returns.
  if (callback) requestCallbacks.push_back(std::move(callback));
  DoRequest();
}

void WGDailyChallengeManager::UnregisterRequestCallback(const Callback<void(bool)>& callback) {
  std::erase(requestCallbacks, callback);
}

void WGDailyChallengeManager::AnswerCallers(bool success) {
  // The list is emptied before the calls, so a callback that asks again joins the next round and
  // does not change the list being walked.
  for (const auto& callback : std::exchange(requestCallbacks, {})) Guard::Call(callback, success);
}

bool WGDailyChallengeManager::JustAnswered() const {
  const TimeSpan since = DateTimeCheat::Now() - lastRequestSuccessTime;
  // A negative span means that the clock was set back, and does not count as recent. An answer 0.4
  // seconds old does; one a full second old does not.
  return since >= TimeSpan() && since.totalSeconds() < data_request_cooldown;
}

void WGDailyChallengeManager::RequestDataInLobby() {
  if (MetaGame().getActiveSceneType() != SceneType::Lobby) return;
  // After a good answer isRequesting stays set and would make DoRequest refuse. Clearing it here
  // lets the lobby ask for fresh data.
  if (!JustAnswered()) isRequesting = IsDataReady = false;
  RequestChallengeData(false);
}

void WGDailyChallengeManager::RequestChallengeData(bool firstTimeNewIdRequest) {
  if (!FeatureAvailable()) return;
  if (!firstTimeNewIdRequest && JustAnswered()) {
    // The data is still fresh, but a moved clock changes what it means for the display, so the
    // listeners are told without a new request.
    if (DateTimeCheat::Seconds() != lastKnownCheatSeconds) TellOfChange();
    return;
  }
  // A player the server does not know yet cannot ask. One routine at most waits for that, however
  // often this is called.
  if (App::Player()->IsKnownToServer())
    DoRequest();
  else if (!std::exchange(isRunningDelayedRequest, true))
    StartRoutine(WaitForPlayerId());
}

// Looks every ten seconds until the player is known and the network is there. The flag falls
// before the request, so that a new wait can begin if it is needed. Passing true skips the test
// for a recent answer.
Routine WGDailyChallengeManager::WaitForPlayerId() {
  do {
    co_await Seconds(10);
  } while (!App::Player()->IsKnownToServer() || !NetworkConnectivityPinger::Connected());
  isRunningDelayedRequest = false;
  RequestChallengeData(true);
}

void WGDailyChallengeManager::DoRequest() {
  // Callers that come during a request simply wait for its answer. In the cases below there is
  // none to wait for, and they are told false at once.
  if (getUnderWay_) return;
  if (isRequesting || !App::Player()->IsKnownToServer() || !NetworkConnectivityPinger::Connected())
    return AnswerCallers(false);

  Json query = Json()
                   .Set("user_id", App::Player()->id)
                   .Set("period", GetStageForTracking())
                   .Set("version", Version())
                   .Set("timezone", DeviceIdPlugin::GetTimeZone());
  if (HackDateTime) query.Set("hack_time", HackTime());
  query.Set("today", LocalDate());
  // Remembers the count of accepted updates and the day at the time of asking. If the count was 4
  // then and is 5 when the reply comes, the server may have answered without that update.
  const auto answered = [this, taken = updatesTaken_,
                         day = DateTimeCheat::Today()](const Json& reply) {
    OnDailyChallengeRequest(reply, taken != updatesTaken_ || day != DateTimeCheat::Today());
  };
  // Set before the call, so that even an immediate answer finds them set and its changes to them
  // are not overwritten.
  isRequesting = getUnderWay_ = true;
  App::ApiRequester()->DoGet(kPath, {this, answered}, query);
}

// `outdated`: an update or midnight has overtaken it.
void WGDailyChallengeManager::OnDailyChallengeRequest(const Json& reply, bool outdated) {
  // The day is brought up to date first, so that the reply is merged into the right one.
  CheckAndHandleRollover();
  getUnderWay_ = false;
  if (CompanyDevices::CompanyDevice()) Log::Info(kPath, "\n", reply.WritePretty());

  const bool success = reply["success"].Bool();
  // An outdated answer is dropped and asked for again. The callers stay in the list and hear of
  // the second one. The flag must fall first, or DoRequest would refuse.
  if (success && outdated) {
    isRequesting = false;
    return DoRequest();
  }
  if (!success) LogFailure(reply, Concat("Daily Challenge Request Failed: ", reply));
  // Stays set after success, which holds back further requests until something clears it, such as
  // RequestDataInLobby or a failed update.
  isRequesting = success && UpdateDataFromServer(reply);
  AnswerCallers(isRequesting);
}

// ---- telling ----

// The server books the stars in the month of "today", whenever they arrive.
static void Tell(const Json& entries, std::string_view period, const std::string& today) {
  Json body = Json()
                  .Set("version", WGDailyChallengeManager::Version())
                  .Set("timezone", DeviceIdPlugin::GetTimeZone())
                  .Set("period", period);
  // There may be no manager yet, and the update is placed even so.
  auto* const manager = WGDailyChallengeManager::Instance();
  if (manager && manager->HackDateTime) body.Set("hack_time", HackTime());
  for (const auto& [name, value] : entries.Members()) body.Set(name, value);
  Orders::Place({.path = std::string(kPath), .body = body.Set("today", today), .verb = "PUT"},
                {manager, &WGDailyChallengeManager::OnPutResponse});
}

// Sends the half of the day being played, which can differ from the clock after noon. When nothing
// is played, it is "e".
void WGDailyChallengeManager::UpdateToSever(const Json& parameters) {
  Tell(parameters, PlayingMorning ? "m" : "e", LocalDate());
}

// Turns updates stored under the former key into orders. Each keeps its own month, so its stars
// are not booked in the present one; a month that cannot be read counts as today's.
static const FormerKey unsent("1.0.0", kWordGames, "dc_unsent", [](std::string_view key) {
  for (const Json& update : Prefs::GetJson(key))
    Tell(update["entries"], update["period"].Text(),
         KVQDateTime::Parse(update["month"].Text(), DateTimeCheat::Today()).Format("yyyy-MM-dd"));
});

// Orders settled later arrive here instead of at the callback given when they were placed. Those
// of other features come too, hence the test of the path.
static const Step toldLate(kWordGames, Orders::SettledLate(), 0,
                           [](const Orders::Order& order, const Json& answer) {
                             if (auto* const manager = WGDailyChallengeManager::Instance();
                                 manager && order.path == kPath)
                               manager->OnPutResponse(answer);
                           });

void WGDailyChallengeManager::OnPutResponse(const Json& reply) {
  if (!reply["success"].Bool()) {
    isRequesting = false;  // so that the next synchronisation tries again
    return LogFailure(reply, "Failed to update progress on server.");
  }
  // Marks a request that is still under way as outdated, since its answer may not know this
  // update.
  ++updatesTaken_;
  CheckAndHandleRollover();
  UpdateDataFromServer(reply);
}

// ---- what it answers ----

bool WGDailyChallengeManager::UpdateDataFromServer(const Json& reply) {
  // A reply may leave the economy out once one is known. An unreadable one ends the update before
  // anything is touched, so the former economy and histories remain.
  if (reply.Has("economy")) {
    std::optional<DailyChallengeEconomy> economy = DailyChallengeEconomy::Read(reply["economy"]);
    if (!economy) {
      Log::Error("WGDailyChallengeManager: the economy cannot be read: ", reply["economy"]);
      return false;
    }
    Econ = std::move(economy);
  } else if (!Econ) {
    Log::Error("WGDailyChallengeManager: Econ is null and we did not get an economy json in the ",
               "response. Aborting UpdateDataFromServer");
    return false;
  }

  historyDay_ = DateTimeCheat::Today();
  ParseMonthProgress(reply["month_data"]);
  if (dcRevamp()) ParseWeekProgress(reply["week_data"]);
  ParseMonthZooTileCollection(reply["zoo_tile_data"]);
  // The server's histories are in place now, and what it has not taken is laid over them. KeepWon
  // must follow these steps: if it ran earlier, it would overwrite the stored winnings before they
  // were compared.
  AddUnsentUpdates();
  AddWhatServerLacks();
  if (!IsDayRollover()) MergeToday();
  KeepWon();
  MonthHistory.tile = GetMonthTileName();
  KeepGifts();

  lastRequestSuccessTime = DateTimeCheat::Now();
  lastKnownCheatSeconds = DateTimeCheat::Seconds();
  IsDataReady = true;
  // Told last, so that the listeners find the histories, tile and gifts already merged.
  TellOfChange();
  return true;
}

void WGDailyChallengeManager::ParseMonthProgress(const Json& data) {
  MonthHistory.Read(data);
  NoteGiftCollected(kMonthGift, KVQDateTime::Parse(data[kMonthGift].Text(), {}));
}

void WGDailyChallengeManager::ParseWeekProgress(const Json& data) {
  WeekHistory.Read(data);
  NoteGiftCollected(kWeekGift, KVQDateTime::Parse(data[kWeekGift].Text(), {}));
}

void WGDailyChallengeManager::ParseMonthZooTileCollection(const Json& data) {
  // The server's list replaces the former one. Tiles it does not know yet return from the open
  // orders and the stored winnings.
  monthZooTileCollection.clear();
  for (const Json& name : data["collection"]) OwnMonthTile(name.Text());
}

void WGDailyChallengeManager::AddUnsentUpdates() {
  for (const Json& update : Orders::AllOpen(kPath)) {
    // An update names its day by number alone, so one for the 3rd of last month would land on the
    // 3rd of this one. Tiles belong to no month and are taken from each update.
    if (update["today"].Text().starts_with(DateTimeCheat::Today().Format("yyyy-MM")))
      Book(update["day"].Int(), update["period"].Text() == "m", update["stars"].Int());
    OwnMonthTile(update["current_month_tile"].Text());
  }
}

// ---- what the save holds ----

static std::string Written(DateTime day) {
  return day.Format("yyyy-MM-dd");
}

// All stars of this month and week, by date, and all animals: a server that was put back to a
// backup gets them from here.
void WGDailyChallengeManager::KeepWon() const {
  if (!Econ) return;  // no answer has come yet, and so the histories are not whole
  Json stars = Json::EmptyObject(), tiles = Json::EmptyArray();
  // Turns the numbers of a history into dates. Days of the week count from 0 and those of the
  // month from 1: key 3 of the week is its Wednesday, and key 14 of the month is 13 days after the
  // first.
  const auto add = [&](const DailyChallengeHistory& history, DateTime first, int firstNumber) {
    for (const auto& [day, best] : history.progress)
      stars.Set(Written(first.AddDays(Json(day).Int() - firstNumber)),
                Json().Set("m", best.stars_m).Set("e", best.stars_e));
  };
  add(WeekHistory, WGDailyChallengeManagerHelper::WeekBeginTime(), 0);
  add(MonthHistory, WGDailyChallengeManagerHelper::MonthBeginTime(), 1);
  for (const ZooTile* const tile : monthZooTileCollection) tiles.Add(tile->name);
  const Json won = Json().Set("stars", stars).Set("tiles", tiles);
  // Written only when something has changed, as this runs after each answer that could be used.
  if (won != Prefs::GetJson(kWon)) Prefs::SetJson(kWon, won);
}

void WGDailyChallengeManager::AddWhatServerLacks() {
  const Json won = Prefs::GetJson(kWon);
  // Tiles already owned do not enlarge the collection, so a larger size afterwards means that the
  // server lacked one.
  const size_t tiles = monthZooTileCollection.size();
  for (const Json& name : won["tiles"]) OwnMonthTile(name.Text());
  bool lacks = monthZooTileCollection.size() > tiles;
  const DateTime month = WGDailyChallengeManagerHelper::MonthBeginTime();
  const DateTime week = WGDailyChallengeManagerHelper::WeekBeginTime();
  // Days of this month go to the month. Days of this week before the first go to the week alone:
  // if the month begins on a Wednesday, these are Sunday to Tuesday. Older dates are passed over.
  // The operator used evaluates its right side even when something was found lacking before, so no
  // day is skipped.
  for (const auto& [text, best] : won["stars"].Members()) {
    const DateTime day = KVQDateTime::Parse(text, {});
    for (const bool morning : {true, false}) {
      const int stars = best[morning ? "m" : "e"].Int();
      if (day >= month && day < month.AddMonths(1))
        lacks |= Book(day.day(), morning, stars) > 0;
      else if (dcRevamp() && day >= week && day < month)
        lacks |= WeekHistory.Raise(static_cast<int>(day.dayOfWeek()), morning, stars) > 0;
    }
  }
  const auto tells = [](const Json& update) { return update.Has(kWon); };
  // The stored winnings are sent whole, and not again while an order that carries them is still
  // open.
  if (lacks && std::ranges::none_of(Orders::AllOpen(kPath), tells))
    UpdateToSever(Json().Set(kWon, won));
}

// The better of what device and server know counts on both.
void WGDailyChallengeManager::MergeToday() {
  for (const bool morning : {true, false}) {
    DailyChallengeSimplifiedLevel& challenge = TodaysProgress.Challenge(morning);
    Book(Status.today, morning, challenge.stars);
    challenge.stars = MonthHistory.Day(Status.today).of(morning);
    challenge.done |= challenge.stars > 0;
    challenge.Save();
  }

  // It may have been finished on another device, or before this one lost its save.
  const DailyChallengeSimplifiedLevel& open = OpenChallenge();
  // Goes on only if the open challenge is done although this device has neither a level in
  // progress nor a note of its end.
  if (!open.done || UnfinishedLevel() || IsChallengeDifferent() || IsOpenChallengeFinished())
    return;
  // The note says done and persistent, like the one made when a level is finished here within its
  // window.
  DailyChallengeLastPlayedLevel(Status.today, open.isMorning, "1", open.stars, 0, true, true)
      .Save();
}
