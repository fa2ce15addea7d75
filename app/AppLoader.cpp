/*
 * Decides which game this run plays and sets up the objects that carry it. The boot scene,
 * registered while the program's statics are set up, creates an AppLoader, which sets the game,
 * makes the ZareRir object and then destroys its own.
 */
#include "app/AppLoader.h"

#include "app/Bootstrapper.h"
#include "app/SceneManagers.h"
#include "app/ZareRir.h"
#include "app/scenes/SceneDictator.h"
#include "app/support/GameWindow.h"
#include "engine/data/Log.h"
#include "engine/data/Text.h"
#include "engine/play/Options.h"
#include "engine/scene/Resources.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Type.h"

static const auto described = Describe<AppLoader, Component>("AppLoader");

// What stands here is created in this order, so that each finds those before it.
static void BuildBootScene() {
  SceneObject::Make("AppLoader")->Add<AppLoader>();
  SceneObject::Make("Bootstrapper")->Add<Bootstrapper>();
  SceneManagers::AddTo(SceneType::Bootstrap);
}
static const bool registered = (Scenes::Register(AppLoader::kScene, BuildBootScene), true);

static WordGames::GameNames ChooseGame() {
  // The option for this run goes before the resource file. Trimming matters for a file that ends
  // in a newline, which would otherwise match no game.
  std::string name = Options::current().game;
  if (name.empty()) name = Resources::Text("perGameConfigs/currentGame").value_or("");
  name = Trim(name);
  const WordGames::GameNames game = ZareRir::GetGameEnum(name);
  // An unknown name does not stop the start: the run goes on with the game that GetGameEnum gave,
  // and the differing names are logged.
  if (NameOf(game) != name) Log::Error("There is no game \"", name, "\"; this is ", NameOf(game));
  return game;
}

void AppLoader::OnCreated() {
  // Comes first, since the object's name below and the parts that App makes on demand go by this
  // id.
  App::SetGame(ChooseGame());
  GameWindow::ShowNameAndIcon();
  SceneDictator::Instance();  // hears of every scene, this one included
  SceneObject::Make(Concat("ZareRir_", NameOf(App::Game())))->Add<ZareRir>();
  object()->Destroy();
}
