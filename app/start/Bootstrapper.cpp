/*
 * Chooses the scene that follows boot, and later leads to others for links and mini-games. LeadTo
 * holds a request back until UnlockSceneLoading has opened the gate. The routine Lead then waits
 * for levels and for any change under way, and either shows a scene that stands already or calls
 * LoadScene. The routine Load has MetaGame change the scene and then looks where the player has
 * arrived. A newer request replaces the one in leading_, while loading_ runs to its end and turns
 * others away.
 */
#include "app/start/Bootstrapper.h"

#include "app/App.h"
#include "app/AppConfigs.h"
#include "app/LevelGenerator.h"
#include "app/NotificationCenter.h"
#include "app/behavior/BehaviorHooks.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/CKeystash.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "app/player/WholePlayer.h"
#include "app/scenes/SceneDictator.h"
#include "app/scenes/WGManagerLoader.h"
#include "engine/scene/World.h"
#include "net/ServerHandler.h"

#include <algorithm>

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
  // A missing setting reads as 0, which differs from -1, so the settings are asked only once.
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
  // The presence of the key counts, not its text.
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
  SceneDictator::Instance()->OnSceneLoaded.Add(this, &Bootstrapper::OnArrival);
}

// Whoever is to speak first may not be part of this game.
void Bootstrapper::OnStart() {
  // The order of these two does not matter: a scene chosen before the gate opens is queued, and
  // one chosen after it is led to at once.
  if (!Type::Find("UserConsentManager")) UnlockSceneLoading();
  if (!Type::Find("DeeplinkDelegate")) HandleNoDeeplinkMinigame();
}

void Bootstrapper::UnlockSceneLoading() {
  canLoadScenes = true;
  // Emptied before it is called, so that a second unlock does not run the same load again.
  std::exchange(SceneLoadQueued, nullptr)();
}

void Bootstrapper::OnceUnlocked(Action load) {
  if (canLoadScenes)
    load();
  else
    SceneLoadQueued = std::move(load);
}

void Bootstrapper::HandleNoDeeplinkMinigame() {
  // hasHandled becomes true only when the load runs. Until then the queued load is the sign that a
  // scene was chosen, and the default must not replace it.
  if (hasHandled || SceneLoadQueued) return;
  // Mini-game 3 is resumed if the main game was never entered; with 0 saved, or after the main
  // game, it is the lobby.
  const bool resumes = CurrentMinigame() >= 1 && !HasEnteredMainGame();
  LeadTo(resumes ? SceneType::Minigame : SceneType::Lobby);
}

// ---- links ----

void Bootstrapper::HandleDeeplinkIntoMinigame(int minigame) {
  // With no mini-games configured the link counts as no link, and nothing about it is stored.
  if (App::Configuration()->minigamesConfig->minigames.empty()) return HandleNoDeeplinkMinigame();
  App::Player()->properties->InstalledFromMGDeeplink = true;
  SetCurrentMinigame(minigame);
  SetDeeplinkedWhichMinigame(minigame);
  LeadTo(SceneType::Minigame);
}

void Bootstrapper::LeadTo(SceneType scene) {
  OnceUnlocked(Action(this, [this, scene] {
    hasHandled = true;
    // Ends an earlier lead that is still waiting. A load it has already begun belongs to loading_
    // and goes on.
    StopRoutine(leading_);
    leading_ = StartRoutine(Lead(scene));
  }));
}

static Wait LevelsAreReady(const LevelGenerator& levels) {
  constexpr double kLongest = 15;  // seconds; then the lobby is better than nothing
  const double end = Time::realNow() + kLongest;
  levels.bringUp();
  // The wait also ends when the time is up, so the caller has to ask initialized() again.
  return Until([&levels, end] { return levels.initialized() || Time::realNow() > end; });
}

// In whatever theme.
static bool Stands(SceneType type) {
  const std::string name = MetaGame().GetSceneNameFromSceneType(type);
  return std::ranges::any_of(Scenes::all(), [&name](const Scene* scene) {
    // The "_" belongs to the comparison: "Game_Neon" stands for "Game", but "Gameplay" would not.
    return scene->name() == name || scene->name().starts_with(name + "_");
  });
}

