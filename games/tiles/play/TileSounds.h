#pragma once
// Plays a sound of the letter-tile game, where there is sound at all.

#include "ui/audio/WGAudioController.h"

namespace KVQ::Tilewhirl {

inline void PlaySound(std::string_view name) {
  if (auto* const audio = WGAudioController::Instance()) audio->sound->PlayGameSpecificSound(name);
}

inline void PlaySound(GeneralClip clip) {
  if (auto* const audio = WGAudioController::Instance()) audio->sound->PlayGeneralSound(clip);
}

}  // namespace KVQ::Tilewhirl
