/*
 * Adds each move of the drag to the world position, so that the parent's own place does not
 * matter.
 */
#include "common/controls/UIDragObjectSimple.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"

DESCRIBE(UIDragObjectSimple, Component) {
  REQUIRED(m_transform);
}

void UIDragObjectSimple::OnDrag(const Pointer& pointer) {
  m_transform->SetWorldPosition(m_transform->worldPosition() + pointer.moved);
}
