#pragma once
// Turns what fingers do into the events of Pointer.h. Only Input uses it.

#include "engine/ui/touch/Pointer.h"

#include <vector>

class Pointers {
 public:
  void Down(int finger, Vec2 at);
  void Move(int finger, Vec2 at, bool hovers);
  void Up(int finger, Vec2 at, bool hovers);
  void Wheel(int finger, Vec2 at, Vec2 scroll);
  // Lets go of everything: up and drag end come, clicks do not.
  void CancelAll();

  bool anyDown() const;
  bool isDown(int finger) const;
  int begun() const { return begun_; }  // see Input
  // Once a frame, before its events: who is under a tapping finger now.
  void Look();
  // Whether a tap there would now be meant for that object; see Pointer::meant and unseen.
  bool WouldMean(const SceneObject* object, Vec2 at) const;
  bool WouldStartle(const SceneObject* object, Vec2 at) const;

  float dragThreshold = 10;

 private:
  Pointer* Find(int finger);
  Pointer& Open(int finger, Vec2 at);
  void MoveTo(Pointer& pointer, Vec2 at);
  void TryDrag(Pointer& pointer);
  void Begin(SceneObject* with);
  void CountTap(Pointer& pointer);
  bool IsPlaceOfTaps(Vec2 place) const;
  void Release(Pointer& pointer, bool click);
  static bool IsClick(const Pointer& pointer);
  void Enter(Pointer& pointer, SceneObject* under);

  static constexpr double kLongAgo = -1e9;
  // Taps that follow one another closely at one place are meant for what the first has struck.
  struct Taps {
    Ref<SceneObject> target;
    Vec2 at;
    double until = 0;
    Ref<SceneObject> there;  // now, in the place of the last one
    double cameAt = kLongAgo;
    Ref<SceneObject> aim;  // of the last one, which a leaving window took
  };

  std::vector<Pointer> pointers_;
  Taps taps_;
  Ref<SceneObject> busyWith_;
  int begun_ = 0;
};
