#pragma once
// Brings the screens of raids and attacks behind a game's curtains, in a scene over the living one
// (ui/overlay), and closes that scene when the last of them is left. Each game derives its own,
// which moves the curtains and stands on the root of its Scenes/RaidAttack.

#include "app/KestrelSingleton.h"
#include "features/raids/RaidAttackNotifyController.h"
#include "ui/overlay/OverlayScene.h"

// Each of these screens is one. A raid or an attack was won: there is no way out before it is over.
class RaidAttackScreen {
 public:
  virtual bool over() const = 0;  // or there is nothing to strike

 protected:
  ~RaidAttackScreen() = default;
};

class RaidAttackHost : public KestrelSingleton<RaidAttackHost> {
 public:
  // T from the template of that name. False when there is no scene for it, so that none will be
  // unloaded either: then it is the caller's turn.
  template <class T>
  static bool ShowScreen(RaidAttackActionType type) {
    return Show(type, [](OverlayScene& scene) { return scene.ShowScreen<T>() != nullptr; });
  }
  void BackButtonPressed();
  void ShowConnectionRequired();

 protected:
  using MakeScreen = bool (*)(OverlayScene& scene);  // false when there is no such screen

  OverlayScene& Overlay() const { return *Get<OverlayScene>(); }

  // ---- the game's curtains ----
  // They close with a sign of what comes, and open on it.
  virtual void Announce(RaidAttackActionType type, MakeScreen make) = 0;
  // They close, open again once `unseen` has run behind them, and then `then` runs.
  virtual void Change(Action unseen, Action then) = 0;
  virtual bool AreCurtainsMoving() const = 0;

  virtual void DropScreen();  // behind them
  virtual void Exit();

  void InitKestrelSingleton() override;

 private:
  static bool Show(RaidAttackActionType type, MakeScreen make);
  void OnBackKey();
};
