/*
 * Drives the picker through its two choices, first a container and then a shape, by calling the
 * buttons it puts on the scene objects. The puzzle is a stub with two containers, the second of
 * which holds a block.
 */
#include "engine/ui/controls/Button.h"
#include "games/blocks/GYQPickerButton.h"
#include "tests/support/GameTest.h"

using GYQPickerButtonTest = GameTest;

TEST_F(GYQPickerButtonTest, ClearsAContainer) {
  // Static, because the member functions of a local struct cannot use ordinary locals.
  static SceneObject *first, *second, *shape;
  static const struct : GYQPickerButton::Puzzle {
    std::vector<SceneObject*> containers() const override { return {first, second}; }
    // The same shape twice must still give two buttons.
    std::vector<SceneObject*> shapes() const override { return {shape, shape}; }
  } puzzle;
  first = SceneObject::Make("First");
  second = SceneObject::Make("Second");
  shape = SceneObject::Make("Shape");
  SceneObject::Make("Block", second);
  auto* const picker = SceneObject::Make("Picker")->Add<GYQPickerButton>();
  picker->puzzle = &puzzle;
  picker->ChooseCellGroup = SceneObject::Make("Cells");
  picker->ChooseShapeGroup = SceneObject::Make("Shapes");

  picker->Click();
  // A second click must leave the choice open, with the buttons still on the containers.
  picker->Click();
  second->Get<Button>()->clicked();
  EXPECT_FALSE(first->Get<Button>()) << "the choice is over";
  ASSERT_EQ(picker->ChooseShapeGroup->children().size(), 2u);
  picker->ChooseShapeGroup->child(0)->Get<Button>()->clicked();
  EXPECT_TRUE(second->children().empty());
  EXPECT_FALSE(picker->ChooseShapeGroup->active());
  EXPECT_TRUE(Logged("working on cell"));
}
