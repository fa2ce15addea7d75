#pragma once
// Parts of a screen that a tutorial shows one by one: each moves onto the tutorial's stage, where
// it stands above everything else, and back again.

#include "engine/scene/SceneObject.h"

#include <vector>

class PanelryMonolithTutorialHighlights : public Component {
 public:
  std::vector<Ref<SceneObject>> Highlights;

  // None when there is no such highlight.
  SceneObject* HighlightByIndex(int index, SceneObject* stage, bool disableButton = false);
  void UnhighlightCurrent();

 private:
  int currentHighlightIndex_ = -1;
  Ref<SceneObject> currentParent_;
  Vec2 currentPos_;
  int currentLayer_ = -1;
  size_t currentSiblingIndex_ = 0;
};
