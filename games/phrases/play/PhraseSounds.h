#pragma once
// The sounds of the phrase game; silent while there is no audio.

#include "ui/audio/WGAudioController.h"

namespace PhraseSounds {

inline void Play(std::string_view name) {
  if (auto* const audio = WGAudioController::Instance()) audio->sound->PlayGameSpecificSound(name);
}

inline void Play(GeneralClip clip) {
  if (auto* const audio = WGAudioController::Instance()) audio->sound->PlayGeneralSound(clip);
}

}  // namespace PhraseSounds
