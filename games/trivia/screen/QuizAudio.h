#pragma once
// The sounds and music of a quiz, for screens that may also stand where there is no audio.

#include <string_view>

class QuizAudio {
 public:
  static void Play(std::string_view sound);
  static void PlayLevelComplete();
  static void PlayMusic();
  static void KeepMusicPlaying();  // starts it unless some is playing
  static void FadeOutMusic();
};
