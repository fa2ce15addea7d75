#pragma once
// What support gives a player. It lies in his record until the save that counts has its id.

#include "server/Route.h"

struct Awards {
  static void Give(ServerCall& call, Json& record, const Json& awards);
  static void Received(Json& record, const Json& ids);
};
