/*
 * Shows windows one after another from queue_, in which a turn holds a window or an action, and
 * the overlay count at the time it was asked for. ShowWindow finds or copies a window and enqueues
 * it; ShowNextOrRest runs the actions that are due and passes the first window that may come to
 * ShowFirst, which presents it now or after a lesson. A shown window keeps its turn at the front
 * until its close notification erases it and brings the next. When no window may come, the
 * backgrounds close.
 */
#include "ui/windows/KVQWindowManager.h"

#include "app/NotificationCenter.h"
#include "app/behavior/GameplayBehavior.h"
#include "app/scenes/SceneDictator.h"
#include "app/support/CompanyDevices.h"
#include "common/resources/MoldkitsFromFolder.h"
#include "engine/data/Log.h"
#include "engine/scene/Value.h"
#include "engine/scene/World.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/Camera.h"
#include "engine/ui/controls/Button.h"
#include "ui/overlay/OverlayScene.h"
#include "ui/windows/KVQWindow.h"
#include "ui/windows/KVQWindowSetting.h"
#include "ui/windows/OneAtATime.h"
#include "ui/windows/StartPopups.h"
#include "ui/windows/WGWindowManager.h"

#include <algorithm>
#include <span>
#include <utility>

static constexpr std::string_view kColorScreen = "#F37CBE", kColorShowWindow = "#E973EE",
                                  kColorActivating = "#E9991D", kColorEnqueue = "#23D5F5",
                                  kColorOnWindowClosed = "#D7F377";

void WindowQueue::ObserveWindows() {
  ClearOps();
  OneAtATime::Join(self());
  // The queue moves on by this notification: without it the first window would be the last.
  NotificationCenter::DefaultCenter()->AddObserver(self(), Panelry_Monolith_Window_Close);
}

// ---- loading ----

static Component* FindContent(const SceneObject* window, const Type& type) {
  for (Component* component : window->components())
    if (Type::OfComponent(*component).Is(type)) return component;
  return nullptr;
}

// One of a derived type with a template of its own is another window.
static Component* FindLoaded(const SceneObject* window, const Type& type) {
  Component* const content = FindContent(window, type);
  if (!content) return nullptr;
  const Type& own = Type::OfComponent(*content);
  return &own == &type || window->name() != own.name() ? content : nullptr;
}

static bool IsLeaving(const SceneObject* window) {
  const auto* const own = window->Get<KVQWindow>();
  return own && own->leaving();
}

// One on its way out is gone for whoever wants it again, unless it is one that is kept.
static bool CanBeShown(SceneObject* window) {
  if (!IsLeaving(window)) return true;
  if (!window->Get<KVQWindow>()->dontDestroyOnDisable) return false;
  // A kept window that is still on its way out is switched off at once. That finishes its close
  // and clears its leaving state before it is shown anew.
  window->SetActive(false);
  return true;
}

Component* WindowQueue::Load(const Type& type) {
  Ref<Component>& known = windows_[&type];
  // A destroyed window leaves this reference empty and a leaving one may be refused; the search
  // then goes on among the children, and ends with a new copy.
  if (known && CanBeShown(known->object())) return known;
  if (!moldkitsFromFolder) return nullptr;
  for (SceneObject* child : moldkitsFromFolder->object()->children())
    if (Component* const found = FindLoaded(child, type); found && CanBeShown(child))
      return known = found;
  SceneObject* const copy = moldkitsFromFolder->CopyByType("KVQWindowManager", type.name(), false);
  return known = copy ? FindContent(copy, type) : nullptr;
}

