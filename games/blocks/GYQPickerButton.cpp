/*
 * Walks a tester through two choices by showing one group of objects at a time. Click makes the
 * puzzle's containers tappable, PickCell remembers the tapped one and shows the shapes, and
 * PickShape then empties that container, whichever shape was tapped. The chosen container is the
 * state that carries over between the steps.
 */
#include "games/blocks/GYQPickerButton.h"

#include "engine/data/Log.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/controls/Button.h"
#include "games/blocks/pieces/ShapeInfo.h"

DESCRIBE(GYQPickerButton, Component) {
  REQUIRED(ChooseCellGroup, ChooseShapeGroup);
  FUNCTIONS(Click);
}

void GYQPickerButton::Puzzle::Empty(SceneObject& container) const {
  while (!container.children().empty()) container.children().back()->Destroy();
}

void GYQPickerButton::Click() {
  ChooseShapeGroup->SetActive(false);
  OpenCellGroup();
}

void GYQPickerButton::OpenCellGroup() {
  constexpr int kAboveTheChoice = 2;
  // Without a puzzle the cell group stays closed, and no later step can be reached from here.
  if (!puzzle) return;
  ChooseCellGroup->SetActive(true);
  for (SceneObject* const container : puzzle->containers()) {
    Log::Error("working on cell ", container->name());
    container->GetOrAdd<Button>()->clicked.Set(this, [this, container] { PickCell(container); });
    container->GetOrAdd<Canvas>()->SetOrder(kAboveTheChoice);
  }
}

void GYQPickerButton::PickCell(SceneObject* container) {
  // Every container was given a button and a canvas, so all of them lose both again, not just the
  // one picked.
  for (SceneObject* const other : puzzle->containers()) {
    SceneObject::Destroy(other->Get<Button>());
    SceneObject::Destroy(other->Get<Canvas>());
  }
  chosenCell = container;
  OpenShapeGroup();
}

// The list is made once.
void GYQPickerButton::OpenShapeGroup() {
  ChooseCellGroup->SetActive(false);
  ChooseShapeGroup->SetActive(true);
  // Copies from an earlier opening are still there and keep their handlers; a second round would
  // show each shape twice.
  if (!ChooseShapeGroup->children().empty()) return;
  for (const SceneObject* const shape : puzzle->shapes()) {
    SceneObject* const copy = SceneObject::Copy(shape, ChooseShapeGroup);
    SceneObject::Destroy(copy->Get<Tessarock::ShapeInfo>());  // it is only to be looked at
    copy->Add<Button>()->clicked.Add(this, &GYQPickerButton::PickShape);
  }
}

void GYQPickerButton::PickShape() {
  if (chosenCell) puzzle->Empty(*chosenCell);
  ChooseShapeGroup->SetActive(false);
}
