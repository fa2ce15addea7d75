/*
 * Keeps the list of event records in step with the server and tells observers when it changes. At
 * the start it loads the cached list, then asks the server after a short delay; each good answer
 * is merged into the list, cleared of stale runs, stored and announced, in that order. Records are
 * updated in place because handlers share them. Until the first answer, the cached list is
 * announced as soon as the time can be relied on. Updates to single events leave by a short queue
 * or as lasting orders, and both kinds of answer end in putResponse.
 */
#include "events/frame/GameEventsManager.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/SceneManagers.h"
#include "app/due/Orders.h"
#include "app/player/Deeds.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "app/scenes/SceneDictator.h"
#include "app/timing/TrueTime.h"
#include "common/Localization.h"
#include "engine/data/Clock.h"
#include "engine/data/Log.h"
#include "engine/data/SettingsStore.h"
#include "engine/play/Driver.h"
#include "engine/play/Settings.h"
#include "engine/scene/World.h"
#include "engine/scene/tweens/Tween.h"
#include "net/JsonApiRequester.h"
#include "net/Logger.h"
#include "platform/DeviceIdPlugin.h"

#include <algorithm>

DESCRIBE(GameEventsManager, Component) {
  FUNCTIONS(OnLocalize);
}
static const SceneManager<GameEventsManager> gameEventsManager(kAllGames, "GameEventsManager",
                                                               SceneType::Bootstrap, 70);

// Lets the driver know of uploads still in the queue; without a feed there are none.
static const DriverAwaits uploads([] {
  return GameEventsManager::Instance() && GameEventsManager::Instance()->uploadWaits();
});

static constexpr std::string_view prefkey = "GameEventsDataV2";
static constexpr float kStartDelay = 2.4f;
static constexpr int secondsToLastUpdate = 20;

void GameEventsManager::InitKestrelSingleton() {
  object()->Survive();
  // The cache is read before scenes are observed, so that the first scene finds the known runs in
  // the list.
  LoadCache();
  SceneDictator::Instance()->OnSceneLoaded.Add(this, &GameEventsManager::OnSceneLoaded);
  NotificationCenter::DefaultCenter()->AddObserver(this, Localization::ON_LOCALIZE);
  After(kStartDelay, "init", {this, &GameEventsManager::init});
}

void GameEventsManager::init() {
  // Both flags are set before the request, because an unreachable server is answered within that
  // call, and the answer clears synching. Set afterwards, it would stay true and hold back later
  // checks.
  initialized = synching = true;
  RequestAtOnce();
}

bool GameEventsManager::isUpToDate() const {
  // False before any answer, and false again once a later request fails, even though the list from
  // an earlier one is still in use.
  return lastEventsResponse && (*lastEventsResponse)["success"] == Json(true);
}

// ---- the cache ----

void GameEventsManager::LoadCache() {
  if (!Prefs::HasKey(prefkey)) return;
  const Json cache = Prefs::GetJson(prefkey);
  if (!cache.IsArray()) Log::Warning("Unable to parse game event data, requestin from server.");
  for (const Json& cached : cache) {
    const auto record = std::make_shared<GameEventV2>();
    record->Deserialize(cached);
    eventList.push_back(record);
  }
}

void GameEventsManager::storeData() const {
  const Deeds::TimePasses noDeed;
  // The whole list is written anew, so records that were dropped leave the cache too.
  Json cache = Json::EmptyArray();
  for (const EventRecord& record : eventList) cache.Add(record->Serialize());
  Prefs::SetJson(prefkey, cache);
}

void GameEventsManager::OnPause(bool paused) {
  // Coming back asks for news, but still within the limit of one request in 20 seconds.
  paused ? storeData() : CheckAndRequestServerEvents();
}

// ---- the list ----

void GameEventsManager::OnSceneLoaded(SceneType scene) {
  if (scene != SceneType::Lobby && scene != SceneType::Game) return;
  // Only the first lobby or game scene starts the telling of cached runs; each later one just
  // checks for news.
  if (!std::exchange(told_, true)) TellOfKnown();
  CheckAndRequestServerEvents();
}

// Until the server answers, events go on as they were known last time. Which of them have ended
// meanwhile only the time can tell.
void GameEventsManager::TellOfKnown() {
  // A good answer has already told the observers of a fresher list.
  if (isUpToDate()) return;
  const bool hasAsked = initialized && !synching;
  // A certain time is enough by itself. A time that is merely known will do only once the first
  // request has been answered, well or badly; until then this tries again every 0.1 seconds.
  if (!TrueTime::IsCertain() && !(TrueTime::IsKnown() && hasAsked))
    return After(0.1f, "known", {this, &GameEventsManager::TellOfKnown});
  // Runs that expired while the game was closed go before handlers hear of the list. With a time
  // that is not certain, Purge leaves them in.
  Purge();
  if (!eventList.empty()) TellOfList();
}

