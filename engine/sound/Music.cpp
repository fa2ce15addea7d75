#include "engine/sound/Music.h"

#include "engine/scene/World.h"
#include "engine/sound/Mixer.h"

struct Track {
  std::string name;
  Voice voice;
};

static Track& Current() {
  static Track track;
  static const ResetWith reset([] { Current() = {}; });
  return track;
}

void Music::Play(std::string_view name, float fadeSeconds) {
  if (name == Current().name) return Resume(fadeSeconds);
  Stop(fadeSeconds);
  if (name.empty()) return;
  Current() = {std::string(name),
               Mixer::Play(Mixer::kMusic, Clip::Load(name), {.loop = true}, fadeSeconds)};
}

void Music::Stop(float fadeSeconds) {
  Current().voice.Stop(fadeSeconds);
  Current() = {};
}

const std::string& Music::playing() {
  return Current().name;
}

void Music::Pause(float fadeSeconds) {
  Current().voice.Pause(fadeSeconds);
}

void Music::Resume(float fadeSeconds) {
  Current().voice.Resume(fadeSeconds);
}

float Music::volume() {
  return Mixer::volume(Mixer::kMusic);
}

void Music::SetVolume(float volume) {
  Mixer::SetVolume(Mixer::kMusic, volume);
}
