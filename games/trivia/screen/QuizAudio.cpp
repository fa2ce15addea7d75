#include "games/trivia/screen/QuizAudio.h"

#include "ui/audio/WGAudioController.h"

using Audio = WGAudioController;

void QuizAudio::Play(std::string_view sound) {
  if (Audio* const audio = Audio::Instance()) audio->sound->PlayGameSpecificSound(sound);
}

void QuizAudio::PlayLevelComplete() {
  if (Audio* const audio = Audio::Instance())
    audio->sound->PlayGeneralSound(GeneralClip::LevelComplete);
}

void QuizAudio::PlayMusic() {
  if (Audio* const audio = Audio::Instance()) audio->music->Play(MusicType::Gameplay);
}

void QuizAudio::KeepMusicPlaying() {
  if (Audio::Instance() && !Audio::Instance()->IsMusicPlaying()) PlayMusic();
}

void QuizAudio::FadeOutMusic() {
  if (Audio* const audio = Audio::Instance()) audio->music->FadeOutMusic();
}
