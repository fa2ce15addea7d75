/*
 * Binds currentGame to a per-world value that begins as None.
 */
#include "app/behavior/WordGames.h"

#include "engine/scene/World.h"

WordGames::GameNames& WordGames::currentGame = PerWorld(GameNames::None);
