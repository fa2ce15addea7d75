#pragma once
// The chapters of a book side by side: done, begun or to come, with the coins that wait at the end
// of each.

#include "engine/scene/Component.h"

#include <vector>

class ChapterBookProgressElement;

class ChapterBookProgressBar : public Component {
 public:
  SceneObject* progressChapterElementMoldkit = nullptr;
  Ref<SceneObject> elementGrid, elementCoinGrid;  // the bars, and the coins above their ends

  // For the level that the player has reached: the bar stands where the one before it ended.
  // `showIncomplete`: the chapter is still empty.
  void Setup(int playerLevel, bool showIncomplete);
  // Lets the player see the step that the last level was.
  void GrowLastLevel(int playerLevel, float delay);

 private:
  ChapterBookProgressElement& Element(std::vector<Ref<ChapterBookProgressElement>>& row,
                                      SceneObject& parent, int chapter) const;

  std::vector<Ref<ChapterBookProgressElement>> elementInstances, elementCoinInstances;
};
