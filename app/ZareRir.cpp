/*
 * Starts the game and reacts to the server. startApp runs the registered steps, then a routine
 * that posts ON_DEFERRED_READY and, 0.75 s later, fires the event for ready screens. A server
 * answer first runs UpdateData, which rereads the economy and settles the level generator version,
 * and then the component updates. The wanted version is cached in Prefs; the loaded one is kept
 * per world.
 */
#include "app/ZareRir.h"

#include "app/AppConfigs.h"
#include "app/GameTypes.h"
#include "app/LevelGenerator.h"
#include "app/NotificationCenter.h"
#include "app/behavior/GameplayBehavior.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/GameEcon.h"
#include "app/player/Deeds.h"
#include "app/player/Prefs.h"
#include "app/start/AppComponent.h"
#include "app/support/KnobsModel.h"
#include "app/timing/TrueTime.h"
#include "engine/data/Clock.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"

DESCRIBE(ZareRir, App) {}

static bool& deferredEventHasFired = PerWorld(false);
Event<>& ZareRir::DeferredGameUIReadyEvent = PerWorld();
Action& ZareRir::DeferredServerDataReady = PerWorld();
int& ZareRir::CurrentlyLoadedLevelGenVersion = PerWorld(-1);

WordGames::GameNames ZareRir::GetGameEnum(std::string_view name) {
  return GameTypes::Named(name).value_or(WordGames::GameNames::Lexomire);
}

const std::string& ZareRir::GamePathName() {
  return Configuration()->appConfig->gamePathName;
}

bool ZareRir::DeferredEventHasFired() {
  return deferredEventHasFired;
}

// ---- the start of the game ----

std::vector<const AppComponentType*> ZareRir::GameComponents() const {
  std::vector<const AppComponentType*> types;
  AppComponentType::Registered().ForEach(
      [&](const AppComponentType& type) { types.push_back(&type); });
  return types;
}

void ZareRir::startApp() {
  WordGames::currentGame = Game();
  // A second call still sets currentGame but stops here, so the steps, the routine and the launch
  // link run once for this app.
  if (std::exchange(appStarted, true)) return;
  // The economy comes first, so that the start steps already see the values of the knobs.
  getGameEcon()->ReadFromKnobs();
  GameStarts().Run();
  StartRoutine(AnnounceReady());
  After(3, "launch link", [] { LaunchLinkDue().Run(); });
}

// Screens refresh what depends on time and server, whether or not a server has answered. Only after
// the device was off they wait for it, or the day's windows would come by a day that is a guess.
Routine ZareRir::AnnounceReady() {
  constexpr int kFrames = 40;  // fewer on a slow phone, where the first screen stands before them
  // Forty frames at 60 a second take about 0.67 s. Once that and kTimeSlack have passed, a slow
  // phone leaves the loop early, but only if more than one scene has been loaded.
  const double due = Time::now() + kFrames / 60.0 + kTimeSlack;
  for (int frame = 0; frame < kFrames; ++frame) {
    co_await EndOfFrame();
    if (Time::now() > due && Scenes::loads() > 1) break;
  }
  if (Clock::isGuess()) co_await Until(TrueTime::IsKnown);
  NotificationCenter::DefaultCenter()->PostNotification(nullptr, ON_DEFERRED_READY);
  co_await Seconds(0.75);
  // Set before the event, so that a handler asking DeferredEventHasFired gets true.
  deferredEventHasFired = true;
  DeferredGameUIReadyEvent();
}

// ---- answers of the server ----

void ZareRir::OnServerUpdatedData() {
  UpdateData();
  if (std::exchange(initialServerCallDone, true))
    UpdateComponents();
  else
    InitialUpdateComponents();
}

void ZareRir::UpdateData() {
  NotificationCenter::DefaultCenter()->PostNotification(nullptr, ON_SERVER_DATA_SYNC);
  getGameEcon()->ReadFromKnobs();
  CheckLevelGenMode();
  After(0.5f, {}, [] { DeferredServerDataReady(); });
}

// ---- level generators ----

static bool PlaysInEnglish() {
  return MetaGame().GetCurrentLanguage() == "en";
}

void ZareRir::CheckLevelGenMode() {
  int version = DEFAULT_LEVEL_GEN_VERSION;
  const Deeds::TimePasses noDeed;
  const Json knobs = KnobsModel::getWordGameplayKnobs();
  if (knobs.Has(LEVEL_GEN_VERSION_KEY)) version = knobs[LEVEL_GEN_VERSION_KEY].Int();
  // Another language overrules the knobs. LevelGenVersionToUse has the same rule, and the two must
  // agree.
  if (!PlaysInEnglish()) version = 1;
  Prefs::SetInt(CACHED_LEVEL_GEN_VERSION_KEY, version);
  // The game looks at the version just stored.
  if (!Gameplay().UseNewLevelGen()) {
    version = 1;
    Prefs::SetInt(CACHED_LEVEL_GEN_VERSION_KEY, version);
  }

  version = SanitizeLevelGenVersion(version);
  // While no generator is loaded, only the preference changes. With 1 loaded and 2 wanted,
  // generator 2 is brought up.
  if (CurrentlyLoadedLevelGenVersion == -1 || CurrentlyLoadedLevelGenVersion == version) return;
  if (const LevelGenerator* generator = LevelGenerator::Find(version)) generator->bringUp();
  CurrentlyLoadedLevelGenVersion = version;
}

int ZareRir::LevelGenVersionToUse() {
  if (!PlaysInEnglish()) return 1;
  return SanitizeLevelGenVersion(
      Prefs::GetInt(CACHED_LEVEL_GEN_VERSION_KEY, DEFAULT_LEVEL_GEN_VERSION));
}

int ZareRir::SanitizeLevelGenVersion(int version) {
  const bool known = version >= MIN_LEVEL_GEN_VERSION && version <= MAX_LEVEL_GEN_VERSION;
  // 0 or 3 becomes 2, while 1 and 2 stay as they are.
  return known ? version : DEFAULT_LEVEL_GEN_VERSION;
}

void ZareRir::LanguageChanged() {
  CheckLevelGenMode();
}
