#pragma once
// Stands on the object of every window and ends it. A popup and whoever opened it may set this up
// before the window was ever seen; whoever closes a window does it through here:
//
//   KVQWindow::CloseWindow(object());
//
// Window managers find or add it; each has a subclass of its own, by which it knows its windows.

#include "engine/scene/Component.h"

class KVQWindowSetting;

class KVQWindow : public Component {
 public:
  bool postOnCloseNotification = true;  // tells the managers when the window is gone
  bool dontDestroyOnDisable = false;    // the closed window is kept, to be shown again
  bool tapToCloseOnAwake = false;       // a tap anywhere on the window closes it
  bool backButtonCanClose = true;
  bool closeWindowCalledBeforeDisable = false;
  Action Action_OnClose;         // runs once, when the window is gone
  void WhenClosed(Action then);  // the same, after what others have asked for

  // For a popup that hears of its end in OnDisabled: the player or somebody else has closed its
  // window, and what was to follow may come. Else the window goes with its scene or with the game.
  static bool WasClosed(const Component* popup);

  // At any moment, also while the window is being enabled. A second call while it leaves does
  // nothing.
  static void CloseWindow(SceneObject* window, bool setDestroyOnDisableState = false,
                          bool dontDestroyOnDisable = false);
  void CloseWindow();
  void HandleBackButtonClose() { CloseWindow(); }

  void Setup(const KVQWindowSetting* setting);  // may be none
  void SetupTapToClose();
  void DoOnCloseAction();
  // Tells the managers that the next window may come; once for each time it closes.
  void TellManagers();
  bool leaving() const { return leaving_; }  // closed, but not yet gone

  void OnCreated() override {
    if (tapToCloseOnAwake) SetupTapToClose();
  }
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  bool OnKey(const KeyPress& press);
  void Finish();

  bool leaving_ = false, told_ = false;
};
