#pragma once
// For lists that are filled again and again: what was made is used anew.

#include "engine/scene/SceneObject.h"

// Leaves `count` active children in the group, copied from the template where there are too few.
inline std::vector<SceneObject*> ShowCopies(const SceneObject* original, SceneObject* group,
                                            size_t count) {
  std::vector<SceneObject*> copies;
  for (SceneObject* child : group->children())
    if (child->tag() == "Copy") copies.push_back(child);
  while (copies.size() < count) {
    copies.push_back(SceneObject::Copy(original, group));
    copies.back()->SetTag("Copy");
  }
  for (size_t i = 0; i < copies.size(); ++i) copies[i]->SetActive(i < count);
  copies.resize(count);
  return copies;
}
