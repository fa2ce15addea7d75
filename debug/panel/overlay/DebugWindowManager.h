#pragma once
// Keeps one copy of each debug window, such as the mock-up viewer. The window of class T is the
// template of that name in the folder of the MoldkitsFromFolder beside it.

#include "app/KestrelSingleton.h"

#include <map>

class DebugWindowManager : public KestrelSingleton<DebugWindowManager> {
 public:
  // None, with an error in the log, when there is no such template.
  template <class T>
  T* GetWindow() {
    SceneObject* const window = Window(TypeName<T>());
    return window ? window->Get<T>() : nullptr;
  }
  template <class T>
  T* ShowWindow() {
    T* const window = GetWindow<T>();
    if (window) window->object()->SetActive(true);
    return window;
  }

 private:
  SceneObject* Window(std::string_view type);

  std::map<std::string, Ref<SceneObject>> loadedWindows;
};
