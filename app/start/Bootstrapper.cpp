#include "app/start/Bootstrapper.h"

#include "app/App.h"
#include "app/AppConfigs.h"
#include "app/LevelGenerator.h"
#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/CKeystash.h"
#include "app/player/LostSave.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "app/player/PrefsSerializationManager.h"
#include "app/scenes/SceneDictator.h"
#include "app/scenes/WGManagerLoader.h"
#include "app/start/AppLoader.h"
#include "engine/scene/World.h"

// Settings.
static constexpr std::string_view pref_saved_minigame = "kvq_mini";
static constexpr std::string_view pref_saved_from_deeplink = "kvq_mini_dplnk";
static constexpr std::string_view pref_deeplinked_minigame = "kvq_mini_which_dplnk";
static constexpr std::string_view pref_deeplink_consumed = "kvq_deeplink_consumed";

DESCRIBE(Bootstrapper, Component) {
  FUNCTIONS(UnlockSceneLoading);
}

// ---- mini-games ----

int Bootstrapper::CurrentMinigame() {
  if (_CurrentMinigame == -1) _CurrentMinigame = Prefs::GetInt(pref_saved_minigame, 0);
  return _CurrentMinigame;
}

void Bootstrapper::SetCurrentMinigame(int minigame) {
  _CurrentMinigame = minigame;
  Prefs::SetInt(pref_saved_minigame, minigame);
}

bool Bootstrapper::HasEnteredMainGame() {
  return Prefs::GetInt(pref_saved_from_deeplink, 0) == 1;
}

void Bootstrapper::SetHasEnteredMainGame(bool entered) {
  Prefs::SetInt(pref_saved_from_deeplink, entered ? 1 : 0);
}

int Bootstrapper::DeeplinkedWhichMinigame() {
  return CKeystash::GetInt(pref_deeplinked_minigame, -1);
}

void Bootstrapper::SetDeeplinkedWhichMinigame(int minigame) {
  CKeystash::SetInt(pref_deeplinked_minigame, minigame);
}

bool Bootstrapper::DeeplinkConsumed() {
  return Prefs::HasKey(pref_deeplink_consumed);
}

void Bootstrapper::SetDeeplinkConsumed(bool consumed) {
  if (consumed)
    Prefs::SetString(pref_deeplink_consumed, "consumed");
  else
    Prefs::DeleteKey(pref_deeplink_consumed);
}

// ---- the gate ----

void Bootstrapper::InitKestrelSingleton() {
  object()->Survive();
  NotificationCenter::DefaultCenter()->AddObserver(this, "UnlockSceneLoading");
  if (!HasEnteredMainGame())
    SceneDictator::Instance()->OnSceneLoaded.Add(this, &Bootstrapper::RememberLobby);
}

void Bootstrapper::RememberLobby(SceneType scene) {
  if (scene != SceneType::Lobby) return;
  SetHasEnteredMainGame(true);
  PrefsSerializationManager::SaveKeystash();
  SceneDictator::Instance()->OnSceneLoaded.Remove(this, &Bootstrapper::RememberLobby);
}

// Whoever is to speak first may not be part of this game.
void Bootstrapper::OnStart() {
  if (!Type::Find("UserConsentManager")) UnlockSceneLoading();
  if (!Type::Find("DeeplinkDelegate")) HandleNoDeeplinkMinigame();
}

void Bootstrapper::UnlockSceneLoading() {
  canLoadScenes = true;
  std::exchange(SceneLoadQueued, nullptr)();
}

void Bootstrapper::OnceUnlocked(Action load) {
  if (canLoadScenes)
    load();
  else
    SceneLoadQueued = std::move(load);
}

// ---- the first scene ----

void Bootstrapper::HandleNoDeeplinkMinigame() {
  if (hasHandled) return;
  OnceUnlocked(Action(this, [this] {
    hasHandled = true;
    const bool resumes = CurrentMinigame() >= 1 && !HasEnteredMainGame();
    LoadScene(resumes ? SceneType::Minigame : SceneType::Lobby);
  }));
}

