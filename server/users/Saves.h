#pragma once
// A copy of each player's save, as the device on which he plays last sent it. A game that begins
// anew takes the newest one over whole: after a new installation, with a damaged save, on another
// device. Whatever else belongs to the player lies in the tables of the subjects, under his id.
//
// One device at a time goes on with a player. It sends its name and the number of the copy that it
// began with; the name holds from then on. Any other is behind, and gets the copy again. So does
// one that has sent fewer copies than came under its name: it goes on from an old backup.
//
// A device may have begun with the player's record alone, when there was no copy yet or a damaged
// one. What it sends has a number below 0, and so has what others send who went on from there: the
// first that has all of him takes its place, if it comes within some weeks.

#include "engine/data/Json.h"
#include "server/Route.h"

#include <string>

class Saves {
 public:
  // Another device has gone on since the caller's began.
  static bool IsBehind(ServerCall& call);
  static void Keep(ServerCall& call);  // what the caller sent
  static void Forget(ServerCall& call, const std::string& player);
  // With an answer, for a game to take over; null while there is none.
  static Json ToTakeOver(ServerCall& call, const std::string& player);
};
