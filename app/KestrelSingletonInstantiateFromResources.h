#pragma once
// A singleton that is copied from its template when it is missing; see KestrelSingleton.h.

#include "app/KestrelSingleton.h"

class FromTemplate : public AnySingleton {
 protected:
  static SceneObject* MakeFromResources(const std::string& type);  // none without a template
};

// Nothing uses this yet. Its template is named after the class, in the game's folder or in
// "Moldkits/".
template <class T>
class KestrelSingletonInstantiateFromResources : public FromTemplate {
 public:
  static T* Instance() {
    if (!instance_) instance_ = Scenes::FindFirst<T>();
    if (!instance_ && MayMake()) CreateSingleton();
    return instance_;
  }
  static void CreateSingleton() {
    if (SceneObject* made = MakeFromResources(std::string(TypeName<T>())))
      instance_ = made->Get<T>();
  }

 private:
  static inline Ref<T> instance_;
};