void Bootstrapper::HandleDeeplinkIntoMinigame(int minigame) {
  if (App::Configuration()->minigamesConfig->minigames.empty()) return HandleNoDeeplinkMinigame();
  App::Player()->properties->InstalledFromMGDeeplink = true;
  SetHasEnteredMainGame(false);
  PrefsSerializationManager::SaveKeystash();
  SetCurrentMinigame(minigame);
  SetDeeplinkedWhichMinigame(minigame);
  OnceUnlocked(Action(this, [this] {
    hasHandled = true;
    StartRoutine(LoadLinkedMinigame());
  }));
}

// The link may come while another mini-game is being left, and a second load would be dropped.
Routine Bootstrapper::LoadLinkedMinigame() {
  if (IsLoadingScene()) co_await While([this] { return IsLoadingScene(); });
  HandlePlayMinigame(CurrentMinigame());
}

void Bootstrapper::HandleDeeplinkMainGame() {
  if (hasHandled) return;
  OnceUnlocked(Action(this, [this] {
    hasHandled = true;
    StartRoutine(LoadGameOnceLevelsAreReady());
  }));
}

Routine Bootstrapper::LoadGameOnceLevelsAreReady() {
  constexpr double kLongest = 15;  // seconds; then the lobby is better than nothing
  const LevelGenerator* levels = LevelGenerator::InUse();
  if (levels) {
    levels->bringUp();
    const double end = Time::realNow() + kLongest;
    co_await Until([=] { return levels->initialized() || Time::realNow() > end; });
  }
  const bool ready = !levels || levels->initialized();
  LoadScene(ready ? SceneType::Game : SceneType::Lobby);
}

// ---- afterwards ----

void Bootstrapper::HandlePlayMinigame(int minigame) {
  SetCurrentMinigame(minigame);
  unloadAfterAsyncLoad = nullptr;
  LoadScene(SceneType::Minigame);
}

void Bootstrapper::HandleLeaveMinigame(bool redirectToGameplay) {
  LoadScene(SceneType::Lobby, redirectToGameplay);
  if (!unloadAfterAsyncLoad) unloadAfterAsyncLoad = {this, &Bootstrapper::UnloadMinigameScene};
}

void Bootstrapper::UnloadMinigameScene() {
  const std::string scene = MetaGame().GetSceneNameFromSceneType(SceneType::Minigame);
  if (Scenes::Find(scene)) Scenes::Unload(scene);
  unloadAfterAsyncLoad = nullptr;
}

void Bootstrapper::LoadScene(SceneType type, bool redirectToGameplay) {
  if (IsLoadingScene()) return;
  const std::string scene = App::ThemedScene(MetaGame().GetSceneNameFromSceneType(type));
  const Scene* const last = Scenes::active();
  loading_ = StartRoutine(Load(scene, last ? last->name() : "", type, redirectToGameplay));
}

Steps<>& Bootstrapper::MinigameLeft() {
  static auto& steps = *new Steps<>;
  return steps;
}

Routine Bootstrapper::Load(std::string scene, std::string last, SceneType type,
                           bool redirectToGameplay) {
  if (LostSave::holdsStart()) co_await Until([] { return !LostSave::holdsStart(); });
  // The last mini-game's frame may not have gone yet, and its timer would take the new one.
  if (type == SceneType::Minigame && scene != last) {
    CancelTimer("unload");
    if (Scenes::Find(scene)) co_await Scenes::Unload(scene);
  }
  // A scene cannot stand above another of its name: only the upper one could be told by it.
  const auto load = Scenes::Load(scene, scene == last ? LoadKind::kReplace : LoadKind::kOverlay);
  co_await load;
  if (load->failed()) {
    // The player stays where he is, but the boot scene is no place to stay.
    loading_ = {};
    if (last == AppLoader::kScene && type != SceneType::Lobby) LoadScene(SceneType::Lobby);
    co_return;
  }
  co_await Seconds(0.25);
  if (scene != last && Scenes::Find(last)) co_await Scenes::Unload(last);

  if (type == SceneType::Minigame) {
    for (WGManagerLoader* loader : Scenes::FindAll<WGManagerLoader>()) loader->KillYourself();
  }
  if (redirectToGameplay)
    MetaGame().LoadScene(SceneType::Game, false);
  else if (type == SceneType::Lobby &&
           MetaGame().GetSceneTypeFromSceneName(last) == SceneType::Minigame)
    MinigameLeft().Run();

  if (unloadAfterAsyncLoad) After(0.5f, "unload", unloadAfterAsyncLoad);
}
