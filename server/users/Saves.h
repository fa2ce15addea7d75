#pragma once
// A copy of each player's save, under the name that his game gave it. The next one, or what has
// changed since, is taken if it builds on that. Otherwise another device was faster: the game gets
// the copy, joins its own save with it, and comes again (app/player/WholePlayer.h). What stands in
// a save is the game's business.
//
// Whatever else belongs to the player lies in the tables of the subjects, under his id.

#include "engine/data/Json.h"
#include "server/Route.h"

#include <string>

class Saves {
 public:
  // The calling player's.
  explicit Saves(ServerCall& call);
  enum class Taken {
    kYes,
    kJoinFirst,  // the one that is here
    kNo          // no game could begin with it, or it has changed since one that is not here
  };
  Taken Take();
  // With an answer, for a game to join; null while there is none.
  Json ToJoin() const;
  bool any() const { return !parts_.empty(); }
  static void Forget(ServerCall& call);

 private:
  Json Joined() const;

  ServerCall& call_;
  std::string name_;
  std::vector<std::string> parts_;  // "" for the copy, and what has changed since
};
