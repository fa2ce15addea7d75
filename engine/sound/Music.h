#pragma once
// The one piece of music that plays at a time. Screens say which one they want; changing it fades
// from the old one to the new one, and asking for the same again lets it go on.

#include <string>
#include <string_view>

class Music {
 public:
  // Sounds/NAME, again and again. One that was left before goes on from there, so that the whole of
  // it is heard in time; not so `fromStart`.
  static void Play(std::string_view name, float fadeSeconds = 1, bool fromStart = false);
  static void Stop(float fadeSeconds = 1);
  static const std::string& playing();  // its name; empty for none
  static void SetVolume(float volume);
};
