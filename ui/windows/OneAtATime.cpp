/*
 * Decides what is covered and whose turn it is, from two lists: the managers that have joined, and
 * the notices and bubbles in line, of which the front one has the turn. IsCovered weighs ads,
 * lessons, loading and the managers' queues; MustWait and Announce combine its answer with the
 * turn. Hiding and the back key ask the same managers which fly-out is up. The answers are worked
 * out afresh at each call, so whoever waits has to ask again.
 */
#include "ui/windows/OneAtATime.h"

#include "app/behavior/MetaGameBehavior.h"
#include "common/resources/MoldkitsFromFolder.h"
#include "economy/ads/ApplovinMaxPlugin.h"
#include "engine/scene/World.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/touch/BackKey.h"
#include "ui/overlay/OverlayScene.h"
#include "ui/windows/KVQWindow.h"
#include "ui/windows/KVQWindowSetting.h"
#include "ui/windows/WGWindowManager.h"
#include "ui/windows/backdrop/GameMaskOverlay.h"

#include <algorithm>

static std::vector<Ref<Component>>& managers = PerWorld();
// Of notices and bubbles; the first may be in sight.
static std::vector<Ref<SceneObject>>& turns = PerWorld();

// ---- what covers what ----

void OneAtATime::Join(Component* manager) {
  std::erase_if(managers, [](const Ref<Component>& one) { return !one; });
  managers.push_back(manager);
}

// A count of 1 is the shown window alone. With 2, another would follow it, perhaps one that leaves
// no room, so notices wait.
static bool LeavesRoom(const WindowQueue& queue) {
  const KVQWindowSetting* const setting = queue.GetCurrentWindowSetting();
  return setting && setting->leavesRoomForNotices && queue.GetActiveAndQueuedWindowCount() == 1;
}

static bool IsCoveredByWindows(const Scene* scene) {
  return std::ranges::any_of(managers, [scene](const Ref<Component>& manager) {
    if (!manager || !manager->object()->activeInTree()) return false;
    // Comes before the look at the queue: a hidden manager covers its own scene even with nothing
    // queued, but not the scene laid over it.
    if (OverlayScene::IsHidden(manager->object())) return manager->object()->scene() == scene;
    const auto& queue = dynamic_cast<const WindowQueue&>(*manager);
    // Fly-outs that are queued while none is up do not count as a cover yet.
    const bool waitsBelow = queue.isInFront() && !queue.CurrentWindow();
    return queue.HasQueuedWindows() && !waitsBelow && !LeavesRoom(queue);
  });
}

bool OneAtATime::IsInLesson() {
  const auto* const lesson = GameMaskOverlay::Instance();
  return lesson && lesson->overlayCanvas->visible();
}

bool OneAtATime::IsCovered(const SceneObject* thing) {
  const auto* const main = WGWindowManager::Instance();
  if (!thing && main) thing = main->object();
  // Must precede the checks below, or a lesson would cover its own parts and a window its own.
  if (thing && (thing->GetAbove<KVQWindow>() || thing->GetAbove<GameMaskOverlay>())) return false;
  const auto* const ads = ApplovinMaxPlugin::Instance();
  return (ads && ads->showingAd()) || IsInLesson() || MetaGame().IsLoadingScene() ||
         IsCoveredByWindows(thing ? thing->scene() : nullptr);
}

// ---- what is out of sight ----

// The queue whose fly-out is up; none for other managers.
static const WindowQueue* FlyoutsOf(const Ref<Component>& manager) {
  const auto* const queue = dynamic_cast<const WindowQueue*>(manager.get());
  const bool isUp = queue && queue->isInFront() && queue->CurrentWindow();
  return isUp && !OverlayScene::IsHidden(manager->object()) ? queue : nullptr;
}

static bool StandsInFront(const Ref<Component>& manager) {
  const WindowQueue* const flyouts = FlyoutsOf(manager);
  if (!flyouts) return false;
  const KVQWindowSetting* const setting = flyouts->GetCurrentWindowSetting();
  return !setting || setting->backgroundType != WGWindowBackgroundType::UNBLOCKED;
}