Component* WindowQueue::GetWindow(std::string_view window) {
  const Type* const type = Type::Find(window);
  Component* const content = type ? Load(*type) : nullptr;
  if (!content) {
    Log::Error("KVQWindowManager: Could Not GetWindow for type ", window, "!!");
    return nullptr;
  }
  SceneObject* const object = content->object();
  const Type& mine = myWindowType();
  auto* const found = object->Get<KVQWindow>();
  // The exact type counts, because OnWGWindowClosed compares senders in the same way. With another
  // type the queue would ignore the window's close and wait on.
  if (found && &Type::OfComponent(*found) == &mine) return content;

  Component* const own = object->Add(mine);
  if (found) {
    Log::Warning(object->name(), " had a ", Type::OfComponent(*found).name(), " instead of a ",
                 mine.name());
    Type::Of<KVQWindow>()->CopyFields(*found, *own, {});
    // Buttons that the template wired to the old one would do nothing any more.
    const Action close(own, [object] { KVQWindow::CloseWindow(object); });
    for (Button* const button : object->GetAllBelow<Button>(true)) {
      // The listeners are written out before and after the old component is removed. If the two
      // texts differ, the button was wired to it and gets the new close action; other buttons stay
      // as they are.
      const std::string wired = NamedListener::Write(&button->clicked);
      button->clicked.Remove(found);
      if (NamedListener::Write(&button->clicked) != wired) button->clicked.Add(close);
    }
    SceneObject::Destroy(found);
  }
  return content;
}

// ---- the queue ----

Component* WindowQueue::ShowWindow(std::string_view window, bool showNext) {
  if (StartPopups::HasLedHere(window)) return nullptr;
  Component* const content = GetWindow(window);
  if (!content) {
    Log::Error("KVQWindowManager: Could Not ShowPanelryMonolith for type ", window, "!!");
    return nullptr;
  }
  if (const auto* const setting = content->Get<KVQWindowSetting>(); setting && setting->isNotice) {
    // A notice takes no turn in the queue and isn't made currentWindow_.
    self()->StartRoutine(OneAtATime::Announce(content->object()));
    return content;
  }
  Enqueue(content->object(), showNext);
  // With a window up, its close brings the next one; an idle queue has to be started here.
  if (!currentWindow_) {
    ShowNextOrRest();
    WindowStateChanged(true);
  }
  return content;
}

void WindowQueue::Enqueue(SceneObject* window, bool showNext) {
  DropDead();
  const Turn turn{.window = window, .overlays = OverlayScene::Count()};
  // One that is shown again by what its closing set off has its second turn to come.
  if (Turn* const known = Find(window); known && !IsLeaving(window)) {
    known->overlays = std::max(known->overlays, turn.overlays);  // a scene above asks for it, too
    return;
  }
  if (showNext) {
    // The shown window keeps the front. With A shown and B waiting, C goes in between: A, C, B.
    // With nothing shown, C goes before B.
    queue_.insert(queue_.begin() + (currentWindow_ ? 1 : 0), turn);
  } else {
    AddOp("enqueueing " + window->name(), kColorEnqueue);
    queue_.push_back(turn);
  }
}

WindowQueue::Turn* WindowQueue::Find(const SceneObject* window) {
  const auto found =
      std::ranges::find(queue_, window, [](const Turn& turn) { return turn.window.get(); });
  return found == queue_.end() ? nullptr : &*found;
}

void WindowQueue::DropDead() {
  // A turn with an action has no window either, and must stay.
  std::erase_if(queue_, [](const Turn& turn) { return !turn.window && !turn.action; });
}

// Another scene lies over the one that it was asked for in, or is on its way.
bool WindowQueue::IsBelow(const Turn& turn) {
  // A turn asked for at a count of 0 is held back while the count is 1, and may come when it is 0
  // again.
  return turn.overlays < OverlayScene::Count() || OverlayScene::IsHidden(self()->object());
}

// Puts the first of those that may come now in front of the others.
bool WindowQueue::FindNext() {
  const auto next =
      std::ranges::find_if(queue_, [this](const Turn& turn) { return !IsBelow(turn); });
  if (next == queue_.end()) return false;
  // The others keep their order: if A is held back and B may come, A, B, C becomes B, A, C.
  std::rotate(queue_.begin(), next, next + 1);
  return true;
}

// The player is picking a letter, or learns something that a fly-out would cover.
static bool HasToWait(const WindowQueue& queue) {
  return Gameplay().IsPickerHintActivated() || (queue.isInFront() && OneAtATime::IsInLesson());
}

