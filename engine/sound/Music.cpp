/*
 * Keeps one looping voice as the current music and remembers where earlier pieces were left. Play
 * has Stop store the old position and begin its fade, then starts the new piece at once, so both
 * sound together for a while.
 */
#include "engine/sound/Music.h"

#include "engine/scene/World.h"
#include "engine/sound/Mixer.h"

#include <map>

struct Track {
  std::string name;
  Voice voice;
};

static Track& current = PerWorld();

// Where each piece was left, in seconds.
static std::map<std::string, double, std::less<>>& leftAt = PerWorld();

void Music::Play(std::string_view name, float fadeSeconds, bool fromStart) {
  if (name == current.name) return;
  Stop(fadeSeconds);
  if (name.empty()) return;
  const auto left = leftAt.find(name);
  const double from = fromStart || left == leftAt.end() ? 0 : left->second;
  current = {std::string(name), Mixer::Play(Mixer::kMusic, Clip::Load(name),
                                            {.loop = true, .from = from}, fadeSeconds)};
}

void Music::Stop(float fadeSeconds) {
  // Must come before `current` is emptied. A voice already gone would report 0 and lose the place.
  if (current.voice.playing()) leftAt[current.name] = current.voice.seconds();
  current.voice.Stop(fadeSeconds);
  current = {};
}

const std::string& Music::playing() {
  return current.name;
}

void Music::SetVolume(float volume) {
  Mixer::SetVolume(Mixer::kMusic, volume);
}
