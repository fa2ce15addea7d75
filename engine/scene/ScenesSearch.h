/*
 * Walks the roots of each scene in drawing order and leaves the search below a root to GetBelow or
 * GetAllBelow.
 */
#pragma once
// The typed searches of Scenes; included by Scenes.h only.

#include "engine/scene/SceneObject.h"

template <class T>
T* Scenes::FindFirst(bool inactiveToo) {
  // An inactive root is passed over with all below it unless `inactiveToo`.
  for (Scene* scene : all())
    for (SceneObject* root : scene->roots())
      if (inactiveToo || root->active())
        if (T* found = root->GetBelow<T>(inactiveToo)) return found;
  return nullptr;
}

template <class T>
std::vector<T*> Scenes::FindAll(bool inactiveToo) {
  std::vector<T*> found;
  for (Scene* scene : all())
    for (SceneObject* root : scene->roots())
      if (inactiveToo || root->active())
        for (T* one : root->GetAllBelow<T>(inactiveToo)) found.push_back(one);
  return found;
}
