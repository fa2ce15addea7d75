#include "server/GameServer.h"

#include "engine/data/Files.h"
#include "engine/data/Log.h"
#include "server/Listener.h"
#include "server/Route.h"
#include "server/Secrets.h"
#include "server/SettledOrders.h"
#include "server/Tables.h"

#include <algorithm>
#include <condition_variable>
#include <mutex>
#include <stdexcept>

namespace {

constexpr size_t kRememberedRequests = 200, kRememberedBytes = 4'000'000;
constexpr size_t kLongestRemembered = 100'000;  // of a longer body only the length is kept
// Small values take up to a hundred times the room of their text, and a long text takes long to
// read and to keep. Who sends more than a game usually does waits for others who do, and nothing
// that a game sends has so very many values.
constexpr size_t kManyValues = 500, kMostValues = 50'000, kLongText = 200'000;
constexpr const char* kJson = "application/json; charset=utf-8";

// Takes "/games/NAME" off the path.
std::string TakeGame(std::string& path) {
  constexpr std::string_view kGames = "/games/";
  const size_t end = path.find('/', kGames.size());
  if (!path.starts_with(kGames) || end == path.npos) return std::string(GameServer::kUsualGame);
  std::string game = path.substr(kGames.size(), end - kGames.size());
  path.erase(0, end);
  return game;
}

// A long text, such as the copy of a save, is one.
size_t ValuesIn(std::string_view json) {
  size_t values = 0;
  bool inText = false;
  for (size_t at = 0; at < json.size(); ++at) {
    const char c = json[at];
    if (c == '\\')
      ++at;
    else if (c == '"')
      inText = !inText;
    else if (!inText && (c == ',' || c == '[' || c == '{'))
      ++values;
  }
  return values;
}

bool IsLocal(std::string_view path) {
  return path.starts_with("/local/");
}

}  // namespace

struct GameServer::Web {
  std::mutex mutex;  // for all that calls touch: the database, settings, tricks and requests
  std::mutex large;  // one large request at a time; locked before the other
  std::condition_variable stop;
  bool stopping = false;
  std::unique_ptr<Listener> listener;

  WebAnswer Reply(GameServer& self, WebRequest& asked);
};

GameServer::GameServer(Options options)
    : options_(std::move(options)),
      database_(options_.data + "/server.db"),
      settings_(options_.settings, options_.data + "/settings.json"),
      web_(std::make_unique<Web>()) {
  if (!options_.content.empty() && !Files::Exists(options_.content))
    throw std::runtime_error("No folder " + options_.content);
  Route::CheckAll();
  Tables::BringUpToDate(database_);
  clock_.Start(database_);
  settings_.Refresh();

  web_->listener = std::make_unique<Listener>(
      options_.port, [this](WebRequest& asked) { return web_->Reply(*this, asked); });
}

GameServer::~GameServer() {
  {
    const std::lock_guard lock(web_->mutex);
    web_->stopping = true;
  }
  web_->stop.notify_all();
  web_->listener.reset();
}

int GameServer::port() const {
  return web_->listener->port();
}

std::string GameServer::Url(std::string_view path) const {
  return Concat("http://127.0.0.1:", port(), path);
}

// ---- one request ----

WebAnswer GameServer::Web::Reply(GameServer& self, WebRequest& asked) {
  const size_t values = ValuesIn(asked.body);
  if (values > kMostValues) return {.status = 413};
  std::unique_lock turn(large, std::defer_lock);
  if (values > kManyValues || asked.body.size() > kLongText) turn.lock();

  self.HearClock(asked.header(ClockSetting::kHeader));
  ServerRequest request{.server = self,
                        .game = TakeGame(asked.path),
                        .query = std::move(asked.query),
                        .body = Json::Parse(asked.body).value_or(Json()),
                        .bodyText = std::move(asked.body),
                        .form = std::move(asked.form),
                        .address = std::move(asked.address)};
  std::string text = self.Answer(asked.method, asked.path, request);
  self.Remember(asked.method, asked.path, request);
  return {.status = request.status,
          .text = std::move(text),
          .file = request.file,
          .headers = {{ClockSetting::kHeader, ToText(self.clock_.setting())},
                      {"Content-Type", request.contentType.empty() ? kJson : request.contentType}}};
}

