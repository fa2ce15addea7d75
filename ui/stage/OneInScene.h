#pragma once
// Base of the parts of the game scene that everybody finds through instance(): wheel, word under
// the finger and the like. There is one in each scene, the newest counts, and there is none outside
// the game scene.
//
//   class Pan : public OneInScene<Pan>, ...

#include "engine/scene/Component.h"

template <class T>
class OneInScene : public Component {
 public:
  static T* instance() { return instance_.get(); }

  // Who has a set-up of its own calls this first.
  void OnCreated() override { instance_ = static_cast<T*>(this); }

 private:
  static inline Ref<T> instance_;
};
