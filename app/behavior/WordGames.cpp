#include "app/behavior/WordGames.h"

#include "engine/scene/World.h"

WordGames::GameNames WordGames::currentGame = GameNames::None;
static const ResetWith resetWordGames([] { WordGames::currentGame = WordGames::GameNames::None; });
