#pragma once
// Adds up everything that sounds at the moment. Sounds and Music put voices in, the sound device
// takes the mixture out, on its own thread.

#include "engine/sound/Clip.h"

#include <cstdint>
#include <memory>

// How a clip is played. Volumes add up with those of Sounds or Music.
struct Playing {
  float volume = 1;
  float pitch = 1;  // 2 is an octave higher, and twice as fast
  bool loop = false;
  double from = 0;  // seconds of the clip
};

// A sound that was started, as its starter may keep it. Letting go of it changes nothing.
class Voice {
 public:
  bool playing() const;
  double seconds() const;  // how far it has come in its clip
  void Stop(float fadeSeconds = 0.01f);

 private:
  friend class Mixer;
  std::weak_ptr<struct MixedVoice> voice_;
};

class Mixer {
 public:
  enum Group { kSounds, kMusic, kGroups };
  // Of the group kSounds; one more takes the place of the oldest that does not loop.
  static constexpr int kMostSounds = 24;

  static Voice Play(Group group, ClipRef clip, const Playing& how, float fadeSeconds = 0);
  static void SetVolume(Group group, float volume);
  static float volume(Group group);
  // All stands still while the application is in the background.
  static void SetPaused(bool paused);
  static void StopAll();

  // The next frames, stereo.
  static void Mix(int16_t* out, int frames);
};
