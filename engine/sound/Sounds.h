#pragma once
// Short sounds by name. Buttons, tiles and rewards play them; any number may overlap. A name that
// does not exist, a broken file or a machine without loudspeaker gives one log line and silence.

#include "engine/sound/Mixer.h"

#include <string>
#include <string_view>
#include <vector>

class Sounds {
 public:
  // The program opens the device once; not `heard`, all works as usual, but in silence.
  static void Open(bool heard = true);
  static void Close();

  // Decoded from now on and kept, so asking early makes the first play prompt. Templates do that
  // with the clips they name. One that is heard often may have further takes, NAME-2 and so on;
  // they take turns.
  static ClipRef Get(std::string_view name);

  static Voice Play(std::string_view name, const Playing& how = {}) { return Play(Get(name), how); }
  static Voice Play(const ClipRef& clip, const Playing& how = {});
  // The names of those that were played aloud since it was last asked, the newest few hundred.
  static std::vector<std::string> TakeHeard();
  static size_t started();  // how many so far

  static float volume() { return Mixer::volume(Mixer::kSounds); }
  static void SetVolume(float volume) { Mixer::SetVolume(Mixer::kSounds, volume); }
};

// Templates name a clip in any field of type ClipRef.
std::string ToText(const ClipRef& clip);
bool FromText(std::string_view text, ClipRef& clip);
