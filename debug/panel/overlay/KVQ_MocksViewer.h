#pragma once
// Lays a design picture over the screen, with a slider for its opacity, so that a built screen can
// be held against it. A window of the DebugWindowManager; a script opens it with `mock FILE.png`.

#include "engine/draw/Texture.h"
#include "engine/scene/Component.h"

class KVQ_MocksViewer : public Component {
 public:
  Ref<TextureImage> currentMock;
  Ref<Slider> slider;

  void OnOpacitySliderChanged(float value);
  void SetImage(TextureRef image);
  TextureRef GetImage() const;  // Nothing calls this yet.
  void Close() { object()->SetActive(false); }

  void OnCreated() override;
};
