/*
 * Compares the object's rectangle with the visible screen in each late update, and fires an event
 * when the answer changes. Touching edges count as in view.
 */
#include "engine/ui/InView.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/Screen.h"

DESCRIBE(InView, Component) {
  FIELDS(seen, unseen);
}

void InView::OnLateUpdate() {
  const Rect own = object()->worldRect(), screen = Screen::visible();
  Become(own.x <= screen.x + screen.w && own.x + own.w >= screen.x &&
         own.y <= screen.y + screen.h && own.y + own.h >= screen.y);
}

void InView::Become(bool inView) {
  if (std::exchange(inView_, inView) != inView) (inView ? seen : unseen)();
}
