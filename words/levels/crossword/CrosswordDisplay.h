#pragma once
// Nothing uses this yet. Shows a crossword layout cell by cell, how much of it is empty, and which
// words found no place. For the debug page.

#include "engine/scene/Component.h"

class CrosswordGenerator;

class CrosswordDisplay : public Component {
 public:
  Ref<SceneObject> cell;  // copied for each letter; has an image and a label
  Ref<Grid> grid;
  Ref<Label> emptyShare;
  Ref<Label> droppedWords;

  void Show(const CrosswordGenerator& generator);  // after a run
};
