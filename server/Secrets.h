#pragma once
// Keys to a player's accounts elsewhere are of no use here, and a harm if they got out. Whatever
// keeps or shows what a game has sent passes it through here first.

#include "engine/data/Json.h"

// Without any member, at any depth, whose name ends in "token", "password" or "secret".
Json WithoutSecrets(const Json& json);
