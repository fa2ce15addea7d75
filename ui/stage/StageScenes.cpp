/*
 * Fills a scene in a fixed order: managers, a copy of the template, then the features' parts,
 * which need the places named in that template.
 */
#include "ui/stage/StageScenes.h"

#include "app/SceneManagers.h"
#include "common/resources/WGResources.h"
#include "ui/stage/StagePart.h"

void BuildStage(SceneType type, std::string_view moldkit) {
  SceneManagers::AddTo(type);
  const SceneObject* const stage =
      SceneObject::Copy(WGResources::Load<SceneObject>(Concat("Scenes/", moldkit)));
  if (stage) StagePart::AddAll(*stage);
}

static const GameScene lobby(kAllGames, "LaunchScene",
                             [] { BuildStage(SceneType::Lobby, "Lobby"); });
