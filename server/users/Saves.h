#pragma once
// A copy of each player's save. Of two saves the one counts in which more was done: the higher
// level, then the more deeds, then the more blows by others, as the games count them
// (app/player/Deeds.h); but none from before his level was set back. It is kept and handed
// out whole, and a device whose save has less takes it over: after a new installation, with a
// damaged save, when another device has gone on. Nothing is merged but what came from outside and
// has an id: what was bought for money comes along into the save that counts, and awards are sent
// until it has them.
//
// Whatever else belongs to the player lies in the tables of the subjects, under his id.

#include "engine/data/Json.h"
#include "server/Route.h"
#include "server/users/SaveCopy.h"

#include <string>

class Saves {
 public:
  // How far a save has got.
  struct State {
    bool whole = false;  // there is a copy with which a game can begin; else only a level is known
    int level = 0;
    int64_t deeds = 0;
    std::string device;   // that of the last deed or blow, for two with equally many
    int64_t setBack = 0;  // how often his level was
    int64_t blows = 0;    // by others, for two who did equally much
  };
  enum class Decision {
    kKeep,     // the one that came counts from now on
    kHandOut,  // the one that is here counts
    kGoOn,     // nothing can be kept of the one that came, and nothing better is here
  };
  static Decision Decide(const State& sent, const State& kept);

  // The calling player's, as it is kept.
  explicit Saves(ServerCall& call);
  // What the caller sent is kept if it counts, and in any case when it was set back on purpose.
  // Without a copy, the level of his record stands for one.
  Decision Take(const Json& record, bool setBack);
  const SaveCopy& copy() const { return copy_; }
  // With an answer, for a game to take over; null while there is none.
  Json ToTakeOver() const;
  static void Forget(ServerCall& call);

 private:
  ServerCall& call_;
  SaveCopy copy_;
  State state_;
};
