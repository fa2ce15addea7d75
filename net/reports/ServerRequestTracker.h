#pragma once
// Statistics of the requests to the game server, sent to a server for such logs in groups of five.
// Made for JsonApiRequester::responseTracker; nobody has switched it on yet.

#include "app/KestrelSingleton.h"
#include "engine/data/Json.h"

#include <memory>
#include <string>

class JsonApiRequester;
struct JsonRequestStats;

class ServerRequestTracker : public KestrelSingleton<ServerRequestTracker> {
 public:
  static constexpr size_t EventsPerRequests = 5;

  static bool IsLoaded() { return Instance() != nullptr; }  // Nothing calls this yet.

  std::shared_ptr<JsonApiRequester> apiRequester;  // of the server for logs
  std::string deviceId;
  bool trackerEnabled = true;  // the knob "http_tracker" may change it

  void TrackResponse(const JsonRequestStats& stats, const Json& answer);  // Nothing calls this yet.
  static void LogDynamicError(const Json& answer);  // for the banner of test devices
  void OnServerResponded();

  // The waiting records, to be kept for the next run.
  void SaveData() const;
  void LoadData();

 protected:
  void InitKestrelSingleton() override;

 private:
  void Flush();

  Json requestEvents_ = Json::EmptyArray();  // oldest first
};
