/*
 * Keeps the parts of the running game in one shared state and builds most of them when somebody
 * first asks, by the game id set at that moment. A change of id drops them, so a pointer taken
 * before SetGame may dangle after it. As a component, one App claims the state in OnCreated;
 * OnStart then makes the player, the services, the modules of higher floors and the app
 * components, in that order, before the game's own start. Pause, quit and scene loads save the
 * player; pause and quit also leave a flag that the world's flush turns into a message to the
 * server.
 */
#include "app/App.h"

#include "app/AppConfigs.h"
#include "app/GameTypes.h"
#include "app/InPlaceOf.h"
#include "app/NotificationCenter.h"
#include "app/ThisRun.h"
#include "app/behavior/GameBehavior.h"
#include "app/econ/GameEcon.h"
#include "app/player/Deeds.h"
#include "app/player/Player.h"
#include "app/start/AppComponent.h"
#include "app/support/D.h"
#include "app/support/DateTimeCheat.h"
#include "app/support/StorageManager.h"
#include "engine/data/Log.h"
#include "engine/play/Program.h"
#include "engine/play/WorldServer.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "net/JsonApiRequester.h"
#include "net/ServerHandler.h"
#include "net/downloads/DLCManager.h"
#include "net/tracking/TrackerManager.h"
#include "net/tracking/TrackingComponent.h"

#include <thread>

struct App::State {
  std::shared_ptr<::Player> player;
  std::shared_ptr<AppConfigs> configs;
  std::shared_ptr<GameBehavior> behavior;
  std::shared_ptr<GameEcon> econ;

  std::shared_ptr<StorageManager> storage;
  std::shared_ptr<JsonApiRequester> requester;
  Ref<DLCManager> dlc;
  InAppPurchasesManager* purchases = nullptr;
  ::ThemesHandler* themes = nullptr;
  std::string themeName;

  Ref<App> app;  // the one whose object carries the game
  // Everyone who is known, whoever made it: components enter and leave by their own constructor
  // and destructor, so those in ownComponents stand here as well. This list owns nobody.
  std::vector<AppComponent*> components;
  std::vector<std::unique_ptr<AppComponent>> ownComponents;  // those that the start made
  double sceneStartedLoading = 0;                            // 0: none is loading
  std::vector<float> sceneLoadingTimes;
  bool isLeft = false;  // which the server has yet to hear
};

bool App::appStarted = false;
bool App::initialServerCallDone = false;
Action App::onAppQuitAction;

void App::Reset() {
  // The old state lives on in a local until the function ends. A component destroyed with it calls
  // RemoveComponent, which then works on the new, empty list and not on one that is itself being
  // torn down.
  const State old = std::exchange(state(), {});  // its parts may still ask for the app as they go
  ThisRun::game = WordGames::GameNames::None;
  ThisRun::quitting = false;
  appStarted = initialServerCallDone = false;
  onAppQuitAction = nullptr;
}
static const ResetWith reset(&App::Reset);

// OnCreated hands this function to the notification center as a string, so a new name has to be
// entered there and here.
DESCRIBE(App, Component) {
  FUNCTIONS(OnServerResponded);
}

// ---- the game and its parts ----

// Each part is known before it is filled: what fills it may ask for it again.

WordGames::GameNames App::Game() {
  return ThisRun::game;
}

void App::SetGame(WordGames::GameNames game) {
  // The exchange stores the new id and gives back the old one, so setting the same game again
  // keeps the player and all other parts.
  if (std::exchange(ThisRun::game, game) == game) return;
  AnyInPlaceOf::Apply();
  // Dropped is what the getters below can build again. Purchases, themes, the DLC manager and the
  // components are set from elsewhere and stay.
  state().player = nullptr;
  state().configs = nullptr;
  state().behavior = nullptr;
  state().econ = nullptr;
  state().storage = nullptr;
  state().requester = nullptr;
}

::Player* App::Player() {
  auto& player = state().player;
  if (!player) {
    // A game that registered no player class, or nothing at all, has no maker here and gets the
    // plain Player.
    const auto make = GameTypes::Of(Game()).player;
    player = make ? make() : std::make_shared<::Player>();
    player->Initialize();
  }
  return player.get();
}

AppConfigs* App::Configuration() {
  auto& configs = state().configs;
  if (!configs) {
    configs = std::make_shared<AppConfigs>();
    const std::string name(NameOf(Game()));
    // Later layers win: first the name, then the steps of Defaults, then the game's own configure,
    // and last an address from WorldServer, which replaces the game's server unless it is empty.
    configs->appConfig->gameName = configs->appConfig->gamePathName = name;
    AppConfigs::Defaults().Run(*configs);
    if (const auto configure = GameTypes::Of(Game()).configure) configure(*configs);
    if (const std::string server = WorldServer::Url(); !server.empty())
      configs->appConfig->ProductionServerURL = server;
  }
  return configs.get();
}

