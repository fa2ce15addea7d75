#pragma once
// The manager of nearly all popups, in the lobby and in the game scene. Whenever the player arrives
// there or comes back to the app, it goes through StartPopups and queues what is due.

#include "app/SceneType.h"
#include "app/Steps.h"
#include "ui/windows/KVQWindow.h"
#include "ui/windows/KVQWindowManager.h"

class WGWindow : public KVQWindow {};

class WGWindowManager : public KVQWindowManager<WGWindowManager, WGWindow> {
 public:
  // `entry` tells the debug panel what set it off.
  void ShowAvailablePopups(bool fromMinimize, std::string_view entry);
  // The one that is due; true when it was shown. See HintTutorials.
  bool ShowHintTutorial();

  static Camera* GetCameraByTransform(const SceneObject* object);  // Nothing calls this yet.
  // Nothing calls this yet. Where the target stands for whoever shares a camera with `self`: all
  // share one screen.
  static Vec2 GetWorldPosInSelCamera(const SceneObject* self, const SceneObject* target);

  // ---- places for higher floors ----
  // Live events hold their own displays back while windows are up.
  static inline Lasting<Steps<bool>> WindowsChanged;
  // A link has brought the player, and leads to another scene in a moment.
  static inline Lasting<Question<bool>> IsLedOn{"WGWindowManager.IsLedOn"};
  // The word board answers with the event it raises once its level stands; none without a board.
  static inline Lasting<Question<Event<>*>> LevelStands{"WGWindowManager.LevelStands"};

  void OnPause(bool paused) override;
  void OnFocus(bool focused) override { OnPause(!focused); }

 protected:
  void InitKestrelSingleton() override;
  void WindowStateChanged(bool anyActiveOrQueuedWindows) override;

 private:
  void OnScreenChanged(SceneType type);
  void OnLevelStands();
  Routine WaitForGeneration();

  RoutineHandle waitingForGeneration_;
};
