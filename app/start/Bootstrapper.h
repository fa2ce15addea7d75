#pragma once
// The gate between boot and the first real scene, and the way in and out of mini-games. The first
// scene is loaded when two have spoken: the deep link has said where to, and the consent flow has
// posted "UnlockSceneLoading". In a game without one of them, it goes on by itself.

#include "app/KestrelSingleton.h"
#include "app/SceneType.h"
#include "app/Steps.h"

#include <string>

class Bootstrapper : public KestrelSingleton<Bootstrapper> {
 public:
  // ---- mini-games ----
  int CurrentMinigame();  // 0: none
  void SetCurrentMinigame(int minigame);
  static bool HasEnteredMainGame();
  static void SetHasEnteredMainGame(bool entered);
  static int DeeplinkedWhichMinigame();  // -1: none
  static void SetDeeplinkedWhichMinigame(int minigame);
  static bool DeeplinkConsumed();
  static void SetDeeplinkConsumed(bool consumed);

  // ---- the first scene; later calls change nothing ----
  void UnlockSceneLoading();
  void HandleNoDeeplinkMinigame();
  void HandleDeeplinkIntoMinigame(int minigame);
  void HandleDeeplinkMainGame();

  // ---- afterwards ----
  void HandlePlayMinigame(int minigame);
  void HandleLeaveMinigame(bool redirectToGameplay);  // to the lobby, or on to the game
  void UnloadMinigameScene();
  // Dropped while another load is under way.
  void LoadScene(SceneType scene, bool redirectToGameplay = false);
  bool IsLoadingScene() const { return loading_.running(); }

  // Back in the lobby, coming from a mini-game.
  static Steps<>& MinigameLeft();

  void OnStart() override;

 protected:
  void InitKestrelSingleton() override;

 private:
  void OnceUnlocked(Action load);
  Routine LoadLinkedMinigame();
  Routine LoadGameOnceLevelsAreReady();
  void RememberLobby(SceneType scene);
  Routine Load(std::string scene, std::string last, SceneType type, bool redirectToGameplay);

  Action SceneLoadQueued;       // the one load that waits for the gate
  Action unloadAfterAsyncLoad;  // half a second after the next load
  bool canLoadScenes = false;   // the gate is open
  bool hasHandled = false;      // the first scene was chosen
  int _CurrentMinigame = -1;    // not read yet
  RoutineHandle loading_;
};
