#pragma once
// The way to the server that the program was started with, for driver commands and for the
// stand-ins of outside services. They belong to the world and not to the device, so they get
// through while the game is offline. The game itself asks with its own requester.

#include "engine/data/Json.h"
#include "engine/scene/Callback.h"

#include <string>
#include <string_view>

class WorldServer {
 public:
  struct Reply {
    int status = 0;       // 0 without an answer
    Json body;            // a text when it is no JSON
    std::string trouble;  // in words; empty when all went well

    bool ok() const { return trouble.empty(); }
  };

  // Of a path among this game's addresses; one that begins with /games/NAME is another game's.
  // Empty without a server.
  static std::string Url(std::string_view path = {});

  // The reply comes in a later frame, also when there is no server.
  static void Send(std::string_view method, std::string_view path, const Json& body = {},
                   Callback<void(const Reply&)> then = {});
  // Waits for the reply while the game stands still: for commands only.
  static Reply Ask(std::string_view method, std::string_view path, const Json& body = {});
  // An answer is late because a script wanted it so, or there is no server that could say: nobody
  // need wait for it. Else the machine is busy, and the answer comes.
  static bool IsSlowOnPurpose();
};
