#pragma once
// Gives an object a sound of its own. A template lets a button or an animation play it:
//
//   <SoundSource clip="WordFound" volume="0.8"/> ... <Button clicked="Card.Play"/>

#include "engine/scene/Component.h"
#include "engine/sound/Sounds.h"

class SoundSource : public Component {
 public:
  ClipRef clip;
  float volume = 1;
  bool loop = false;
  bool playAtOnce = false;  // each time the object becomes active

  void Play();
  // Also comes with deactivation for one that loops; others ring out.
  void Stop();

  void OnEnabled() override;
  void OnDisabled() override;

 private:
  Voice voice_;
};
