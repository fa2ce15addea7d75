#pragma once
// The running game: its id, player record, configuration and services, for everyone, through static
// functions; all are made on first use, so tests need no start-up. As a component it lives on one
// object that survives every scene and carries the start, pause, resume and quit of the whole game.
// ZareRir is the one that games really use.

#include "app/Steps.h"
#include "app/behavior/WordGames.h"
#include "engine/scene/Component.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

class AppComponent;
class AppConfigs;
class DLCManager;
class GameBehavior;
class GameEcon;
class InAppPurchasesManager;
class JsonApiRequester;
class Player;
class Scene;
class StorageManager;
class ThemesHandler;
class TrackerManager;
enum class LoadKind;
struct AppComponentType;

class App : public Component {
 public:
  static constexpr std::string_view NATIVE_CALLBACKS = "NativeCallbacks";

  // ---- the game and its parts; made on first use, none of these is ever none ----
  static WordGames::GameNames Game();
  static void SetGame(WordGames::GameNames game);  // forgets what was made for another game
  static ::Player* Player();
  static AppConfigs* Configuration();
  static GameBehavior* getBehavior();
  static GameEcon* getGameEcon();
  // The economy of the game whose class T is; none, with an error, while another game runs.
  template <class T>
  static T* GetGameSepeciticEcon();

  // ---- services; made on first use, too ----
  static StorageManager* Storage();
  static JsonApiRequester* ApiRequester();
  static TrackerManager* Tracker();
  static DLCManager* DLC();  // none before the app starts
  // These two come from higher floors, see Modules(); none until then.
  static InAppPurchasesManager* Purchases();
  static void SetPurchases(InAppPurchasesManager* purchases);
  static ::ThemesHandler* ThemesHandler();  // none while the game has no themes
  static void SetThemesHandler(::ThemesHandler* handler);
  // What themed scenes and templates add to their names; empty for the plain look. The handler
  // keeps it up to date.
  static std::string CurrentThemeName();
  static void SetCurrentThemeName(std::string_view name);
  // A scene's name in the present theme: "Game_Neon". Mini-games look the same in every theme.
  static std::string ThemedScene(std::string_view scene);

  // What higher floors make once while the app starts: after the services above, before the app
  // components and the game start.
  static inline Lasting<Steps<App&>> Modules;

  // ---- app components ----
  static const std::vector<AppComponent*>& components();
  template <class T>
  static T* GetComponent();  // none, with a log line, when there is none of that class
  static void AddComponent(AppComponent* component);  // each does it itself
  static void RemoveComponent(AppComponent* component);
  static void InitialUpdateComponents();
  static void UpdateComponents();

  // ---- state ----
  static bool HasAppStarted();
  static bool IsQuitting();
  static void Quit();  // by the player, from a button
  static Action onAppQuitAction;
  static void StartSceneLoadingTimer();
  static const std::vector<float>& GetLoadingTimes();  // Nothing calls this yet. Seconds.

  static void Reset();  // for a fresh start in the same process

  // ---- called by name and by the engine ----
  void OnServerResponded();
  void OnCreated() override;
  void OnStart() override;
  void OnPause(bool paused) override;
  void OnQuit() override;

 protected:
  int startOrder() const override { return -1000; }  // everything else finds the app started

  virtual std::vector<const AppComponentType*> GameComponents() const { return {}; }
  virtual void startApp() {}
  virtual void initCustomBackend() {}
  virtual void OnServerUpdatedData() {}

  static bool appStarted;             // the game start has run
  static bool initialServerCallDone;  // the first answer of the user synchronisation was handled

 private:
  struct State;
  static inline Lasting<State> state;
  void initMainModules();
  void awakeApp();
  Routine InitializeOnMainThread();
  void OnSceneLoaded(Scene* scene, LoadKind kind);
  static void RequestSynchronisation();
  static void ComponentMissing(std::string_view function);  // GetComponent, with its type
  static void EconMismatch();

  bool isFistSceneLoad = true;  // the boot scene itself
};

template <class T>
T* App::GetComponent() {
  for (AppComponent* component : components())
    if (auto* found = dynamic_cast<T*>(component)) return found;
  ComponentMissing(__PRETTY_FUNCTION__);
  return nullptr;
}

template <class T>
T* App::GetGameSepeciticEcon() {
  T* const econ = dynamic_cast<T*>(getGameEcon());
  if (!econ) EconMismatch();
  return econ;
}
