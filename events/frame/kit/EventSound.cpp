/*
 * Hands a sound's name to the audio controller, and stays silent without one.
 */
#include "events/frame/kit/EventSound.h"

#include "ui/audio/WGAudioController.h"
#include "ui/audio/WGSoundController.h"

void PlayEventSound(std::string_view name) {
  if (auto* const audio = WGAudioController::Instance()) audio->sound->PlayGameSpecificSound(name);
}
