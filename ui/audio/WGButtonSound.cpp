#include "ui/audio/WGButtonSound.h"

#include "engine/scene/Type.h"
#include "engine/ui/Button.h"
#include "ui/audio/WGAudioController.h"

static const auto described = Describe<WGButtonSound, Component>("WGButtonSound");

void WGButtonSound::OnStart() {
  auto* const button = Get<Button>();
  if (!button) return SetEnabled(false);
  button->clicked.Add(this, [] {
    if (auto* audio = WGAudioController::Instance()) audio->sound->PlayButtonSound();
  });
}
