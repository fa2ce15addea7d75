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
    virtual ~Puzzle() = default;
    virtual std::vector<SceneObject*> containers() const = 0;
    virtual std::vector<SceneObject*> shapes() const = 0;  // one of each kind there is
    virtual void Empty(
        SceneObject& container) const;  // of its children, unless a puzzle knows better
  };
  const Puzzle* puzzle = nullptr;  // set by whoever makes the button

  void Click();
  void OpenCellGroup();
  void PickCell(SceneObject* container);
  void OpenShapeGroup();
  void PickShape();
};
