#include "engine/ui/TravellingCamera.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"

DESCRIBE(TravellingCamera, Component) {
  REQUIRED(scenery);
}

void TravellingCamera::LookAt(Vec2 place) {
  place_ = place;
  scenery->SetPosition(object()->rect().centre() - place);
}
