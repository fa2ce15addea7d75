#pragma once
// What one player may do to others: how often, and how much in all. A game that was tampered with
// asks for whatever it likes, so every address that touches somebody else's things asks here first.
// The rules stand in one table, in Limits.cpp.
//
//   if (!Limits::May(call, "join a club", call.player)) return call.Refuse();

#include "server/Route.h"

#include <string>
#include <string_view>

class Limits {
 public:
  // Whether the rules leave `doer` so much of it now, towards `other`. Then it counts as done.
  static bool May(ServerCall& call, std::string_view deed, const std::string& doer,
                  const std::string& other = {}, int64_t amount = 1);
  // How much of the amount they leave, which then counts as done.
  static int64_t Part(ServerCall& call, std::string_view deed, const std::string& doer,
                      const std::string& other, int64_t amount);
  // Asks only.
  static bool Allows(ServerCall& call, std::string_view deed, const std::string& doer,
                     const std::string& other);
  // How long he has to wait until they allow it; 0 for not at all.
  static int MinutesUntil(ServerCall call, std::string_view deed, const std::string& doer,
                          const std::string& other);
  // What he has done until now is held against that one, too, who is new.
  static void PassOn(ServerCall& call, std::string_view deed, const std::string& doer,
                     const std::string& heir);
  // For what happens whatever the rules say, perhaps some time ago: it counts as well.
  static void Note(ServerCall& call, std::string_view deed, const std::string& doer,
                   const std::string& other, int64_t amount, DateTime at);
};
