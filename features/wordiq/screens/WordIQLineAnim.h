#pragma once
// Lets a picture or a group appear, rise and fade away; then its object is gone. Themes offer it as
// their mark for a new word.

#include "engine/scene/Component.h"

class WordIQLineAnim : public Component {
 public:
  bool playOnAwake = true;
  Ref<Image> imageToTween;
  Ref<FadeGroup> canvasToTween;  // where there is no image
  float localYMove = 50;         // the height that it rises to

  void Play();
  void OnCreated() override {
    if (playOnAwake) Play();
  }
};