// Names and data of events come in the player's language. The list stays until they do: offline it
// is all that is known of the runs.
void GameEventsManager::OnLocalize() {
  // The 20 second limit is passed over, since a recent answer is in the old language. Before init
  // nothing is needed: the first request will come anyway.
  if (initialized) RequestAtOnce();
}

void GameEventsManager::CheckAndRequestServerEvents() {
  if (initialized && !synching) RequestServerEvents();
}

void GameEventsManager::RequestServerEvents() {
  // Asked at 100, it stays silent at 119 and asks again at 120. An empty lastServerUpdate always
  // lets the request through.
  if (!lastServerUpdate || Clock::realSeconds() - *lastServerUpdate >= secondsToLastUpdate)
    RequestAtOnce();
}

static Json WithClientFacts(Json facts) {
  return facts.Set("p", "a")
      .Set("v", GameEventsManager::VersionString)
      .Set("client_version", DeviceIdPlugin::GetClientVersion())
      .Set("user_id", App::Player()->id);
}

void GameEventsManager::RequestAtOnce(Callback<void(bool)> then) {
  // The time is noted when asking, not when answered, so failed requests are held to the same
  // limit.
  lastServerUpdate = Clock::realSeconds();
  // This request is the one that was wished for; a later expiry sets the wish again.
  wantsSuccessor_ = false;
  const OnResponse answered(this,
                            [this, then](const Json& answer) { then(requestResponse(answer)); });
  const Json query = WithClientFacts(Json().Set("bucket", App::Player()->playerBucket));
  // An empty answer takes the usual path: it fails the test for success, clears synching, and
  // `then` hears false.
  if (!App::ApiRequester()->Reachable()) return answered({});
  App::ApiRequester()->DoGet(ApiUrl, answered, query);
}

bool GameEventsManager::requestResponse(const Json& answer) {
  lastEventsResponse = answer;
  if (Logger::GameEvents) Logger::Log(answer.WritePretty());
  // Cleared before the test, so that a bad answer does not block the next request. The list stays
  // as it was in that case.
  synching = false;
  if (answer["success"] != Json(true) || !answer["game_events"].IsArray()) return false;

  // The server's time stands once beside the list. Each description gets a copy, because update
  // counts its times from the description alone.
  for (Json description : answer["game_events"])
    updateDesc(description.Set("srv_time", answer["srv_time"]));
  DropUnbegun(answer["game_events"]);
  Purge();  // the server may have cut a run short
  // Stored before observers are told, so the cache holds the merged list whatever they do next.
  storeData();
  TellOfList();
  return true;
}

void GameEventsManager::TellOfList() {
  NotificationCenter::DefaultCenter()->PostNotification(this, Notification_OnGameEventDataReceived);
}

void GameEventsManager::updateDesc(const Json& description) {
  // Each description is first tried on a new record, even for a known id, so one that cannot be
  // read never touches the known record.
  const auto fresh = std::make_shared<GameEventV2>();
  if (!fresh->init(description)) {
    if (Logger::GameEvents) Logger::Log("Unable to parse Game Event " + description.Write());
    return;
  }
  // The known record is changed rather than replaced, since its handler holds the same object. The
  // defaults of init stay with the discarded copy.
  for (const EventRecord& known : eventList)
    if (known->id == fresh->id) return (void)known->update(description);
  eventList.push_back(fresh);
}

// A server whose clock was ahead has named runs that may never be, and would hold up the true ones
// of their types. One that has begun stays until it expires, whether or not it is named.
void GameEventsManager::DropUnbegun(const Json& named) {
  const DateTime now = DateTimeCheat::UtcNow();
  std::erase_if(eventList, [&](const EventRecord& known) {
    // If the server names no runs at all, every run that has not begun goes.
    return known->timeStart > now && std::ranges::none_of(named, [&](const Json& description) {
             return description["id"].Int() == known->id;
           });
  });
}

void GameEventsManager::OnUpdate() {
  timeToUpdate -= Time::delta();
  if (timeToUpdate > 0) return;
  // The work is done about once a second, not at each frame.
  timeToUpdate = 1;
  // Handlers come and go only with an answer, so a player who stays on one screen needs one.
  if (Purge()) wantsSuccessor_ = true;
  // The wish stays until a request really leaves: if the 20 second limit or a running first
  // request holds it back, it is tried again a second later.
  if (wantsSuccessor_) CheckAndRequestServerEvents();
}

