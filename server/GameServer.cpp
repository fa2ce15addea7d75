#include "server/GameServer.h"

#include "engine/data/Files.h"
#include "engine/data/Log.h"

#include <condition_variable>
#include <httplib.h>
#include <mutex>
#include <optional>
#include <stdexcept>
#include <thread>

namespace {

constexpr size_t kRememberedRequests = 200;
constexpr size_t kMaxBody = 16'000'000;
// A connection that is kept open holds a thread.
constexpr size_t kThreads = 64;

struct KnownRoute {
  std::string_view method;
  std::vector<std::string> address;
  Route::Handler handler;
};

// Functions, because routes and tables announce themselves before main begins.
std::vector<KnownRoute>& Routes() {
  static std::vector<KnownRoute> routes;
  return routes;
}
std::vector<std::string_view>& Tables() {
  static std::vector<std::string_view> tables;
  return tables;
}

// What stands for each "*", or nothing when the path is another address.
std::optional<std::vector<std::string>> Match(const std::vector<std::string>& address,
                                              const std::vector<std::string>& path) {
  if (address.size() != path.size()) return std::nullopt;
  std::vector<std::string> names;
  for (size_t i = 0; i < path.size(); ++i) {
    if (address[i] == "*") {
      names.push_back(path[i]);
    } else if (address[i] != path[i]) {
      return std::nullopt;
    }
  }
  return names;
}

// Members of `changes` replace those of `json`, objects are joined member by member.
void Merge(Json& json, const Json& changes) {
  for (const auto& [name, value] : changes.Members()) {
    if (value.IsObject() && json[name].IsObject()) {
      Merge(json.Edit(name), value);
    } else {
      json.Set(name, value);
    }
  }
}

}  // namespace

Route::Route(std::string_view method, std::string_view address, Handler handler) {
  Routes().push_back({method, Split(address, "/"), handler});
}

Table::Table(std::string_view sql) {
  Tables().push_back(sql);
}

struct GameServer::Web {
  httplib::Server server;
  int port = 0;
  std::thread thread;
  std::mutex mutex;  // for all that calls touch: the database, settings, tricks and requests
  std::condition_variable stop;
  bool stopping = false;
};

GameServer::GameServer(Options options)
    : options_(std::move(options)),
      database_(options_.data + "/server.db"),
      web_(std::make_unique<Web>()) {
  for (const std::string_view table : Tables()) database_.Run(table);

  httplib::Server& server = web_->server;
  server.new_task_queue = [] { return new httplib::ThreadPool(kThreads); };
  server.set_keep_alive_timeout(1);
  server.set_tcp_nodelay(true);
  server.set_payload_max_length(kMaxBody);
  if (!options_.content.empty() && !server.set_mount_point("/content", options_.content)) {
    throw std::runtime_error("No folder " + options_.content);
  }
  const auto answer = [this](const httplib::Request& request, httplib::Response& response) {
    const Json trick = TakeTrick(request.path);
    Sleep(trick["wait"].Double());
    const Json body = Json::Parse(request.body).value_or(Json());
    int status = trick["status"].Int(200);
    std::string text = trick["body"].Text();
    if (!trick.Has("status") && !trick.Has("body")) {
      Json json = Run(request.method, request.path, body, status);
      Merge(json, trick["merge"]);
      text = json.Write();
    }
    Remember(Json().Set("method", request.method).Set("path", request.path).Set("body", body));
    response.status = status;
    response.set_content(text, "application/json; charset=utf-8");
  };
  server.Get(".*", answer).Post(".*", answer).Put(".*", answer).Delete(".*", answer);

  web_->port = options_.port;
  if (options_.port == 0) {
    web_->port = server.bind_to_any_port("127.0.0.1");
  } else if (!server.bind_to_port("127.0.0.1", options_.port)) {
    web_->port = -1;
  }
  if (web_->port < 0) {
    throw std::runtime_error("Port " + ToText(options_.port) + " is not free");
  }
  web_->thread = std::thread([&server] { server.listen_after_bind(); });
  // Stopping a server that does not listen yet would do nothing.
  while (!server.is_running()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
}

GameServer::~GameServer() {
  {
    const std::lock_guard lock(web_->mutex);
    web_->stopping = true;
  }
  web_->stop.notify_all();
  web_->server.stop();
  web_->thread.join();
}

int GameServer::port() const {
  return web_->port;
}

std::string GameServer::Url(std::string_view path) const {
  return Concat("http://127.0.0.1:", port(), path);
}

Json GameServer::Run(std::string_view method, std::string_view path, const Json& body,
                     int& status) {
  const std::lock_guard lock(web_->mutex);
  const std::vector<std::string> parts = Split(path, "/");
  ServerCall call{*this, database_, {}, body};
  for (const KnownRoute& route : Routes()) {
    auto names = route.method == method ? Match(route.address, parts) : std::nullopt;
    if (!names) continue;
    call.names = std::move(*names);
    try {
      database_.Run("BEGIN IMMEDIATE");
      Json answer = route.handler(call);
      database_.Run("COMMIT");
      return answer;
    } catch (const std::exception& error) {
      Log::Error(method, " ", path, ": ", error.what());
      database_.Run("ROLLBACK");
      status = 500;
      return Json().Set("success", false);
    }
  }
  status = 404;
  return Json().Set("success", false);
}

Json GameServer::Settings(const std::string& name) {
  Json& settings = settings_[name];
  const std::string path = options_.settings + "/" + name;
  const auto text = Files::Read(path);
  std::string error = "cannot be read";
  if (auto now = text ? Json::Parse(*text, &error) : std::nullopt) {
    settings = *std::move(now);
  } else {
    Log::Error(path, ": ", error);
  }
  return settings;
}

void GameServer::Play(Json trick) {
  tricks_.push_back(std::move(trick));
}

void GameServer::Remember(Json request) {
  const std::lock_guard lock(web_->mutex);
  if (request["path"].Text().starts_with("/local/")) return;
  if (requests_.size() == kRememberedRequests) requests_.erase(requests_.begin());
  requests_.push_back(std::move(request));
}

Json GameServer::TakeTrick(std::string_view path) {
  const std::lock_guard lock(web_->mutex);
  if (path.starts_with("/local/")) return {};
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
  web_->stop.wait_for(lock, std::chrono::duration<double>(seconds),
                      [this] { return web_->stopping; });
}

Json GameServer::recentRequests() const {
  Json requests = Json::EmptyArray();
  for (const Json& request : requests_) requests.Add(request);
  return requests;
}
