/*
 * Turns each answered request into a small record, holds the records in a list and posts them in
 * groups to the server for logs. TrackResponse fills the list and calls Flush once it is long
 * enough. SaveData and LoadData carry what still waits from one run to the next.
 */
#include "net/reports/ServerRequestTracker.h"

#include "app/App.h"
#include "app/AppConfigs.h"
#include "app/NotificationCenter.h"
#include "app/player/Prefs.h"
#include "app/support/KnobsModel.h"
#include "engine/data/Decimal.h"
#include "engine/scene/Type.h"
#include "net/JsonApiRequester.h"

#include <algorithm>

static constexpr std::string_view RequestEventsKey = "request_events_key";
// What proves who somebody is: no log may hold it.
static constexpr std::string_view kSecrets[] = {"fb_access_token", "link_code", "code"};

DESCRIBE(ServerRequestTracker, Component) {
  FUNCTIONS(OnServerResponded);
}

void ServerRequestTracker::InitKestrelSingleton() {
  NotificationCenter::DefaultCenter()->AddObserver(this, "OnServerResponded");
}

void ServerRequestTracker::OnServerResponded() {
  // Leaves the observer list first, so the knob is read on the first answer alone.
  NotificationCenter::DefaultCenter()->RemoveObserver(this, "OnServerResponded");
  trackerEnabled = KnobsModel::getGameplayKnobs()["http_tracker"].Bool(trackerEnabled);
}

// Goes down through nested objects and hands back a value that is no object unchanged: {"code": 1,
// "a": {"link_code": 2, "b": 3}} becomes {"a": {"b": 3}}.
static Json WithoutSecrets(const Json& params) {
  if (!params.IsObject()) return params;
  Json shown = Json::EmptyObject();
  for (const auto& [name, value] : params.Members())
    if (std::ranges::find(kSecrets, name) == std::end(kSecrets))
      shown.Set(name, WithoutSecrets(value));
  return shown;
}

void ServerRequestTracker::LogDynamicError(const Json& answer) {
  if (answer.Has("error_message"))
    NotificationCenter::DefaultCenter()->PostNotification(nullptr, "UpdateDynamicLog",
                                                          Json().Set("e", answer["error_message"]));
}

void ServerRequestTracker::TrackResponse(const JsonRequestStats& stats, const Json& answer) {
  // Stands before the switch, so the error notice goes out even while tracking is off.
  LogDynamicError(answer);
  if (!trackerEnabled) return;

  std::string url = stats.url;
  Json params = Json::Parse(stats.jsonParams).value_or(Json());
  // These methods carry their parameters in the address. They move into params, so that they pass
  // through WithoutSecrets and the address is kept without them.
  if (stats.method == "GET" || stats.method == "DELETE") {
    const size_t mark = url.find('?');
    const std::string query = mark == url.npos ? "" : url.substr(mark + 1);
    params = query.empty() ? Json::EmptyObject() : JsonApiRequester::GetHashFromQuery(query);
    // Without a question mark, mark is npos, the largest size_t, and the smaller value leaves the
    // address whole.
    url.resize(std::min(mark, url.size()));
  }
  requestEvents_.Add(Json()
                         .Set("method", stats.method)
                         .Set("url", url)
                         .Set("jsonParams", WithoutSecrets(params).Write())
                         .Set("duration_ms", Decimal(stats.duration).Round().ToInt())
                         .Set("responseCode", stats.responseCode)
                         .Set("success", answer["success"].Bool()));
  // The sixth record sets this off: the oldest five go out and the newest stays. Flush relies on
  // at least five being there.
  if (requestEvents_.size() > EventsPerRequests) Flush();
}

void ServerRequestTracker::Flush() {
  Json events;
  for (size_t i = 0; i < EventsPerRequests; ++i) {
    const Json& event = requestEvents_[0];
    events.Add(Json()
                   .Set("method", event["method"])
                   .Set("url", event["url"])
                   .Set("params", event["jsonParams"])
                   .Set("duration_ms", event["duration_ms"])
                   .Set("response_code", event["responseCode"])
                   .Set("success", event["success"])
                   .Set("device_id", deviceId));
    // Removed only after the copy above is built, since event refers into this list. The next
    // record then moves up to place 0.
    requestEvents_.Remove(size_t{0});
  }
  const std::string game = App::Configuration()->appConfig->RailsGameName();
  if (apiRequester) apiRequester->DoPost("", Json().Set("game", game).Set("events", events));
}

void ServerRequestTracker::SaveData() const {
  // Clears an earlier save, so that records sent since then do not come back.
  if (requestEvents_.empty())
    Prefs::DeleteKey(RequestEventsKey);
  else
    Prefs::SetJson(RequestEventsKey, requestEvents_);
}

void ServerRequestTracker::LoadData() {
  const Json stored = Prefs::GetJson(RequestEventsKey);
  // Replaces what is waiting instead of adding to it, so load before the first TrackResponse.
  if (stored.IsArray()) requestEvents_ = stored;
}
