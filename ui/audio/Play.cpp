/*
 * Hands each request to the sound or music controller of the current WGAudioController, which is
 * looked up anew in every call, so that no pointer is kept here from one scene to the next.
 */
#include "ui/audio/Play.h"

#include "ui/audio/WGAudioController.h"

void PlaySound(std::string_view name, int clip) {
  if (auto* const audio = WGAudioController::Instance())
    audio->sound->PlayGameSpecificSound(name, clip);
}

void PlaySound(GeneralClip clip, float volume) {
  if (auto* const audio = WGAudioController::Instance())
    audio->sound->PlayGeneralSound(clip, true, 1, volume);
}

void PlaySound(ButtonClip clip, float pitch, float volume) {
  if (auto* const audio = WGAudioController::Instance())
    audio->sound->PlayButtonSound(clip, pitch, volume);
}

void PlayAnySound(std::string_view series, float volume) {
  if (auto* const audio = WGAudioController::Instance())
    audio->sound->PlayGameSpecificSound(series, true, volume);
}

void PlayMusic(MusicType type, int track) {
  if (auto* const audio = WGAudioController::Instance()) audio->music->Play(type, track);
}

// Names no track, unlike PlayMusic, and leaves the choice to the music controller.
void PlayAnyMusic(MusicType type) {
  if (auto* const audio = WGAudioController::Instance()) audio->music->PlayRandomMusicTrack(type);
}

void FadeOutMusic() {
  if (auto* const audio = WGAudioController::Instance()) audio->music->FadeOutMusic();
}

MusicType CurrentMusic() {
  const auto* const audio = WGAudioController::Instance();
  // None differs from Menu and Gameplay, so a caller that compares before it starts music goes on
  // to PlayMusic, which then does nothing either.
  return audio ? audio->music->CurrentType() : MusicType::None;
}