GameBehavior* App::getBehavior() {
  auto& behavior = state().behavior;
  if (!behavior) behavior = std::make_shared<GameBehavior>(Game());
  return behavior.get();
}

GameEcon* App::getGameEcon() {
  auto& econ = state().econ;
  if (!econ) {
    const auto make = GameTypes::Of(Game()).econ;
    econ = make ? make() : std::make_shared<GameEcon>();
  }
  return econ.get();
}

void App::EconMismatch() {
  // Through a reference, typeid gives the class that was really made, not GameEcon. A name such as
  // "8WordEcon" is logged as "WordEcon".
  const GameEcon& econ = *getGameEcon();
  const std::string_view type = typeid(econ).name();  // its length, then the name itself
  Log::Error("type of ", type.substr(type.find_first_not_of("0123456789")));
}

// ---- services ----

StorageManager* App::Storage() {
  auto& storage = state().storage;
  if (!storage) storage = std::make_shared<StorageManager>();
  return storage.get();
}

JsonApiRequester* App::ApiRequester() {
  auto& requester = state().requester;
  if (!requester) {
    // Asking for the requester also builds the configuration, so the server's address must be
    // settled by then; the admin address is derived from it here.
    const ApplicationConfig& config = *Configuration()->appConfig;
    requester =
        std::make_shared<JsonApiRequester>(config.ProductionServerURL, config.GetAdminURL());
  }
  return requester.get();
}

TrackerManager* App::Tracker() {
  return TrackerManager::Instance();
}

DLCManager* App::DLC() {
  return state().dlc;
}

InAppPurchasesManager* App::Purchases() {
  return state().purchases;
}

void App::SetPurchases(InAppPurchasesManager* purchases) {
  state().purchases = purchases;
}

::ThemesHandler* App::ThemesHandler() {
  // A handler that was set stays in the state but is hidden while themes are off. CurrentThemeName
  // asks through here, so a theme name left in the state has no effect then.
  return Configuration()->gameConfig->themesEnabled ? state().themes : nullptr;
}

void App::SetThemesHandler(::ThemesHandler* handler) {
  state().themes = handler;
}

std::string App::CurrentThemeName() {
  return ThemesHandler() ? state().themeName : "";
}

void App::SetCurrentThemeName(std::string_view name) {
  state().themeName = name;
}

std::string App::ThemedScene(std::string_view scene) {
  // With the theme "Neon", "Lobby" becomes "Lobby_Neon" while "minigame_quiz" stays as it is.
  // Without a theme the underscore is left out too.
  const std::string theme = scene.starts_with("minigame_") ? "" : CurrentThemeName();
  return Concat(scene, theme.empty() ? "" : "_", theme);
}

// ---- start ----

// Perhaps he goes on on another device. Nobody is there to hear an answer.
static void TellServer() {
  ServerHandler* const server = ServerHandler::Instance();
  if (server && App::Player()->IsKnownToServer()) server->RequestDataFlush(true);
}

void App::OnCreated() {
  // Leaving here keeps the second one from registering below; otherwise each server answer and
  // scene load would be handled twice.
  if (state().app) return object()->Destroy();  // a second copy
  state().app = this;
  object()->Survive();
  NotificationCenter::DefaultCenter()->AddObserver(this, "OnServerResponded");
  Scenes::loaded.Add(this, &App::OnSceneLoaded);
  // When everybody has put away what he leaves.
  World::flush.Add(this, [] {
    // Reading and clearing the flag in one step lets one pause or quit tell the server once,
    // however often the flush runs.
    if (std::exchange(state().isLeft, false)) TellServer();
  });
}

void App::OnStart() {
  Log::Info("startApp ");
  Player();
  initMainModules();
  awakeApp();
  startApp();
  RequestSynchronisation();
}

void App::initMainModules() {
  ApiRequester();
  Storage();
  Tracker();
  // This service is a component and needs the App's object, so it cannot be made on first use as
  // the others are.
  if (!DLC()) state().dlc = object()->Add<DLCManager>();
  Modules().Run(*this);
  initCustomBackend();
}

void App::awakeApp() {
  if (!state().ownComponents.empty()) return;
  const std::string gameName = Configuration()->appConfig->gameName;
  for (const AppComponentType* type : GameComponents()) {
    Guard::Run(this, [&] {
      state().ownComponents.push_back(type->make(gameName, NATIVE_CALLBACKS));
      AppComponent* const component = state().ownComponents.back().get();
      // This leaves only the lambda, and the loop goes on. Such a component gets no onStartApp;
      // InitializeOnMainThread sees to it later.
      if (component->RunInMainThread()) return;
      // The join makes the start wait, so components come up one after another and a later one
      // finds the earlier onStartApp finished. The outer guard covers the calling thread only,
      // hence a second one inside the new thread.
      std::thread([component] { Guard::Run(component, [=] { component->onStartApp(); }); }).join();
    });
  }
  StartRoutine(InitializeOnMainThread());
}

