#pragma once
// Its object takes the size that the text, the picture, or the row or grid on it asks for.

#include "engine/ui/layout/Layout.h"

class FitContent : public Layout {
 public:
  bool fitWidth() const { return fitWidth_; }
  void SetFitWidth(bool fit) { Change(fitWidth_, fit); }
  // A text is measured as it breaks in the width that the object has.
  bool fitHeight() const { return fitHeight_; }
  void SetFitHeight(bool fit) { Change(fitHeight_, fit); }

  bool Arrange() override;

 protected:
  void Forget() override { given_ = {-1, -1}; }

 private:
  static const bool described_;

  bool fitWidth_ = false, fitHeight_ = false;
  Vec2 given_;  // the last time: a row that stretches this object after that has the last word
};
