/*
 * Takes a window through its end. CloseWindow marks it as leaving and either starts its transition
 * off the screen or deactivates it. OnDisabled then calls Finish, which gives back the keys, runs
 * Action_OnClose, tells the managers and destroys the object unless it is to be kept.
 */
#include "ui/windows/KVQWindow.h"

#include "app/NotificationCenter.h"
#include "engine/data/Log.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/touch/Input.h"
#include "ui/overlay/OverlayScene.h"
#include "ui/windows/KVQWindowManager.h"
#include "ui/windows/KVQWindowSetting.h"
#include "ui/windows/moves/WindowTransitionTween.h"

#include <utility>

DESCRIBE(KVQWindow, Component) {
  FIELDS(postOnCloseNotification, dontDestroyOnDisable, tapToCloseOnAwake, backButtonCanClose);
  Function("CloseWindow", static_cast<void (KVQWindow::*)()>(&KVQWindow::CloseWindow));
}

DESCRIBE(KVQWindowSetting, Component) {
  FIELDS(backgroundType, backButtonCanClose, isNotice, leavesRoomForNotices);
}

// ---- opening ----

void KVQWindow::Setup(const KVQWindowSetting* setting) {
  if (setting) backButtonCanClose = setting->backButtonCanClose;
  if (backButtonCanClose) Input::TakeKeys(this, {this, &KVQWindow::OnKey});
}

void KVQWindow::SetupTapToClose() {
  auto* const image = GetOrAdd<Image>();
  // Invisible, but it takes the touches for the button.
  image->SetColor({1, 1, 1, 0});
  image->SetTouch(true);
  GetOrAdd<Button>()->clicked.Add(this, [this] { CloseWindow(); });
}

void KVQWindow::OnEnabled() {
  closeWindowCalledBeforeDisable = false;
}

// The key is for a window that the player sees. A second press, while one window leaves and the
// next has not come, closes neither that nor the screen below.
bool KVQWindow::OnKey(const KeyPress& press) {
  if (press.key != "Back" || OverlayScene::IsHidden(object())) return false;
  if (object()->activeInTree()) HandleBackButtonClose();
  return true;
}

// ---- closing ----

void KVQWindow::CloseWindow() {
  CloseWindow(object());
}

void KVQWindow::CloseWindow(SceneObject* window, bool setDestroyOnDisableState,
                            bool dontDestroyOnDisable) {
  if (!window || !window->alive()) return;
  if (auto* const own = window->Get<KVQWindow>()) {
    if (setDestroyOnDisableState) own->dontDestroyOnDisable = dontDestroyOnDisable;
    if (own->leaving_) return;
    // Set before anything else happens, so that a second call in the meantime returns above.
    own->leaving_ = own->closeWindowCalledBeforeDisable = true;
    // It has not appeared yet, or closes itself in the midst of that: this will not be disabled.
    if (!own->running()) {
      window->SetActive(false);
      return own->Finish();
    }
  } else {
    Log::Warning(window->name(), " does not have an KVQWindow (or derived) component!");
  }
  auto* const transition = window->Get<WindowTransitionTween>();
  if (transition && transition->running()) {
    transition->TweenOffScreenAndDisable();
  } else {
    window->SetActive(false);
  }
}

void KVQWindow::OnDisabled() {
  if (!closeWindowCalledBeforeDisable)
    Log::Warning("KVQWindow::CloseWindow(Propnode) Not Called! on ", name());
  // Also for a window that went without CloseWindow: a close called from its own action then does
  // nothing.
  leaving_ = true;
  Finish();
}

void KVQWindow::Finish() {
  Input::LeaveKeys(this);
  // Runs before the managers are told: a window that it shows with showNext is queued right behind
  // this one, and so comes before those that waited longer.
  DoOnCloseAction();
  TellManagers();
  // A kept window can be shown again, and its next close must count as a new one.
  leaving_ = told_ = false;
  if (!dontDestroyOnDisable) object()->Destroy();
}

void KVQWindow::WhenClosed(Action then) {
  // Calls nest: after WhenClosed(a) and WhenClosed(b), the action runs a, then b.
  Action_OnClose = [before = Action_OnClose, then] {
    Guard::Call(before);
    then();
  };
}

bool KVQWindow::WasClosed(const Component* popup) {
  const auto* const own = popup->Get<KVQWindow>();
  return own && !World::quitting() &&
         (own->closeWindowCalledBeforeDisable || !own->object()->active());
}

void KVQWindow::DoOnCloseAction() {
  // Taken out before it runs, so it can't run twice and may itself set an action for the next
  // close.
  const Action close = std::exchange(Action_OnClose, {});
  if (!World::quitting()) Guard::Call(close);  // there is nowhere left to go
}

void KVQWindow::TellManagers() {
  // If TellManagers was called before the window is gone, Finish doesn't post a second time.
  if (!postOnCloseNotification || std::exchange(told_, true)) return;
  NotificationCenter::DefaultCenter()->PostNotification(this,
                                                        WindowQueue::Panelry_Monolith_Window_Close);
}