Routine Bootstrapper::Lead(SceneType scene) {
  if (const auto* const levels = LevelGenerator::InUse(); levels && scene == SceneType::Game) {
    co_await LevelsAreReady(*levels);
    if (!levels->initialized()) scene = SceneType::Lobby;
  }
  // LoadScene drops a request made during a change, so the change has to be over first.
  co_await While([this] { return IsLoadingScene(); });
  // The mini-game scene is loaded even if it stands, for a link may have set another mini-game
  // under the same scene type.
  if (scene != SceneType::Minigame && Stands(scene))
    BehaviorHooks::Get().sceneWillShow.Run();
  else
    LoadScene(scene);
}

// ---- from scene to scene ----

void Bootstrapper::HandlePlayMinigame(int minigame) {
  if (IsLoadingScene()) return;
  SetCurrentMinigame(minigame);
  LoadScene(SceneType::Minigame);
}

void Bootstrapper::HandleLeaveMinigame(bool redirectToGameplay) {
  if (IsLoadingScene()) return;
  redirectToGameplay ? HandleDeeplinkMainGame() : LoadScene(SceneType::Lobby);
}

bool Bootstrapper::IsLoadingScene() const {
  return loading_.running() || MetaGame().IsLoadingScene();
}

void Bootstrapper::LoadScene(SceneType scene) {
  // From here IsLoadingScene is true, even while Load still waits for the save or the server and
  // MetaGame knows of nothing.
  if (!IsLoadingScene()) loading_ = StartRoutine(Load(scene));
}

static SceneType Standing() {
  const Scene* const scene = Scenes::active();
  return scene ? MetaGame().GetSceneTypeFromSceneName(scene->name()) : SceneType::Bootstrap;
}

// A newcomer may have played before, on this device or with a save that is gone. He should not see
// a beginner's game first, nor wait long when the server is slow.
static bool MayComeBack() {
  const ServerHandler* const server = ServerHandler::Instance();
  return server && server->InRequesting() && !App::Player()->IsKnownToServer();
}

static Wait NobodyComesBack() {
  constexpr double kPatience = 2;  // seconds
  const double end = Time::realNow() + kPatience;
  return Until([end] { return !MayComeBack() || Time::realNow() > end; });
}

Routine Bootstrapper::Load(SceneType scene) {
  // This wait has no time limit, unlike the one for the server below.
  if (WholePlayer::isAwaited) co_await Until([] { return !WholePlayer::isAwaited; });
  // Read before the change, because the fade and MinigameLeft both depend on where the player came
  // from.
  const SceneType last = Standing();
  if (last == SceneType::Bootstrap && MayComeBack()) co_await NobodyComesBack();
  MetaGame().LoadScene(scene, last == SceneType::Bootstrap);  // nothing is there yet to fade from
  co_await While([] { return MetaGame().IsLoadingScene(); });
  // Must come before the next check: while loading_ runs, LoadScene would drop the way out to the
  // lobby. A lobby that failed is not tried again, which could go on without end.
  loading_ = {};
  // After a failed load the player stays where he is, but the boot scene is no place to stay.
  if (Standing() == SceneType::Bootstrap && scene != SceneType::Lobby) LoadScene(SceneType::Lobby);
  if (Standing() == SceneType::Lobby && last == SceneType::Minigame) MinigameLeft().Run();
}

static void EndManagers() {
  for (WGManagerLoader* const loader : Scenes::FindAll<WGManagerLoader>()) loader->KillYourself();
}

void Bootstrapper::OnArrival(SceneType scene) {
  // They hear of the new scene first, and take what they show with them.
  if (Stands(SceneType::Minigame)) After(0, "managers", &EndManagers);
  // Once this is stored, HandleNoDeeplinkMinigame chooses the lobby even if a mini-game is saved.
  if ((scene != SceneType::Lobby && scene != SceneType::Game) || HasEnteredMainGame()) return;
  SetHasEnteredMainGame(true);
}
