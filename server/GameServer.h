#pragma once
// The game's server as a small program of this machine: it keeps the players, their settings from
// afar ("knobs") and whatever later features store. Reached over HTTP only, from this machine only.
//
// A group of addresses is one file, which announces its tables and addresses itself:
//
//   const Table kErrors("CREATE TABLE IF NOT EXISTS errors (time TEXT, report TEXT)");
//   const Route kReport("POST", "/api/errors", [](ServerCall& call) { ... return Json(...); });

#include "engine/data/Json.h"
#include "server/Database.h"

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

class GameServer;

struct ServerCall {
  GameServer& server;
  Database& database;
  std::vector<std::string> names;  // what stood for each "*" of the address
  Json body;                       // null without one
};

class Route {
 public:
  // Answers one call; the calls of a server run one after another, each in a transaction of its
  // own. An exception becomes status 500 and undoes what was written.
  using Handler = Json (*)(ServerCall&);

  Route(std::string_view method, std::string_view address, Handler handler);
};

class Table {
 public:
  explicit Table(std::string_view sql);
};

class GameServer {
 public:
  struct Options {
    int port = 0;          // 0: any free one
    std::string data;      // folder for the server's own database
    std::string settings;  // folder of readable files that people edit: knobs.json and others
    std::string content;   // folder whose files are handed out below /content/
  };

  // Throws when the port or a folder cannot be used.
  explicit GameServer(Options options);
  ~GameServer();

  int port() const;
  std::string Url(std::string_view path = {}) const;

  // A file of the settings folder as it stands now. While an edited file is no JSON, its last good
  // state counts.
  Json Settings(const std::string& name);
  const std::string& contentFolder() const { return options_.content; }

  // Makes the next answer go wrong; see Local.cpp.
  void Play(Json trick);
  // The last requests that have their answer, oldest first: {"method", "path", "body"}.
  Json recentRequests() const;

 private:
  struct Web;

  Json TakeTrick(std::string_view path);
  Json Run(std::string_view method, std::string_view path, const Json& body, int& status);
  void Remember(Json request);
  void Sleep(double seconds);

  const Options options_;
  Database database_;
  std::map<std::string, Json> settings_;  // last good state by name
  std::vector<Json> tricks_;
  std::vector<Json> requests_;
  std::unique_ptr<Web> web_;
};