void WindowQueue::ShowFirst() {
  AddOp("show window...", kColorShowWindow);
  // Set even if the window has to wait for a lesson, so that windows asked for meanwhile line up
  // behind it and don't start a show of their own.
  currentWindow_ = queue_.front().window;
  if (HasToWait(*this))
    self()->StartRoutine(PresentAfterLesson());
  else
    Present();
}

Routine WindowQueue::PresentAfterLesson() {
  constexpr float kToSeeTheLetter = 1;
  const Ref<SceneObject> waiting = currentWindow_;
  // Asked again after the pause, as another hint or lesson may have begun in that second.
  while (HasToWait(*this)) {
    const bool picks = Gameplay().IsPickerHintActivated();
    co_await While([this] { return HasToWait(*this); });
    if (picks) co_await RealSeconds(kToSeeTheLetter);
  }
  if (waiting != currentWindow_) co_return;  // closed meanwhile
  currentWindow_ = nullptr;                  // by now another scene may lie over this one
  // The window's turn is still in the queue, so the choice is made afresh and can fall on it
  // again.
  ShowNextOrRest();
}

// The background and those who listen hear of the window at once; it appears a moment later, when
// its caller has set it up and the one before has made room.
void WindowQueue::Present() {
  constexpr float kUntilVisible = 0.15f;
  Tween::Delay(self(), kUntilVisible, Action(self(), [this] { ActivateCurrent(); })).InRealTime();

  const KVQWindowSetting* const setting = GetCurrentWindowSetting();
  currentWindow_->Get<KVQWindow>()->Setup(setting);
  AddOp("activating " + currentWindow_->name(), kColorActivating);
  using enum WGWindowBackgroundType;
  // Listeners get true for the two exclusive backgrounds, and false for others or without a
  // setting.
  onWindowOpened(setting && (setting->backgroundType == EXCLUSIVE ||
                             setting->backgroundType == BLUR_EXCLUSIVE));
  if (backgroundHandler) backgroundHandler->HandleWindowShowing(setting);
  if (isInFront()) OneAtATime::HideWhatIsBehind();
}

void WindowQueue::ActivateCurrent() {
  if (currentWindow_) {
    currentWindow_->SetActive(true);
  } else if (!queue_.empty()) {
    ShowNextOrRest();  // somebody destroyed it before it appeared
  }
}

void WindowQueue::AfterThese(Action then) {
  DropDead();
  // With nothing queued the action runs at once; otherwise it waits for its turn like a window,
  // and a scene above holds it back, too.
  if (queue_.empty()) return then();
  queue_.push_back({.action = std::move(then), .overlays = OverlayScene::Count()});
}

void WindowQueue::RunWhatIsNext() {
  while (!currentWindow_ && FindNext() && queue_.front().action) {
    // The queue is emptied before the action runs, so what the action shows comes before those
    // that waited. If B and C wait behind an action that shows D, the result is D, B, C.
    const std::vector<Turn> turns = std::exchange(queue_, {});
    Guard::Call(turns.front().action);
    // One of them that the action has shown comes once.
    for (const Turn& later : std::span(turns).subspan(1))
      if (later.action || !Find(later.window)) queue_.push_back(later);
  }
}

void WindowQueue::ShowNextOrRest() {
  DropDead();
  RunWhatIsNext();
  // An action may have shown a window, and that has been presented already.
  if (currentWindow_) return;
  if (FindNext()) return ShowFirst();
  // Turns that are left over here belong below another scene; a routine waits until one of them
  // may come.
  if (queue_.empty())
    WindowStateChanged(false);
  else
    self()->StartRoutine(ShowOnceInSight());
  if (backgroundHandler) backgroundHandler->CloseBackgrounds();
  if (isInFront()) OneAtATime::HideWhatIsBehind();
}

Routine WindowQueue::ShowOnceInSight() {
  co_await Until([this] { return currentWindow_ || queue_.empty() || FindNext(); });
  // Several of these routines may be waiting. When one has brought a window, the others find it
  // here and end.
  if (!currentWindow_ && !queue_.empty()) ShowNextOrRest();
}

