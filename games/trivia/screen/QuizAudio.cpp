/*
 * Passes a quiz's sound and music requests to the shared audio controller. The controller is
 * looked up at each call and a missing one makes the call do nothing, so callers need no check of
 * their own.
 */
#include "games/trivia/screen/QuizAudio.h"

#include "ui/audio/WGAudioController.h"

void QuizAudio::Play(std::string_view sound) {
  if (WGAudioController* const audio = WGAudioController::Instance())
    audio->sound->PlayGameSpecificSound(sound);
}

void QuizAudio::PlayLevelComplete() {
  if (WGAudioController* const audio = WGAudioController::Instance())
    audio->sound->PlayGeneralSound(GeneralClip::LevelComplete);
}

void QuizAudio::PlayMusic() {
  if (WGAudioController* const audio = WGAudioController::Instance())
    audio->music->Play(MusicType::Gameplay);
}

// Music that is already playing is left alone rather than started over, so this can be called
// repeatedly.
void QuizAudio::KeepMusicPlaying() {
  if (WGAudioController::Instance() && !WGAudioController::Instance()->IsMusicPlaying())
    PlayMusic();
}

void QuizAudio::FadeOutMusic() {
  if (WGAudioController* const audio = WGAudioController::Instance()) audio->music->FadeOutMusic();
}
