#include "app/start/AppLoader.h"

#include "app/GameTypes.h"
#include "app/SceneManagers.h"
#include "app/ZareRir.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "app/player/WholePlayer.h"
#include "app/scenes/GameScene.h"
#include "app/scenes/SceneDictator.h"
#include "app/start/Bootstrapper.h"
#include "app/support/GameWindow.h"
#include "app/timing/TrueTime.h"
#include "engine/data/Log.h"
#include "engine/data/Text.h"
#include "engine/play/Options.h"
#include "engine/play/Settings.h"
#include "engine/scene/Resources.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Type.h"

DESCRIBE(AppLoader, Component) {}

static std::string WantedGame() {
  const std::string& name = Options::current().game;
  return Trim(name.empty() ? Resources::Text("perGameConfigs/currentGame").value_or("") : name);
}

// The game is chosen first: it decides which managers there are. What stands here is created in
// this order, so that each finds those before it. Faults are told last, for one of them reports.
static const GameScene boot(kAllGames, AppLoader::kScene, [] {
  const std::string wanted = WantedGame();
  App::SetGame(ZareRir::GetGameEnum(wanted));
  GameWindow::ShowNameAndIcon();
  if (Settings::unopened()) {
    AppLoader::CannotStart().Run();
  } else {
    if (Settings::store().lost() && !Prefs::HasKey(Player::key_created)) WholePlayer::isAwaited = 1;
    TrueTime::Recall();
    SceneObject::Make("AppLoader")->Add<AppLoader>();
    SceneObject::Make("Bootstrapper")->Add<Bootstrapper>();
    SceneManagers::AddTo(SceneType::Bootstrap);
  }
  if (const std::string_view name = NameOf(App::Game()); name != wanted)
    Log::Error("There is no game \"", wanted, "\"; this is ", name);
  for (const std::string& fault : GameTypes::Faults()) Log::Error(fault);
  for (const std::string& fault : AnyPlugs::Faults(App::Game())) Log::Error(fault);
});

void AppLoader::OnCreated() {
  SceneDictator::Instance();  // hears of every scene, this one included
  SceneObject::Make(Concat("ZareRir_", NameOf(App::Game())))->Add<ZareRir>();
  object()->Destroy();
}