// One every few frames, so that none of the first frames is long, or every frame where all are.
Routine App::InitializeOnMainThread() {
  // Goes by index and asks for the size on every turn: components may be added while the routine
  // sleeps, and a vector that grows would leave an iterator dangling.
  for (size_t i = 0; i < components().size(); ++i) {
    AppComponent* const component = components()[i];
    if (!component->RunInMainThread()) continue;
    Guard::Run(component, [component] { component->initializeOnMainThread(); });
    // At 60 frames a second this spans two to three frames; at 20 a single frame takes 0.05
    // seconds, longer than the wait. Components that are skipped above cost no wait.
    co_await Seconds(0.04);
  }
}

void App::OnServerResponded() {
  OnServerUpdatedData();
}

void App::RequestSynchronisation() {
  if (ServerHandler* server = ServerHandler::Instance()) server->RequestDataFlush();
}

// ---- app components ----

const std::vector<AppComponent*>& App::components() {
  return state().components;
}

void App::AddComponent(AppComponent* component) {
  state().components.push_back(component);
}

void App::RemoveComponent(AppComponent* component) {
  std::erase(state().components, component);
}

void App::ComponentMissing(std::string_view function) {
  // The text is a __PRETTY_FUNCTION__ that ends like "[with T = Shop]" or "[T = Shop]". What
  // follows "T = " up to the next ";" or "]" is the class, here "Shop".
  std::string_view type = function.substr(function.find("T = ") + 4);
  type = type.substr(0, type.find_first_of(";]"));
  D::LogClientError("NA", "default", Concat("App :: Component ", type, " not found."));
}

static void TellComponents(auto tell) {
  // A copy, since a component may add or remove others while it is told. Those added meanwhile
  // miss this round. The copy keeps nobody alive, so a component must not delete one whose turn is
  // still to come.
  const std::vector<AppComponent*> all = App::components();
  for (AppComponent* component : all) Guard::Run(component, [&] { tell(*component); });
}

void App::InitialUpdateComponents() {
  TellComponents([](AppComponent& component) { component.onInitialServerUpdate(); });
}

void App::UpdateComponents() {
  TellComponents([](AppComponent& component) { component.onServerUpdate(); });
}

// ---- the life of the app ----

bool App::HasAppStarted() {
  return appStarted;
}

bool App::IsQuitting() {
  return ThisRun::quitting;
}

void App::OnPause(bool paused) {
  if (!appStarted) return;
  if (paused) {
    // Stamped before SaveState, so that the saved record carries the time of this pause.
    Player()->properties->LastSeenDateString =
        DateTimeCheat::UtcNow().Format("yyyy-MM-dd HH:mm:ss");
    Player()->SaveState();  // and on disk before the pause begins: the program sees to that
    state().isLeft = true;
  } else {
    Deeds::Arrive();
    RequestSynchronisation();
  }
  TellComponents([paused](AppComponent& component) { component.onApplicationPause(paused); });
  if (paused) return;
  // Cleared after the components were told, so on the first return from a pause they still see a
  // new player.
  Player()->isNew = false;
}

void App::OnSceneLoaded(Scene*, LoadKind) {
  // The first load is neither saved, synchronised nor timed. The exchange clears the flag, so
  // later loads pass.
  if (std::exchange(isFistSceneLoad, false)) return;
  Player()->SaveState();
  RequestSynchronisation();

  // Taking the start sets it back to 0, so a load that nobody timed adds nothing. Started at 12.0
  // and loaded at 13.5 adds 1.5; a start that is not before the present moment is dropped.
  const double started = std::exchange(state().sceneStartedLoading, 0);
  if (started > 0 && started < Time::realNow())
    state().sceneLoadingTimes.push_back(static_cast<float>(Time::realNow() - started));
}

void App::StartSceneLoadingTimer() {
  state().sceneStartedLoading = Time::realNow();
}

const std::vector<float>& App::GetLoadingTimes() {
  return state().sceneLoadingTimes;
}

void App::Quit() {
  TrackingComponent::TrackSession(true, true);
  // Set before Program::End, so that whatever the end sets off already finds IsQuitting true.
  ThisRun::quitting = true;
  Program::End();
}

void App::OnQuit() {
  TrackingComponent::TrackSession(true, false);
  ThisRun::quitting = true;
  if (appStarted) {
    Player()->SaveState();
    // Only marked here: the server is told in the world's flush, after others have saved what they
    // still hold.
    state().isLeft = true;
  }
  onAppQuitAction();
}
