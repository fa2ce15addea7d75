#pragma once
// Its object takes the size that the text, the picture, or the row or grid on it asks for.

#include "engine/ui/layout/Layout.h"

class FitContent : public Layout {
 public:
  bool Arrange() override;

 protected:
  void Forget() override { given_ = {-1, -1}; }

 private:
  static const bool described_;

  // A text is as high as it breaks in the width that the object has.
  bool fitWidth_ = false, fitHeight_ = false;
  Vec2 given_;  // the last time: a row that stretches this object after that has the last word
};
