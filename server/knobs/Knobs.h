#pragma once
// The settings from afar of a game, in groups: those that the knobs.json files of the settings
// folder ship, and over them those that somebody has set through /local/knobs.

#include "engine/data/Json.h"

struct ServerCall;

// {"group": {"key": value}}, for the calling game.
Json KnobsInForce(ServerCall& call);
