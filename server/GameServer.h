#pragma once
// The games' server as a small program of this machine: it keeps the players, their settings from
// afar ("knobs") and whatever features store. Reached over HTTP only, from this machine only and
// from no web page. It knows no subject: they announce their Tables and Routes (see README.md).

#include "engine/data/Json.h"
#include "server/Database.h"
#include "server/Route.h"
#include "server/ServerClock.h"
#include "server/SettingsFolder.h"

#include <deque>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

class GameServer {
 public:
  // Each game has all addresses below /games/NAME. Without that, this one is meant.
  static constexpr std::string_view kUsualGame = "Lexomire";

  struct Options {
    uint16_t port = 0;     // 0: any free one
    std::string data;      // folder for the server's own database
    std::string settings;  // folder of readable files that people edit: knobs and others
    std::string content;   // folder whose files are handed out below /content/
  };

  // Throws when the port or a folder cannot be used.
  explicit GameServer(Options options);
  ~GameServer();

  int port() const;
  std::string Url(std::string_view path = {}) const;
  const std::string& contentFolder() const { return options_.content; }

  // ---- for routes that have the records at hand ----
  SettingsFolder& settings() { return settings_; }
  ServerClock& clock() { return clock_; }
  // Makes the next answer go wrong; see local/Local.cpp.
  void Play(Json trick);
  int waiting() const { return waiting_; }  // answers that are held back by it
  void LetGo();                             // those come now
  // The last requests that have their answer, oldest first, without secrets:
  // {"game", "method", "path", "query", "body"}. Of a very long body only its length.
  Json recentRequests() const;

 private:
  struct Web;

  void HearClock(std::string_view setting);
  Json TakeTrick(std::string_view path);
  void Sleep(double seconds);
  std::string Answer(std::string_view method, std::string_view path, ServerRequest& request);
  Json Run(std::string_view method, std::string_view path, ServerRequest& request);
  void Remember(std::string_view method, std::string_view path, const ServerRequest& request);

  const Options options_;
  Database database_;
  SettingsFolder settings_;
  ServerClock clock_;
  decltype(ServerCall::kept) kept_;
  std::vector<Json> tricks_;
  int waiting_ = 0, letGo_ = 0;
  std::deque<std::string> requests_;  // as JSON
  size_t requestBytes_ = 0;
  std::unique_ptr<Web> web_;
};