bool GameEventsManager::Purge() {
  // A wrong device clock could otherwise erase runs that are still open, and their cached copies
  // with them.
  if (!TrueTime::IsCertain()) return false;
  const DateTime now = DateTimeCheat::UtcNow();
  return std::erase_if(eventList, [now](const EventRecord& e) { return e->timeExpire < now; });
}

std::string GameEventsManager::GetLastEventsResponseDebug() {
  const GameEventsManager* const feed = Instance();
  return feed && feed->lastEventsResponse ? feed->lastEventsResponse->WritePretty()
                                          : "no response ever";
}

// ---- one event ----

static std::string PathOf(int eventId, std::string_view subPath = {}) {
  // Event 7 gives `/api/game_events/7`, and with the sub-path `top` it gives
  // `/api/game_events/7/top`.
  return subPath.empty() ? Format("{0}/{1}", GameEventsManager::ApiUrl, eventId)
                         : Format("{0}/{1}/{2}", GameEventsManager::ApiUrl, eventId, subPath);
}

void GameEventsManager::PutUpdate(int eventID, Json data) {
  constexpr float kTimeToSave = 0.25f;  // after which there is seldom anything left to wait for
  // Only the first upload in an empty queue starts the delay; those that follow within 0.25
  // seconds leave with it, each as a request of its own.
  if (uploads_.empty())
    Tween::Delay(this, kTimeToSave, {this, &GameEventsManager::SendUploads}).InRealTime();
  uploads_.emplace_back(eventID, std::move(data));
}

void GameEventsManager::SendUploads() {
  // The queue is emptied first, so an upload added from now on starts a new delay. If the player's
  // leaving has sent everything early, the delayed call finds nothing to send.
  auto waiting = std::exchange(uploads_, {});
  // Nothing is sent unless the save has reached the disk.
  if (!Settings::store().FlushNow()) return;
  for (auto& [eventID, data] : waiting)
    App::ApiRequester()->DoPut(PathOf(eventID), WithClientFacts(std::move(data)),
                               {this, &GameEventsManager::putResponse});
}

void GameEventsManager::Report(int eventID, const Json& data) {
  // The order is known by its path, and reportWaits looks for the same one, so both must build it
  // with PathOf and no sub-path.
  Orders::Place({.path = PathOf(eventID), .body = WithClientFacts(data), .verb = "PUT"},
                {this, &GameEventsManager::putResponse});
}

bool GameEventsManager::reportWaits(int eventID) {
  return Orders::IsOpen(PathOf(eventID));
}

static const Step reportedLate(kAllGames, Orders::SettledLate(), 0,
                               [](const Orders::Order& order, const Json& answer) {
                                 // Orders of other features settle here as well; the path tells
                                 // which belong to events.
                                 if (order.path.starts_with(GameEventsManager::ApiUrl))
                                   GameEventsManager::Instance()->putResponse(answer);
                               });

void GameEventsManager::putResponse(const Json& answer) {
  if (Logger::GameEvents) Logger::Log(answer.WritePretty());
  synching = false;
  // A refused update changes no record, is not stored, and is not announced.
  if (answer["success"] != Json(true)) return;
  // An answer with an id is itself a description, so it goes through the same merge as an item of
  // the list.
  if (answer.Has("id")) updateDesc(answer);
  // The server has kept the next run back until the result of this one was taken.
  if (std::ranges::any_of(eventList, [&](const EventRecord& run) {
        return run->id == answer["id"].Int() && run->IsOver() && run->IsRewarded();
      })) {
    // With the time of the last request forgotten, the next tick of OnUpdate can ask for the
    // following run without waiting out the 20 seconds.
    lastServerUpdate.reset();
    wantsSuccessor_ = true;
  }
  storeData();
  NotificationCenter::DefaultCenter()->PostNotification(this, Notification_OnGameEventPutResponse,
                                                        answer);
}

void GameEventsManager::GetCustomData(int eventId, std::string_view urlSubPath, const Json& data,
                                      OnResponse onResponse) {
  // The data goes as the caller gave it, without the client facts that PutUpdate and Report add.
  // The answer goes straight to the caller and does not pass through putResponse.
  App::ApiRequester()->DoGet(PathOf(eventId, urlSubPath), onResponse, data);
}

void GameEventsManager::PostCustomData(int eventId, std::string_view urlSubPath, const Json& data,
                                       OnResponse onResponse) {
  App::ApiRequester()->DoPost(PathOf(eventId, urlSubPath), data, onResponse);
}
