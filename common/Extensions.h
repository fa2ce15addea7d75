#pragma once
// Small verbs for scene objects that screens need again and again.

#include "engine/data/Geometry.h"
#include "engine/data/Names.h"
#include "engine/scene/Callback.h"

#include <initializer_list>

class Component;
class SceneObject;
class ScrollView;

// Not centred, unscaled, unturned: exactly where its parent is.
void ResetLocal(SceneObject* object);
// Nothing calls this yet. Turns it about its pivot until what was up before points there. `angle`
// turns it further.
void LookAt2D(SceneObject* object, Vec2 worldTarget, float angle = 0);

void DestroyChildren(SceneObject* parent);
// Nothing calls these yet.
void DestroyChildrenImmediate(SceneObject* parent);  // their last callbacks come at once
void SetActiveChildren(SceneObject* parent, bool active);
int GetChildCountRecursively(const SceneObject* parent);

// Both pass over what a template leaves out.
void SetShown(SceneObject* object, bool shown);
void SetShown(const Component* component, bool shown);
// Of several views in one place. Those that a template lacks are none.
void ShowOnly(const SceneObject* view, std::initializer_list<SceneObject*> views);

// Unless the component is gone by then.
void DelayedCallEndOfFrame(Component* owner, Action callback);

void ScrollToTop(ScrollView* view);
void ScrollToBottom(ScrollView* view);  // Nothing calls this yet.

enum class Anchor {
  none,
  topLeft,
  topCenter,
  topRight,
  centerLeft,
  centerCenter,
  centerRight,
  bottomLeft,
  bottomCenter,
  bottomRight
};
ENUM_NAMES(Anchor, none, topLeft, topCenter, topRight, centerLeft, centerCenter, centerRight,
           bottomLeft, bottomCenter, bottomRight)

// Hangs the object with its own edge or corner at that of its parent.
void SetUIAnchor(SceneObject* object, Anchor anchor);
// Layouts of old screens were made for these places. They leave the pivot alone.
void SetUIAnchor_WRONGLY(SceneObject* object, Anchor anchor);
