#pragma once
// An electric flash that opens an attack: a line that shoots through its points, flickers and dies.
// It plays each time its object is switched on, and switches it off again. Its template is
// "events/points/flash".

#include "engine/scene/Component.h"

class AttackStartLightning : public Component {
 public:
  float duration = 0.8f;
  float lineWidth = 0.2f;  // in hundreds of units
  float maxLength = 1;
  float afterglow = 1;  // seconds until its object is switched off
  Ref<Line> electricity;
  std::vector<Ref<SceneObject>> electricityPositions;

  void RefreshLine();
  void OnEnabled() override;

 protected:
  virtual void OnStruck() {}  // the line has reached its last point

 private:
  Routine AnimateLightning();
  Routine FadeSize(float from, float to, float seconds);
  void ShowLength(float share);

  std::vector<Vec2> linePoints;
  float displayLength = 1;  // the share of the points that is drawn
};
