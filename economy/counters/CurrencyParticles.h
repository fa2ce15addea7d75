#pragma once
// What was won flies to its counter, which counts up when it arrives. Each currency has a subclass
// that says by which notice.

#include "engine/data/Geometry.h"
#include "engine/scene/Component.h"

#include <string_view>

class CurrencyParticles : public Component {
 public:
  explicit CurrencyParticles(std::string_view notice = {}) : notice_(notice) {}  // none: to nobody

  Ref<Particles> trailParticles;
  Ref<Particles> burstParticles;      // once, at the start; may be missing
  Ref<SceneObject> trailDestination;  // put where they have to fly
  Vec2 offSetVector;                  // added to that place
  float statViewDelay = 0.65f;        // seconds until the counters are told

  // To a place on the screen. Waits until this object is active.
  void PlayParticles(Vec2 destination, int particleCount, bool animateStatView);
  void PlayParticles(int particleCount, bool animateStatView);  // to this object's own place
  void SetOrigin(const SceneObject* origin);

  void OnStart() override;

 private:
  std::string_view GetBalanceUpdateNotifiicationName() const { return notice_; }
  Routine UpdateStatView(float delaySeconds, bool animate);

  const std::string_view notice_;
  Action onAwake;
};
