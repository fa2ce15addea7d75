#pragma once
// The feed of live events: fetches their list from the game server, keeps a record of each until it
// expires, and carries what handlers have to tell or ask the server. The controller turns the
// records into handlers. There for the whole run.

#include "app/KestrelSingleton.h"
#include "app/SceneType.h"
#include "events/frame/GameEventV2.h"

#include <utility>
#include <vector>

class GameEventsManager : public KestrelSingleton<GameEventsManager> {
 public:
  static constexpr std::string_view ApiUrl = "/api/game_events";
  static constexpr std::string_view VersionString = "9";
  static constexpr std::string_view Notification_OnGameEventDataReceived =
      "OnGameEventDataReceived";
  static constexpr std::string_view Notification_OnGameEventPutResponse =
      "OnGameEventDataPutResponse";
  static constexpr std::string_view Notification_OnGameEventDownloaded =
      "OnGameEventDataDownloaded";
  using OnResponse = Callback<void(const Json& answer)>;

  std::vector<EventRecord> eventList;  // in the order of arrival
  const std::vector<EventRecord>& getGameEvents() const { return eventList; }
  bool isAvailable() const { return initialized; }  // the server was asked
  bool isUpToDate() const;                          // the last request brought a list

  // Asks for the list, unless that was done within the last 20 seconds.
  void CheckAndRequestServerEvents();
  // Whenever that was. `then` hears whether a list came.
  void RequestAtOnce(Callback<void(bool)> then = {});

  // Leaves a moment later, once all that was saved is on disk: after a kill the server would else
  // know of a reward that was never paid. Not tried again. A good answer reaches the handlers as
  // OnDataUpdated.
  void PutUpdate(int eventID, Json data);
  void SendUploads();  // at once, as the player leaves
  bool uploadWaits() const { return !uploads_.empty(); }
  // The same for what the server has to hear: one of the Orders.
  void Report(int eventID, const Json& data);
  static bool reportWaits(int eventID);
  void putResponse(const Json& answer);
  // Below the event's address. The answer always comes, at worst with "success" false.
  void GetCustomData(int eventId, std::string_view urlSubPath, const Json& data,
                     OnResponse onResponse);
  void PostCustomData(int eventId, std::string_view urlSubPath, const Json& data,
                      OnResponse onResponse = {});

  static std::string GetLastEventsResponseDebug();  // Nothing calls this yet.

  void OnLocalize();
  void OnUpdate() override;
  void OnPause(bool paused) override;

 protected:
  void InitKestrelSingleton() override;

 private:
  void init();
  void LoadCache();
  void storeData() const;
  void OnSceneLoaded(SceneType scene);
  void RequestServerEvents();
  bool requestResponse(const Json& answer);
  void TellOfKnown();
  void TellOfList();
  void updateDesc(const Json& description);
  void DropUnbegun(const Json& named);
  bool Purge();  // whether a record went

  bool initialized = false;
  bool synching = false;         // the first request is under way
  bool told_ = false;            // of the runs that were known last time
  bool wantsSuccessor_ = false;  // a record has expired since the last request
  float timeToUpdate = 1;
  std::optional<double> lastServerUpdate;  // by Clock::realSeconds
  std::optional<Json> lastEventsResponse;
  std::vector<std::pair<int, Json>> uploads_;  // by event, not sent yet
};
