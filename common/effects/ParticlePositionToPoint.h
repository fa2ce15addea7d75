#pragma once
// Draws the particles of its object towards a point, whoever threw them out, so that each is there
// when its life ends: gold into a piggy bank, sparks into a letter.

#include "engine/scene/Component.h"

class ParticlePositionToPoint : public Component {
 public:
  Ref<SceneObject> attractionPoint;  // none: they fly as they would

  void SetAttractionPoint(SceneObject* newPoint) { attractionPoint = newPoint; }

  void OnLateUpdate() override;
};
