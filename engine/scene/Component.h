#pragma once
// A behaviour or a visible part of a scene object. Derive, override the callbacks you need, and
// describe the type in its .cpp (see Type.h) if templates, names or notices should reach it.
//
// Order: OnCreated and OnEnabled run inside the call that adds the component or copies its
// template (fields already filled), if the object is active in the tree, else at its first
// activation. OnStart runs once, before the first update and never inside that call: so callers may
// set the object up in between, and OnStart reads what they set. A caller may even have set up an
// inactive object before OnCreated: OnCreated and OnEnabled must not undo that. Of a whole tree or
// scene all are created before the first is enabled. OnDestroyed follows only where OnCreated ran.

#include "engine/data/Geometry.h"
#include "engine/scene/Callback.h"
#include "engine/scene/Routine.h"

#include <string>
#include <string_view>
#include <vector>

class SceneObject;
class Type;

// What components hold and take most. A header that only names one needs no more of it.
class Button;
class Canvas;
class ClipPlayer;
class FadeGroup;
class Graphic;
class Grid;
class Image;
class Json;
class Label;
class Line;
class Particles;
class RecyclingList;
class ScrollView;
class Slider;
class TextField;
class TextureImage;
class Toggle;
class Trail;
struct KeyPress;

class Component : public Object {
 public:
  SceneObject* object() const { return object_; }
  const std::string& name() const;  // the object's
  bool enabled() const { return enabled_; }
  // Switched off, a component gets no updates; its routines and timers go on.
  void SetEnabled(bool enabled);
  // Enabled, and its object active in the tree.
  bool running() const { return enabledCalled_; }

  // Routines run at once up to their first wait and end when this object is deactivated or
  // destroyed. Started on an inactive object, nothing runs but one log line.
  RoutineHandle StartRoutine(Routine routine);
  void StopRoutine(const RoutineHandle& routine);
  void StopAllRoutines();

  // Timers count game time, go on while the object is inactive and end with this component. One of
  // the same name replaces the former; an empty name is none.
  void After(float seconds, std::string_view timer, Action action);
  void Every(float seconds, std::string_view timer, Action action);  // first after `seconds`
  void CancelTimer(std::string_view timer);
  void CancelTimers();
  bool HasTimer(std::string_view timer) const;

  // Shortcuts to the object's components.
  template <class T>
  T* Get() const;
  template <class T>
  T* GetOrAdd() const;

  // ---- callbacks, called by the engine only ----
  virtual void OnCreated() {}
  virtual void OnEnabled() {}
  virtual void OnStart() {}
  // The default of the next four says "never call me again", so only overriders cost time. Do not
  // call the base from an override.
  virtual void OnUpdate() { wants_ &= ~kUpdate; }
  virtual void OnLateUpdate() { wants_ &= ~kLateUpdate; }
  virtual void OnFixedStep() { wants_ &= ~kFixedStep; }
  // The object's own rectangle has another size than at OnStart or at the last call.
  virtual void OnResized() { wants_ &= ~kResized; }
  virtual void OnDisabled() {}
  virtual void OnDestroyed() {}
  virtual void OnPause(bool paused) { (void)paused; }
  virtual void OnFocus(bool focused) { (void)focused; }
  virtual void OnQuit() { OnPause(true); }  // who closes the game leaves it

 protected:
  // Components start in ascending order within one frame; most leave it at 0.
  virtual int startOrder() const { return 0; }

 private:
  friend class SceneObject;
  friend class World;
  friend class Routines;
  enum Wants : unsigned char { kUpdate = 1, kLateUpdate = 2, kFixedStep = 4, kResized = 8 };

  void Create();
  void UpdateEnabled();  // OnEnabled or OnDisabled, if one of them is due
  void Finish();         // OnDestroyed, if due

  SceneObject* object_ = nullptr;
  Component* (*makeAnother_)() = nullptr;  // for copies
  Vec2 knownSize_;                         // that OnStart or OnResized saw last
  bool enabled_ = true;
  bool created_ = false;
  bool enabledCalled_ = false;  // between OnEnabled and OnDisabled
  bool started_ = false;
  bool awaitsStart_ = false;
  bool hasRoutines_ = false;
  unsigned char wants_ = kUpdate | kLateUpdate | kFixedStep | kResized;
  unsigned char listed_ = 0;  // in which of the world's lists it stands
};

// Whoever has a component may ask for its object's others, so the object belongs to it. Last,
// because each of the two needs to know the other.
#include "engine/scene/SceneObject.h"
