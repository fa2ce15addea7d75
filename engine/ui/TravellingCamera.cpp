#include "engine/ui/TravellingCamera.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"

DESCRIBE(TravellingCamera, Component) {
  REQUIRED(scenery);
  FIELDS(viewWidth);
}

float TravellingCamera::zoom() const {
  return object()->width() / viewWidth;
}

void TravellingCamera::LookAt(Vec2 place) {
  place_ = place;
  scenery->SetScale(zoom());
  scenery->SetPosition(object()->rect().centre() - place * zoom());
}
