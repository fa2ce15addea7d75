#pragma once
// The app of every word game: runs the game start, tells everyone when the game's screens are ready
// and when the server has answered, and settles which of the two level generators is in force.

#include "app/App.h"
#include "engine/data/Lasting.h"

class ZareRir : public App {
 public:
  static constexpr std::string_view ON_DEFERRED_READY = "OnDeferredReady";
  static constexpr std::string_view ON_SERVER_DATA_SYNC = "OnServerSync";
  static constexpr std::string_view CACHED_LEVEL_GEN_VERSION_KEY = "c_lgv";
  static constexpr std::string_view LEVEL_GEN_VERSION_KEY = "lgv";
  static constexpr int MIN_LEVEL_GEN_VERSION = 1;
  static constexpr int MAX_LEVEL_GEN_VERSION = 2;
  static constexpr int DEFAULT_LEVEL_GEN_VERSION = 2;

  static WordGames::GameNames GetGameEnum(std::string_view name);  // Lexomire for an unknown name
  static const std::string& GamePathName();

  // Once a run, when the first screens may show what is new; "OnDeferredReady" is posted 0.75 s
  // earlier.
  static Event<>& DeferredGameUIReadyEvent;
  static bool DeferredEventHasFired();
  static Action& DeferredServerDataReady;  // 0.5 s after every answer of the synchronisation

  // ---- level generators ----
  static void CheckLevelGenMode();
  static int LevelGenVersionToUse();
  static int SanitizeLevelGenVersion(int version);
  static void LanguageChanged();
  static int& CurrentlyLoadedLevelGenVersion;  // -1: none yet; each generator sets its own number

  // What higher floors do at the game start, before the first screen.
  static inline Lasting<Steps<>> GameStarts;
  // 3 s later: the link that brought the player here goes to the attribution service.
  static inline Lasting<Steps<>> LaunchLinkDue;

 protected:
  std::vector<const AppComponentType*> GameComponents() const override;
  void startApp() override;
  void OnServerUpdatedData() override;

 private:
  void UpdateData();
  Routine AnnounceReady();
};
