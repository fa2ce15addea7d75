// The scene in which the word games play a level.

#include "ui/stage/StagePart.h"
#include "ui/stage/StageScenes.h"

static const GameScene level(kWordGames, "Game", [] { BuildStage(SceneType::Game, "Game"); });
static const StagePart valley(kWordGames.Except(GameId::Groveline), StagePart::Behind, 0,
                              "words/flow/Valley");
