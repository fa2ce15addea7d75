/*
 * Places, turns, shows and destroys scene objects. The functions that destroy or switch the
 * children of an object walk over a copy of its list, because those calls may change the original.
 * SetShown and ShowOnly skip null objects; the others need a real one.
 */
#include "common/Extensions.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/controls/ScrollView.h"

#include <cmath>
#include <numbers>

void ResetLocal(SceneObject* object) {
  object->SetPosition({});
  object->SetRotation(0);
  object->SetScale(1);
}

void LookAt2D(SceneObject* object, Vec2 worldTarget, float angle) {
  const SceneObject* const parent = object->parent();
  // The position of an object is relative to its parent, so the target is brought into the same
  // space before the two are subtracted.
  const Vec2 way = (parent ? parent->FromWorld(worldTarget) : worldTarget) - object->position();
  const float toTarget = std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>;
  // atan2 measures from the x axis, while an unturned object counts as pointing up. A target
  // straight above gives 90 - 90 = 0, one to the right 0 - 90 = -90.
  object->SetRotation(toTarget - 90 + angle);
}

void DestroyChildren(SceneObject* parent) {
  const std::vector<SceneObject*> children = parent->children();  // the list changes as they go
  for (SceneObject* child : children) child->Destroy();
}

void DestroyChildrenImmediate(SceneObject* parent) {
  const std::vector<SceneObject*> children = parent->children();
  for (SceneObject* child : children) child->DestroyNow();
}

void SetActiveChildren(SceneObject* parent, bool active) {
  const std::vector<SceneObject*> children = parent->children();
  for (SceneObject* child : children) child->SetActive(active);
}

int GetChildCountRecursively(const SceneObject* parent) {
  int count = 0;
  for (const SceneObject* child : parent->children()) count += 1 + GetChildCountRecursively(child);
  return count;
}

void SetShown(SceneObject* object, bool shown) {
  if (object) object->SetActive(shown);
}

void SetShown(const Component* component, bool shown) {
  if (component) component->object()->SetActive(shown);
}

// A null `view` matches none of the others and so hides them all.
void ShowOnly(const SceneObject* view, std::initializer_list<SceneObject*> views) {
  for (SceneObject* const one : views)
    if (one) one->SetActive(one == view);
}

// The callback is taken by value, so the coroutine keeps its own until the frame ends; a reference
// could dangle by then.
static Routine AtEndOfFrame(Action callback) {
  co_await EndOfFrame();
  callback();
}

void DelayedCallEndOfFrame(Component* owner, Action callback) {
  owner->StartRoutine(AtEndOfFrame(std::move(callback)));
}

void ScrollToTop(ScrollView* view) {
  view->SetPosition({0, 1});
}
void ScrollToBottom(ScrollView* view) {
  view->SetPosition({0, 0});
}

void SetUIAnchor(SceneObject* object, Anchor anchor) {
  if (anchor == Anchor::none) return;
  const int place = static_cast<int>(anchor) - 1;  // row by row from the upper left
  // centerRight is 6, so its place is 5: column 2 and row 1, which gives (1, 0.5). The row needs
  // the integer division before the cast.
  const Vec2 point{float(place % 3) / 2, 1 - float(place / 3) / 2};
  object->SetAnchor(point);
  object->SetPivot(point);
}

void SetUIAnchor_WRONGLY(SceneObject* object, Anchor anchor) {
  static constexpr Vec2 kPoints[] = {{0, 1},    {0.5f, 1}, {1, 1},    {0, 0.5f}, {0.5f, 0.5f},
                                     {0.5f, 1}, {0, 0},    {0, 0.5f}, {0, 1}};
  if (anchor != Anchor::none) object->SetAnchor(kPoints[static_cast<int>(anchor) - 1]);
}
