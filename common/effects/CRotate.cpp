/*
 * Turns by speed times the frame's time: 90 and a frame of 0.02 seconds give 1.8 degrees, added
 * for counterClockwise, else taken off.
 */
#include "common/effects/CRotate.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"

DESCRIBE(CRotate, Component) {
  FIELDS(speed, counterClockwise);
}

void CRotate::OnUpdate() {
  const float way = std::abs(speed) * Time::delta();
  object()->SetRotation(object()->rotation() + (counterClockwise ? way : -way));
}
