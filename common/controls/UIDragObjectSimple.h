#pragma once
// Nothing uses this yet. Moves an object with the finger.

#include "engine/scene/Component.h"
#include "engine/ui/touch/Pointer.h"

class UIDragObjectSimple : public Component, public DragHandler {
 public:
  Ref<SceneObject> m_transform;

  void OnDrag(const Pointer& pointer) override;
};
