/*
 * Hooks the virtual OnButtonClick to the Button on the same object at the start; without a Button
 * nothing is hooked up.
 */
#include "common/controls/MyButton.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"

DESCRIBE(MyButton, Component) {
  FIELDS(useCustomSound);
}

void MyButton::OnStart() {
  button = Get<Button>();
  if (button) button->clicked.Add(this, &MyButton::OnButtonClick);
}

void MyButton::OnButtonClick() {
  if (!useCustomSound) ClickSounds().Run();
}
