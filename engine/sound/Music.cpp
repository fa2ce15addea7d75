#include "engine/sound/Music.h"

#include "engine/scene/World.h"
#include "engine/sound/Mixer.h"

#include <map>

struct Track {
  std::string name;
  Voice voice;
};

static Track& Current() {
  static Track track;
  static const ResetWith reset([] { Current() = {}; });
  return track;
}

// Where each piece was left, in seconds.
static std::map<std::string, double, std::less<>>& Left() {
  static std::map<std::string, double, std::less<>> left;
  static const ResetWith reset([] { Left().clear(); });
  return left;
}

void Music::Play(std::string_view name, float fadeSeconds, bool fromStart) {
  if (name == Current().name) return Resume(fadeSeconds);
  Stop(fadeSeconds);
  if (name.empty()) return;
  const auto left = Left().find(name);
  const double from = fromStart || left == Left().end() ? 0 : left->second;
  Current() = {std::string(name), Mixer::Play(Mixer::kMusic, Clip::Load(name),
                                              {.loop = true, .from = from}, fadeSeconds)};
}

void Music::Stop(float fadeSeconds) {
  if (Current().voice.playing()) Left()[Current().name] = Current().voice.seconds();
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