void GameServer::HearClock(std::string_view text) {
  ClockSetting setting;
  if (!FromText(text, setting) || setting <= clock_.setting()) return;
  const std::lock_guard lock(web_->mutex);
  Database::Transaction transaction(database_);
  clock_.Move(database_, setting);
  transaction.Commit();
}

std::string GameServer::Answer(std::string_view method, std::string_view path,
                               ServerRequest& request) {
  const Json trick = TakeTrick(path);
  Sleep(trick["wait"].Double());
  if (trick.Has("status") || trick.Has("body")) {
    request.status = trick["status"].Int(200);
    return trick["body"].Text();
  }
  try {
    Json json = Run(method, path, request);
    if (trick["lost"].Bool()) {
      request.status = 502;
      return {};
    }
    if (!request.contentType.empty()) return json.Text();
    if (json.IsObject()) json.Set("srv_time", clock_.setting().now().unixSeconds());
    Merge(json, trick["merge"]);
    return json.Write();
  } catch (const std::exception& error) {
    Log::Error(method, " ", path, ": ", error.what());
    request.contentType.clear();
    return request.Refuse(500).Write();
  }
}

Json GameServer::Run(std::string_view method, std::string_view path, ServerRequest& request) {
  const Route* const route = Route::Find(method, path, request);
  if (!route) return request.Refuse(404);
  if (route->alone) {
    request.now = clock_.setting().now();
    return route->alone(request);
  }
  const std::lock_guard lock(web_->mutex);
  Database::Transaction transaction(database_);
  clock_.Load(database_);
  clock_.Note(database_);
  request.now = clock_.setting().now();  // under the lock, so that no later call is earlier
  settings_.LookOnce();
  ServerCall call{request, database_};
  call.kept.swap(kept_);
  const Json answer = SettledOrders::Settle(call, route->withRecords);
  transaction.Commit();
  kept_.swap(call.kept);
  request.status = call.status;
  request.contentType = call.contentType;
  request.file = call.file;
  return answer;
}

// ---- for those who look into it ----

void GameServer::Play(Json trick) {
  tricks_.push_back(std::move(trick));
}

void GameServer::Remember(std::string_view method, std::string_view path,
                          const ServerRequest& request) {
  if (IsLocal(path)) return;
  const bool isLong = request.bodyText.size() > kLongestRemembered;
  std::string text = Json()
                         .Set("game", request.game)
                         .Set("method", method)
                         .Set("path", path)
                         .Set("query", WithoutSecrets(request.query))
                         .Set("body", isLong ? Json(Concat(request.bodyText.size(), " bytes"))
                                             : WithoutSecrets(request.body))
                         .Write();
  const std::lock_guard lock(web_->mutex);
  requestBytes_ += text.size();
  requests_.push_back(std::move(text));
  while (requests_.size() > kRememberedRequests || requestBytes_ > kRememberedBytes) {
    requestBytes_ -= requests_.front().size();
    requests_.pop_front();
  }
}

Json GameServer::TakeTrick(std::string_view path) {
  if (IsLocal(path)) return {};
  const std::lock_guard lock(web_->mutex);
  for (size_t i = 0; i < tricks_.size(); ++i) {
    if (!path.starts_with(tricks_[i]["path"].Text())) continue;
    const Json trick = tricks_[i];
    const int times = trick["times"].Int(1);
    tricks_[i].Set("times", times - 1);
    if (times <= 1) tricks_.erase(tricks_.begin() + std::ptrdiff_t(i));
    return trick;
  }
  return {};
}

void GameServer::Sleep(double seconds) {
  if (seconds <= 0) return;
  std::unique_lock lock(web_->mutex);
  ++waiting_;
  const int before = letGo_;
  const auto isLetGo = [&] { return letGo_ != before; };
  web_->stop.wait_for(lock, std::chrono::duration<double>(seconds),
                      [&] { return web_->stopping || isLetGo(); });
  if (!isLetGo()) --waiting_;
}

void GameServer::LetGo() {
  waiting_ = 0;  // at once, for games that ask
  ++letGo_;
  web_->stop.notify_all();
}

Json GameServer::recentRequests() const {
  Json requests = Json::EmptyArray();
  for (const std::string& request : requests_) requests.Add(Json::Parse(request).value_or(Json()));
  return requests;
}