// False during a lesson, so with a fly-out up the fly-outs fade to 0 and the windows below return
// to 1.
static bool HasFlyoutInFront() {
  return !OneAtATime::IsInLesson() && std::ranges::any_of(managers, StandsInFront);
}

void OneAtATime::HideWhatIsBehind() {
  constexpr float kSeconds = 0.15f;
  const bool lesson = IsInLesson(), flyout = HasFlyoutInFront();
  for (const Ref<Component>& manager : managers) {
    const auto* const queue = dynamic_cast<const WindowQueue*>(manager.get());
    if (!queue || !queue->moldkitsFromFolder) continue;
    const float alpha = (queue->isInFront() ? lesson : flyout) ? 0 : 1;
    SceneObject* const windows = queue->moldkitsFromFolder->object();
    windows->GetOrAdd<FadeGroup>();
    Tween::KillAll(windows);  // the change that it is in
    Tween::Alpha(windows, alpha, kSeconds).InRealTime();
  }
}

// ---- the back key ----

// Also a small one that leaves the windows below in sight, if the key can close it.
static bool HearsBack(const Ref<Component>& manager) {
  if (StandsInFront(manager)) return true;
  const WindowQueue* const flyouts = FlyoutsOf(manager);
  const SceneObject* const flyout = flyouts ? flyouts->CurrentWindow() : nullptr;
  return flyout && flyout->activeInTree() && flyout->Get<KVQWindow>()->backButtonCanClose;
}

// While a fly-out hears it, those that have come behind it since do not, nor does the scene below.
static const bool keysPassBy = [] {
  // True makes the key skip the taker. The manager above the taker decides; a taker under none is
  // skipped if it is hidden or is an overlay scene itself.
  BackKey::passesBy = [](const Object* taker) {
    const auto* const component = dynamic_cast<const Component*>(taker);
    if (!component || OneAtATime::IsInLesson() || std::ranges::none_of(managers, HearsBack))
      return false;
    const SceneObject* const object = component->object();
    for (const Ref<Component>& manager : managers)
      if (manager && object->IsBelow(manager->object())) return !HearsBack(manager);
    return OverlayScene::IsHidden(object) || dynamic_cast<const OverlayScene*>(component);
  };
  return true;
}();

// ---- notices and bubbles ----

static bool HasTurn(const SceneObject* one) {
  // Destroyed ones go first, or a dead one in front would block the line for good. Null has the
  // turn only when nobody is in line.
  std::erase_if(turns, [](const Ref<SceneObject>& other) { return !other; });
  return turns.empty() || turns.front() == one;
}

bool OneAtATime::MustWait(const SceneObject* bubble) {
  return !HasTurn(bubble) || IsCovered();
}

void OneAtATime::Begin(SceneObject& bubble) {
  // Goes to the front, so a notice in sight loses its turn and Announce closes it. One already in
  // line keeps its place.
  if (!std::ranges::count(turns, Ref<SceneObject>(&bubble))) turns.insert(turns.begin(), &bubble);
}

void OneAtATime::End(SceneObject& bubble) {
  std::erase(turns, Ref<SceneObject>(&bubble));
}

Routine OneAtATime::Announce(Ref<SceneObject> notice) {
  constexpr float kToBeSetUp = 0.15f;
  // Asks about the parent, since IsCovered never finds anything within a window covered.
  const auto waits = [&notice] { return !HasTurn(notice) || IsCovered(notice->parent()); };
  if (std::ranges::count(turns, notice)) co_return;
  // Joins before the pause, so notices keep the order in which they were announced.
  turns.push_back(notice);
  co_await RealSeconds(kToBeSetUp);
  co_await While([&notice, &waits] { return notice && waits(); });
  if (notice) {
    notice->MoveToFront();
    notice->SetActive(true);
  }
  // Ends when the notice is destroyed, switched off or has to give way; only one still active
  // needs closing.
  co_await While([&notice, &waits] { return notice && notice->active() && !waits(); });
  if (notice && notice->active()) KVQWindow::CloseWindow(notice);
  std::erase(turns, notice);
}
