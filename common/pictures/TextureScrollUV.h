#pragma once
// Nothing uses this yet. A picture that drifts and repeats without end: clouds, water, patterns.

#include "engine/ui/graphics/TextureImage.h"

class TextureScrollUV : public TextureImage {
 public:
  Vec2 scrollSpeed;            // picture widths and heights a second
  bool resetOnEnable = false;  // else it goes on where it was

  void SynchronizeUVs() { MoveTo(originalUV_); }  // back to where it began

  void OnCreated() override;
  void OnEnabled() override;
  void OnUpdate() override;

 protected:
  void Build(Mesh& mesh, const Rect& rect) override;

 private:
  void MoveTo(Vec2 uv);

  Vec2 originalUV_;
};
