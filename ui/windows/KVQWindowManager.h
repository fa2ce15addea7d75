#pragma once
// Shows windows one after another, over one background. Each kind of manager has its own queue and
// its own window component, by which it knows its windows, so several can live in one scene:
//
//   class LibraryWindow : public KVQWindow {};
//   class LibraryWindowManager : public KVQWindowManager<LibraryWindowManager, LibraryWindow> {};
//
// They describe themselves as DescribeWindowManager.h shows.
//
// A window is a template named after the component that makes it what it is, in the manager's
// folder of templates. Popups usually go through MetaGameBehavior::ShowPanelryMonolith, which finds
// the manager in charge (WindowRoutes.h).

#include "app/KestrelSingleton.h"
#include "app/behavior/WindowRoutes.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"

#include <map>
#include <string>
#include <string_view>
#include <vector>

class Camera;
class KVQWindow;
class KVQWindowSetting;
class MoldkitsFromFolder;
class WGWindowBackgroundHandler;
struct Notification;

using OnWindowOpenedEvent = Event<bool>;

// All that managers share whatever their type.
class WindowQueue : public WindowHost {
 public:
  static constexpr std::string_view Panelry_Monolith_Window_Close = "OnWGWindowClosed";

  Ref<MoldkitsFromFolder> moldkitsFromFolder;
  Ref<WGWindowBackgroundHandler> backgroundHandler;
  Event<> onWindowClosed;              // the window shown has left the queue
  OnWindowOpenedEvent onWindowOpened;  // true: nothing else is to be seen behind it

  // Queues the window: at the end, or (showNext) right behind the one shown. One that waits already
  // keeps its place. It becomes visible a moment later, so the caller can set it up. None, with an
  // error in the log, when there is no such window. A notice is not queued with the others, see
  // OneAtATime.h.
  template <class W>
  W* ShowPanelryMonolith(bool showNext = false) {
    return dynamic_cast<W*>(ShowWindow(TypeName<W>(), showNext));
  }
  template <class W>
  W* ShowNext() {
    return ShowPanelryMonolith<W>(true);
  }
  Component* ShowWindow(std::string_view window, bool showNext = false) override;
  // Runs when the windows that are queued now have closed; at once when there are none. What it
  // shows comes before those that have joined the queue since.
  void AfterThese(Action then);
  // Loads it, without showing it.
  template <class W>
  W* GetWindow() {
    return dynamic_cast<W*>(GetWindow(TypeName<W>()));
  }
  Component* GetWindow(std::string_view window);

  void CloseCurrentWindow();
  void CloseAllWindows();  // those that wait are never shown
  bool HasQueuedWindows() const { return GetActiveAndQueuedWindowCount() > 0; }
  int GetActiveAndQueuedWindowCount() const;
  SceneObject* CurrentWindow() const { return currentWindow_; }
  KVQWindowSetting* GetCurrentWindowSetting() const;
  virtual bool isInFront() const { return false; }  // that of fly-outs
  template <class W>
  bool ShowingWindow() const {
    return currentWindow_ && currentWindow_->name() == TypeName<W>();
  }

  // Called by name when any window of any manager closes.
  void OnWGWindowClosed(Notification& notification);

  // ---- for the debug panel, kept on test devices ----
  std::string DebugQueuedWindows() const;
  void AddOp(std::string_view info, std::string_view hexColor);
  void ClearOps();

  // Nothing calls these yet.
  static Camera* gameplayCamera();
  static Camera* monolithPopupCamera();  // that of the main popups
  const std::string& DebugOperations() const { return debugOps_; }

 protected:
  virtual Component* self() = 0;
  virtual const Type& myWindowType() const = 0;
  virtual void WindowStateChanged(bool anyActiveOrQueuedWindows) { (void)anyActiveOrQueuedWindows; }

  void ObserveWindows();

 private:
  struct Turn {  // of a window or an action
    Ref<SceneObject> window;
    Action action;
    int overlays;  // open when it was asked for
  };

  Component* Load(const Type& type);
  void Enqueue(SceneObject* window, bool showNext);
  Turn* Find(const SceneObject* window);
  bool IsBelow(const Turn& turn);
  bool FindNext();
  void ShowFirst();
  Routine PresentAfterLesson();
  void Present();
  void ActivateCurrent();
  void ShowNextOrRest();
  Routine ShowOnceInSight();
  void RunWhatIsNext();
  void DropDead();

  std::map<const Type*, Ref<Component>> windows_;  // loaded
  std::vector<Turn> queue_;                        // the window shown stays first until it closes
  Ref<SceneObject> currentWindow_;
  std::string debugOps_;
};

template <class T, class Window = KVQWindow>
class KVQWindowManager : public KestrelSingleton<T>, public WindowQueue {
 protected:
  // Overrides call it first.
  void InitKestrelSingleton() override { ObserveWindows(); }
  const Type& myWindowType() const override { return *Type::Of<Window>(); }

 private:
  Component* self() final { return this; }
};
