#pragma once
// A test aid of the block puzzle: clears one of the containers that hold the shapes on offer. The
// tester picks the container, then a shape. The puzzle says what there is to pick.

#include "engine/scene/Component.h"

#include <vector>

class GYQPickerButton : public Component {
 public:
  Ref<SceneObject> ChooseCellGroup, ChooseShapeGroup;
  Ref<SceneObject> chosenCell;

  struct Puzzle {
    std::vector<SceneObject*> (*containers)();
    std::vector<SceneObject*> (*shapes)();  // one of each kind there is
  };
  static const Puzzle* puzzle;

  void Click();
  void OpenCellGroup();
  void PickCell(SceneObject* container);
  void OpenShapeGroup();
  void PickShape();
};
