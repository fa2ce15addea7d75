/*
 * Fetches the daily challenge data with a GET and reports progress with a PUT. Both replies go
 * through a rollover check and then Take, which lets the derived class read them, stamps the time
 * and posts the change. Three things hold questions back: getUnderWay_ while a GET runs,
 * isRequesting once this visit of the lobby has its data, and a cooldown of one second after an
 * answer. Coming into the lobby clears isRequesting, as does a failed PUT.
 */
#include "features/daily/DailyChallengeSync.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Orders.h"
#include "app/player/Player.h"
#include "app/support/CompanyDevices.h"
#include "app/support/DateTimeCheat.h"
#include "app/support/KVQDateTime.h"
#include "engine/data/Log.h"
#include "engine/scene/World.h"
#include "features/daily/WGDailyChallengeManagerHelper.h"
#include "net/JsonApiRequester.h"
#include "net/NetworkConnectivityPinger.h"
#include "platform/DeviceIdPlugin.h"

static constexpr double data_request_cooldown = 1;  // seconds

bool& DailyChallengeSync::HackDateTime = PerWorld(false);

bool DailyChallengeSync::FeatureAvailable() {
  return MetaGame().PlayerLevel() >= DAILY_CHALLENGE_UNLOCK_LEVEL;
}

int DailyChallengeSync::Version() {
  return MetaGame().DailyChallengeVersion();
}

std::string DailyChallengeSync::GetStageForTracking() {
  return WGDailyChallengeManagerHelper::MorningChallengeAvailableNow() ? "m" : "e";
}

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

void DailyChallengeSync::RequestServerUpdate(Callback<void(bool)> callback) {
  // Queued before asking, because DoRequest may answer at once with false; if a GET is already
  // running, the callback waits for its reply.
  if (callback) requestCallbacks.push_back(std::move(callback));
  DoRequest();
}

void DailyChallengeSync::UnregisterRequestCallback(const Callback<void(bool)>& callback) {
  std::erase(requestCallbacks, callback);
}

void DailyChallengeSync::AnswerCallers(bool success) {
  // The list is emptied before the first call, so a callback that asks again joins a new list and
  // doesn't disturb this loop.
  for (const auto& callback : std::exchange(requestCallbacks, {})) Guard::Call(callback, success);
}

bool DailyChallengeSync::JustAnswered() const {
  const TimeSpan since = DateTimeCheat::Now() - lastRequestSuccessTime;
  // The clock can be shifted back, which puts the last answer in the future: 0.4 seconds counts as
  // just answered, 1 second or minus 3600 doesn't.
  return since >= TimeSpan() && since.totalSeconds() < data_request_cooldown;
}

void DailyChallengeSync::RequestDataInLobby() {
  if (MetaGame().getActiveSceneType() != SceneType::Lobby) return;
  // A GET still running isn't doubled by this, since getUnderWay_ stays set.
  if (!JustAnswered()) isRequesting = IsDataReady = false;
  RequestChallengeData(false);
}

void DailyChallengeSync::AskAgain() {
  isRequesting = false;
  RequestChallengeData(false);
}

void DailyChallengeSync::RequestChallengeData(bool firstTimeNewIdRequest) {
  if (!FeatureAvailable()) return;
  if (!firstTimeNewIdRequest && JustAnswered()) {
    // The clock was shifted since the last answer, so listeners must look again even though
    // nothing is asked.
    if (DateTimeCheat::Seconds() != lastKnownCheatSeconds) TellOfChange();
    return;
  }
  // A player the server doesn't know yet is tried again by timer. Those retries also wait for a
  // connection, while a direct call goes on to DoRequest, which answers false when offline.
  const bool known = App::Player()->IsKnownToServer();
  if (known && (!firstTimeNewIdRequest || NetworkConnectivityPinger::Connected()))
    return DoRequest();
  constexpr std::string_view kWait = "player id";
  if (!self().HasTimer(kWait))
    self().After(10, kWait, {&self(), [this] { RequestChallengeData(true); }});
}

void DailyChallengeSync::DoRequest() {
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
  // Remembers the count of updates and the day at sending. If the count was 3 and a PUT has made
  // it 4 by the time of the reply, the reply is outdated.
  const auto answered = [this, taken = updatesTaken_,
                         day = DateTimeCheat::Today()](const Json& reply) {
    OnDailyChallengeRequest(reply, taken != updatesTaken_ || day != DateTimeCheat::Today());
  };
  isRequesting = getUnderWay_ = true;
  App::ApiRequester()->DoGet(kPath, {&self(), answered}, query);
}

// `outdated`: an update or midnight has overtaken it.
void DailyChallengeSync::OnDailyChallengeRequest(const Json& reply, bool outdated) {
  CheckAndHandleRollover();
  getUnderWay_ = false;
  if (CompanyDevices::CompanyDevice()) Log::Info(kPath, "\n", reply.WritePretty());

  const bool success = reply["success"].Bool();
  // The callers stay queued for the second answer. isRequesting must be cleared first, or
  // DoRequest would turn them away with false.
  if (success && outdated) {
    isRequesting = false;
    return DoRequest();
  }
  if (!success) LogFailure(reply, Concat("Daily Challenge Request Failed: ", reply));
  isRequesting = success && Take(reply);
  AnswerCallers(isRequesting);
}

// Data that can't be read leaves time and flags as they were. Listeners are told last, so that
// they find IsDataReady set.
bool DailyChallengeSync::Take(const Json& reply) {
  if (!UpdateDataFromServer(reply)) return false;
  lastRequestSuccessTime = DateTimeCheat::Now();
  lastKnownCheatSeconds = DateTimeCheat::Seconds();
  IsDataReady = true;
  TellOfChange();
  return true;
}

void DailyChallengeSync::TellOfChange() {
  NotificationCenter::DefaultCenter()->PostNotification(&self(), DAILY_CHALLENGE_DATA_UPDATE);
}

// ---- telling ----

// The server books the stars in the month of "today", whenever they arrive.
void DailyChallengeSync::UpdateToSever(const Json& parameters, bool ofMorning) {
  Json body = Json()
                  .Set("version", Version())
                  .Set("timezone", DeviceIdPlugin::GetTimeZone())
                  .Set("period", ofMorning ? "m" : "e");
  if (HackDateTime) body.Set("hack_time", HackTime());
  for (const auto& [name, value] : parameters.Members()) body.Set(name, value);
  Orders::Place({.path = std::string(kPath), .body = body.Set("today", LocalDate()), .verb = "PUT"},
                {&self(), [this](const Json& reply) { OnPutResponse(reply); }});
}

void DailyChallengeSync::OnPutResponse(const Json& reply) {
  if (!reply["success"].Bool()) {
    isRequesting = false;  // so that the next synchronisation tries again
    return LogFailure(reply, "Failed to update progress on server.");
  }
  // Makes a GET still under way outdated, as its reply may not contain this update yet.
  ++updatesTaken_;
  CheckAndHandleRollover();
  Take(reply);
}
