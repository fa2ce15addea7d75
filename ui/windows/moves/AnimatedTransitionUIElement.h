#pragma once
// A part of the game scene that fades in when the scene starts and out when a level is complete:
// hint buttons, the bar on top.

#include "app/Steps.h"
#include "engine/scene/Component.h"

class AnimatedTransitionUIElement : public Component {
 public:
  bool osselAnimation = false;  // a moving figure: only its colour fades, slowly and at once
  float outDelay = 0;           // seconds
  bool TransitionIn = false;

  void FadeTo(float duration, float from, float to, bool doDelay);

  // ---- the level answers ----
  // What runs the level: it raises the event just before a level is complete, and goes on after
  // that many seconds.
  struct Flow {
    Event<>* beforeLevelComplete = nullptr;
    float levelCompleteDelay = 0;
  };
  static inline Lasting<Question<Flow>> LevelFlow{"AnimatedTransitionUIElement.LevelFlow"};

  void OnStart() override;

 private:
  Routine FadeIn();
  void FadeOut();
};
