#pragma once
// Builds a scene of the stage: the managers that belong there, its template from the shelf
// "Scenes", and what features put into it. Every game gets the lobby so, in its own version if it
// has one ("Lobby@Quizline.xml"); its game scene it registers itself:
//
//   static const GameScene quiz(Games{GameId::Quizline}, "Game",
//                               [] { BuildStage(SceneType::Game, "Quiz"); });

#include "app/SceneType.h"
#include "app/scenes/GameScene.h"

#include <string_view>

void BuildStage(SceneType type, std::string_view moldkit);