void WindowQueue::OnWGWindowClosed(Notification& notification) {
  const SceneObject* closed = nullptr;
  if (const auto* const sender = dynamic_cast<Component*>(notification.sender.get())) {
    // Each manager's windows have a type of their own, so the closes of other managers' windows
    // are passed over.
    if (&Type::OfComponent(*sender) != &myWindowType()) return;
    closed = sender->object();
  } else if (!currentWindow_) {
    // Some window was destroyed and cannot tell which one it was: ours is missing.
    closed = static_cast<SceneObject*>(currentWindow_.remains());
  }
  // Compared by what remains, as the reference itself reads as empty once its window is destroyed.
  const auto place = std::ranges::find_if(
      queue_, [&](const Turn& turn) { return closed && turn.window.remains() == closed; });
  // A closed window without a turn, such as a notice or one that CloseAllWindows has dropped, ends
  // here.
  if (place == queue_.end()) return;

  AddOp("window closed " + closed->name(), kColorOnWindowClosed);
  // Takes the first turn alone: a window that its own close action has queued again keeps its
  // second one.
  queue_.erase(place);
  if (currentWindow_.remains() == closed) {
    // Cleared before the listeners hear of it, so a window that one of them shows can start at
    // once; the check below then leaves it in place.
    currentWindow_ = nullptr;
    onWindowClosed();
  }
  if (!currentWindow_) ShowNextOrRest();
}

void WindowQueue::CloseCurrentWindow() {
  KVQWindow::CloseWindow(currentWindow_);
}

// What the closing window sets off may open another one, so it comes last.
void WindowQueue::CloseAllWindows() {
  queue_.clear();
  const Ref<SceneObject> shown = std::exchange(currentWindow_, nullptr);
  // The queue is empty and nothing is current, so this reports the rest state and closes the
  // backgrounds. A window opened by the close below then starts from a fresh queue.
  ShowNextOrRest();
  KVQWindow::CloseWindow(shown);
}

int WindowQueue::GetActiveAndQueuedWindowCount() const {
  // The shown window counts as well, since its turn stays in the queue; actions don't.
  return static_cast<int>(
      std::ranges::count_if(queue_, [](const Turn& turn) { return bool(turn.window); }));
}

KVQWindowSetting* WindowQueue::GetCurrentWindowSetting() const {
  return currentWindow_ ? currentWindow_->Get<KVQWindowSetting>() : nullptr;
}

// ---- cameras ----

Camera* WindowQueue::gameplayCamera() {
  // The tagged camera comes first; without one, the first camera found has to do.
  SceneObject* const main = Scenes::FindTagged("MainCamera");
  Camera* const camera = main ? main->Get<Camera>() : nullptr;
  return camera ? camera : Scenes::FindFirst<Camera>();
}

Camera* WindowQueue::monolithPopupCamera() {
  // Looks below the WGWindowManager, whichever manager's queue this is.
  const auto* const manager = WGWindowManager::Instance();
  return manager ? manager->object()->GetBelow<Camera>() : nullptr;
}

// ---- for the debug panel ----

std::string WindowQueue::DebugQueuedWindows() const {
  if (!CompanyDevices::CompanyDevice()) return "";
  std::string names;
  for (const Turn& turn : queue_)
    if (turn.window) names += turn.window->name() + "\n";
  return Concat("<color=", kColorScreen,
                ">Current Screen Id: ", SceneDictator::GetActiveSceneType(), "</color>\n ",
                "KVQWindowManager Queued Windows:<color=#B5DB11>\n", names, "</color>", debugOps_,
                "\n\n\n</size>{end of log}\n\n\n");
}

void WindowQueue::AddOp(std::string_view info, std::string_view hexColor) {
  // The text grows with each operation until ClearOps, so it is gathered on company devices alone.
  if (CompanyDevices::CompanyDevice())
    debugOps_ += Concat("\n<color=", hexColor, ">", float(Time::realNow()), ": ", info, "</color>");
}

void WindowQueue::ClearOps() {
  debugOps_ = "\n-= operations history =-<size=9>";
}
