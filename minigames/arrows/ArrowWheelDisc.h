#pragma once
// The wheel of Word Arrows. It turns clockwise, faster with each good word, and its words stay
// upright like the cars of a big wheel.

#include "engine/scene/Component.h"
#include "engine/sound/Sounds.h"

namespace KVQ::Minigames::ArrowWheel {

// Turns its object in step with the arrows, and stands while the game is held.
class SteppedSpin : public Component {
 public:
  float rotationsPerSecond = 0;  // counter-clockwise

  void OnFixedStep() override;
};

class ArrowWheelDisc : public Component {
 public:
  static constexpr float speedMultiplierIncre = 0.25f;

  std::vector<Ref<Label>> WordTexts;
  Ref<SteppedSpin> WheelSpin;
  Ref<SceneObject> face;  // the five colours
  ClipRef clip;

  float SpeedMultiplier() const { return speedMultiplier; }

  void Setup(const std::vector<std::string>& words, float secondsPerRotation);
  void IncreSpeed();
  void StopSpinning() { WheelSpin->rotationsPerSecond = 0; }
  void PlaySound() const;
  void Quiver() const;
  void OnPlayingStateChanged(bool playing) {
    if (!playing) StopSpinning();
  }

  void OnCreated() override;
  void OnLateUpdate() override;

 private:
  float baseRotationSpeed = 0;  // turns a second
  float speedMultiplier = 1;
};

}  // namespace KVQ::Minigames::ArrowWheel
