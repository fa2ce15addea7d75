#include "common/effects/CRotate.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"

static const auto described = Describe<CRotate, Component>("CRotate")
                                  .Field("speed", &CRotate::speed)
                                  .Field("counterClockwise", &CRotate::counterClockwise);

void CRotate::OnUpdate() {
  const float way = std::abs(speed) * Time::delta();
  object()->SetRotation(object()->rotation() + (counterClockwise ? way : -way));
}
