#pragma once
// An address of the server with the function that answers it. Subjects announce theirs from static
// variables:
//
//   const Route kFeed("PUT", "/api/pets/{player}/*", [](ServerCall& call) {
//     call.database.Run("UPDATE pets SET fed = ? WHERE game = ? AND player = ? AND name = ?",
//                       call.now.unixSeconds(), call.game, call.player, call.names[0]);
//     return Success();
//   });
//
// In an address "*" stands for any one segment, "{player}" for the one that names the caller, and a
// last "**" for all that follow. A closing slash makes no difference, and a literal segment wins
// over one that stands for any.

#include "engine/data/DateTime.h"
#include "engine/data/Json.h"
#include "server/Database.h"

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <typeindex>
#include <vector>

class GameServer;

// What a route is asked, and how it answers beside the JSON that it returns.
struct ServerRequest {
  GameServer& server;
  std::string game;  // whose records are meant
  // The id that the caller gives as "{player}", or as "user_id" in body or query; empty for none.
  // Users::Find tells whether there is such a player.
  std::string player;
  std::vector<std::string> names;           // what stood for each "*" and "**"
  Json query;                               // an object of texts
  Json body;                                // null without one
  std::string bodyText;                     // as it came, for checking a signature
  std::map<std::string, std::string> form;  // the fields and files of a multipart body
  std::string address;                      // of the machine or network that asks
  DateTime now;                             // UTC, by the server's clock

  int status = 200;
  // When set, the route returns a text, and that goes out as it stands: a page, a picture.
  std::string contentType;
  std::string file;  // its path, for an answer that is too long to hold

  Json Refuse(int withStatus = 200);  // {"success": false}
};

// A request with the server's records at hand. Such calls run one after another, each in a
// transaction of its own.
struct ServerCall : ServerRequest {
  Database& database;
  // What an order has come to. A route that sets it need not have its whole answer kept: should the
  // order come again, the route gets this, does nothing, and tells how things stand now.
  Json outcome = {};

  // All files of that name in the settings folder, joined for this game; see SettingsFolder.
  Json Settings(std::string_view name) const;

  // For what is costly to read: the one T of this call, made from it when first asked for.
  template <class T>
  T& Once() {
    std::shared_ptr<void>& kept = made[typeid(T)];
    if (!kept) kept = std::make_shared<T>(*this);
    return *static_cast<T*>(kept.get());
  }
  std::map<std::type_index, std::shared_ptr<void>> made = {};

  // For what is too costly to read with each call: the T of the calling game, as the calls before
  // have left it. It must stand as the tables do, for who reads it anew. When a call fails, all
  // are forgotten.
  template <class T>
  T& Kept() {
    constexpr size_t kMostKept = 40;  // the names of games can be made up
    const std::pair key(std::type_index(typeid(T)), game);
    if (kept.size() >= kMostKept)
      std::erase_if(kept, [&](const auto& one) { return one.first.second != game; });
    std::shared_ptr<void>& one = kept[key];
    if (!one) one = std::make_shared<T>(*this);
    return *static_cast<T*>(one.get());
  }
  std::map<std::pair<std::type_index, std::string>, std::shared_ptr<void>> kept = {};
};

inline Json Success() {
  return Json().Set("success", true);
}

class Route {
 public:
  // An exception becomes status 500 and undoes what was written.
  using WithRecords = Json (*)(ServerCall&);
  // Needs no records, and so runs beside all other calls, on any thread.
  using Alone = Json (*)(ServerRequest&);

  Route(std::string_view method, std::string_view address, WithRecords answer);
  Route(std::string_view method, std::string_view address, Alone answer);
  Route(const Route&) = delete;

  // The route for a path, which fills in `names` and `player`; none for an unknown address.
  static const Route* Find(std::string_view method, std::string_view path, ServerRequest& request);
  // Throws when two routes answer the same address.
  static void CheckAll();

  const WithRecords withRecords = nullptr;
  const Alone alone = nullptr;

 private:
  bool Matches(const std::vector<std::string>& path) const;
  bool IsNarrowerThan(const Route& other) const;
  std::string Pattern() const;

  const std::string method_;
  const std::vector<std::string> address_;
};
