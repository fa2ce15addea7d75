// The scene in which the word games play a level.

#include "ui/stage/StageScenes.h"

static const GameScene level(kWordGames, "Game", [] { BuildStage(SceneType::Game, "Game"); });
