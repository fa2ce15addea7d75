#pragma once
// The players' records, for the subjects that deal with players. All are those of the calling
// game: one device that plays two games is two players.

#include "engine/data/DateTime.h"
#include "engine/data/Json.h"
#include "server/Route.h"

#include <string>

class Users {
 public:
  // What the game last sent ("level", "credits", ...), mostly as texts; null for a stranger.
  static Json Find(ServerCall& call, const std::string& id);
  static int LevelOf(const Json& record);  // 0 for none, and for one that cannot be right
  // Their ids; who was heard last, first. Of very many only the latest.
  static std::vector<std::string> All(ServerCall& call);
  // Somebody has begun the calling game. Names can be made up, and nothing is kept for such a game.
  static bool IsPlayed(ServerCall& call);
  static DateTime LastHeard(ServerCall& call, const std::string& id);
  // A new player on the calling device, who is the caller from now on; null when too many come.
  static Json Begin(ServerCall& call);
  // In the record of who goes on with a copy, since somebody has signed out: {"player": that one}.
  static constexpr std::string_view kCopied = "copied";
  // Where the caller plays: what the server knows the device by, which proves itself by its secret.
  // Empty for none.
  static std::string DeviceOf(const ServerCall& call);
  static void Write(ServerCall& call, const std::string& id, const Json& record);

  // A record as games expect it. They send every value as text, but want whole numbers, the
  // treasure chest and the alphabet's progress in forms of their own.
  static Json ForGame(const Json& record);

  // Lets a subject take part in every synchronisation, after the player's record is settled: it
  // reads what the game uploaded (call.body["user"]) and adds to the answer. They run in the order
  // of their names; `call.player` is set also for a player who has just been made.
  //
  //   const Users::OnSync kPets("pets", [](ServerCall& call, Json& answer) { ... });
  struct OnSync {
    OnSync(const char* name, void (*join)(ServerCall& call, Json& answer));
  };
};
