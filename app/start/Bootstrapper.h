#pragma once
// The gate between boot and the first real scene, and the way in and out of mini-games. The first
// scene is loaded when two have spoken: the deep link has said where to, and the consent flow has
// posted "UnlockSceneLoading". In a game without one of them, it goes on by itself. Later links
// lead out of whatever stands.

#include "app/KestrelSingleton.h"
#include "app/SceneType.h"
#include "app/Steps.h"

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

  // ---- the first scene ----
  void UnlockSceneLoading();
  void HandleNoDeeplinkMinigame();  // changes nothing later

  // ---- links and notifications, at any time; of several the last one counts ----
  void HandleDeeplinkIntoMinigame(int minigame);
  void HandleDeeplinkMainGame() { LeadTo(SceneType::Game); }
  // To a main scene that stands, by closing what lies over it.
  void LeadTo(SceneType scene);

  // ---- afterwards; dropped while a scene is changing ----
  void HandlePlayMinigame(int minigame);
  void HandleLeaveMinigame(bool redirectToGameplay);  // to the lobby, or on to the game
  void LoadScene(SceneType scene);
  bool IsLoadingScene() const;
  bool IsLeading() const { return leading_.running() || IsLoadingScene(); }  // to another one

  // Back in the lobby, coming from a mini-game.
  static inline Lasting<Steps<>> MinigameLeft;

  void OnStart() override;

 private:
  void InitKestrelSingleton() override;
  void OnceUnlocked(Action load);
  void OnArrival(SceneType scene);
  Routine Lead(SceneType scene);
  Routine Load(SceneType scene);

  Action SceneLoadQueued;      // the one load that waits for the gate
  bool canLoadScenes = false;  // the gate is open
  bool hasHandled = false;     // the first scene was chosen
  int _CurrentMinigame = -1;   // not read yet
  RoutineHandle leading_, loading_;
};
