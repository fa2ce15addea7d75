#pragma once
// A component that a scene and each scene laid over it have one of, such as the spotlight.
// T::Instance() is that of the topmost, or none.

#include "engine/scene/Scenes.h"
#include "engine/scene/Type.h"

#include <vector>

template <class T>
class TopmostSingleton : public Component {
 public:
  static T* Instance() {
    T* const found = Under(nullptr);
    return found ? found : Scenes::FindFirst<T>();  // not created yet
  }

  // Overrides call it first.
  void OnCreated() override {
    std::erase_if(all_, [](const Ref<T>& one) { return !one; });
    all_.push_back(static_cast<T*>(this));
  }

 protected:
  T* Below() const { return Under(this); }  // that of the next scene down, or none

 private:
  static T* Under(const TopmostSingleton* upper) {
    T* found = nullptr;
    for (const Ref<T>& one : all_) {
      if (one && one.get() == upper) break;
      if (one && one->object()->activeInTree()) found = one;
    }
    return found;
  }

  static inline std::vector<Ref<T>> all_;  // from the bottom up
};
