#pragma once
// Components of which one exists at a time, reached through T::Instance():
//
//   class WGHintManager : public KestrelSingleton<WGHintManager>
//       is found in a scene, or none;
//   class LoadTimer : public KestrelSingletonSelfGenerating<LoadTimer>
//       makes itself when it is missing.
//
// A third kind is copied from its template then: KestrelSingletonInstantiateFromResources.h.
// None of them survives a scene change unless it says so itself, with object()->Survive().

#include "engine/scene/Scenes.h"
#include "engine/scene/Type.h"

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

// What all singletons share whatever their type.
class AnySingleton : public Component {
 protected:
  static bool MayMake();           // not while the app quits
  static uint64_t SearchPeriod();  // another one after each scene load: search again
  static SceneObject* MakeHome(const std::string& name);
  // More than one was found where one is expected; the last of them is used.
  static void ReportSeveral(std::string_view type, const std::vector<Component*>& found);
  // Another one lives already: this one goes, with its whole object.
  void GiveWayTo(const Component& existing);

  template <class T>
  static T* FindLast() {
    const std::vector<T*> found = Scenes::FindAll<T>();
    if (found.size() > 1) ReportSeveral(TypeName<T>(), {found.begin(), found.end()});
    return found.empty() ? nullptr : found.back();
  }
};

template <class T>
class KestrelSingleton : public AnySingleton {
 public:
  static T* Instance() {
    if (!instance_ && missedIn_ != SearchPeriod()) {
      instance_ = Scenes::FindFirst<T>();
      if (!instance_) missedIn_ = SearchPeriod();
    }
    return instance_;
  }

  // Set-up goes into InitKestrelSingleton, which only the one instance runs.
  void OnCreated() final {
    if (instance_ && instance_ != this) return GiveWayTo(*instance_);
    instance_ = static_cast<T*>(this);
    InitKestrelSingleton();
  }

 protected:
  virtual void InitKestrelSingleton() {}

 private:
  static inline Ref<T> instance_;
  static inline uint64_t missedIn_ = 0;
};

template <class T>
class KestrelSingletonSelfGenerating : public AnySingleton {
 public:
  // None only while the app quits.
  static T* Instance() {
    if (!instance_) instance_ = FindLast<T>();
    if (!instance_ && MayMake())
      instance_ = MakeHome(std::string(TypeName<T>()) + "_(self-generated)")->template Add<T>();
    return instance_;
  }
  static bool InstanceExists() { return static_cast<bool>(instance_); }

 private:
  static inline Ref<T> instance_;
};
