#include "ui/audio/WGButtonSound.h"

#include "common/controls/MyButton.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"

DESCRIBE(WGButtonSound, Component) {}

void WGButtonSound::OnStart() {
  auto* const button = Get<Button>();
  if (!button) return SetEnabled(false);
  if (Get<MyButton>()) return;  // that one decides what is heard
  // Without an owner, so that a click which takes its own button away is heard too.
  button->clicked.Add([] { MyButton::ClickSounds().Run(); });
}
