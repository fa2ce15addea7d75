#pragma once
// The caret and the selection over the text of a TextField, which makes one when it is first used.

#include "engine/ui/graphics/Graphic.h"

#include <vector>

class TextMarks : public Graphic {
 public:
  void SetCaret(const Rect& place) { ChangeShape(caret_, place); }
  void SetSelection(std::vector<Rect> places) { ChangeShape(selection_, places); }

 protected:
  void Build(Mesh& mesh, const Rect& rect) override;

 private:
  Rect caret_;  // one without height is none
  std::vector<Rect> selection_;
};
