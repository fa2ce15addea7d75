#pragma once
// What a component implements to be pressed, clicked, dragged, entered or scrolled over. An event
// goes to the nearest object that handles it, from the touchable graphic under the pointer upwards,
// and there to every component that does. The order of a tap is down, up, click; that of a drag is
// down, begin, drags, up, click (if the pressed object kept the drag), end.

#include "engine/data/Geometry.h"
#include "engine/scene/Object.h"

#include <vector>

class SceneObject;

// One finger, or the mouse. All places are on the screen, in design units.
class Pointer {
 public:
  int finger = 0;
  Vec2 position;
  Vec2 moved;      // since the event before
  Vec2 pressedAt;  // where it went down
  Vec2 scroll;     // of a wheel, in units to scroll; y grows upwards

  bool down() const { return down_; }
  bool dragging() const { return dragged_; }
  SceneObject* under() const { return under_; }      // the touchable object in front
  SceneObject* pressed() const { return pressed_; }  // that answers the press; none once it lost it
  // Not when the finger just goes on tapping, and has struck what came there meanwhile.
  bool meant() const { return meant_; }
  // Nor can the player have seen it: it came under his tapping finger less than half a second ago.
  bool unseen() const { return unseen_; }

 private:
  friend class Pointers;
  bool down_ = false, meant_ = true, unseen_ = false;
  Ref<SceneObject> under_, pressed_, clicked_, dragged_;
  Ref<SceneObject> start_;  // was under it when it went down, until it is known who drags
  std::vector<Ref<SceneObject>> entered_;
};

class PressHandler {
 public:
  virtual void OnPointerDown(const Pointer&) {}
  // Wherever the finger is by then. Comes early, with the finger still down, when another object
  // takes the drag.
  virtual void OnPointerUp(const Pointer&) {}

 protected:
  ~PressHandler() = default;
};

// Pressed and released on the same object.
class ClickHandler {
 public:
  virtual void OnPointerClick(const Pointer& pointer) = 0;

 protected:
  ~ClickHandler() = default;
};

// Keeps the drag wherever the finger goes.
class DragHandler {
 public:
  // Asked once the finger has left its place. Who answers false leaves the drag to handlers above;
  // when none of them wants it, the nearest has it all the same.
  virtual bool WantsDrag(const Pointer&) const { return true; }
  virtual void OnDragBegin(const Pointer&) {}
  virtual void OnDrag(const Pointer&) {}
  virtual void OnDragEnd(const Pointer&) {}

 protected:
  ~DragHandler() = default;
};

// Reaches every object around the pointer that handles it, also during the drag of another.
class HoverHandler {
 public:
  virtual void OnPointerEnter(const Pointer&) {}
  virtual void OnPointerExit(const Pointer&) {}

 protected:
  ~HoverHandler() = default;
};

class ScrollHandler {
 public:
  // False leaves it to the next one above.
  virtual bool OnPointerScroll(const Pointer& pointer) = 0;

 protected:
  ~ScrollHandler() = default;
};
