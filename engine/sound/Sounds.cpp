/*
 * Keeps clips by name, starts them in the mixer and opens the device that draws mixtures from it.
 * Get loads a name once, together with its further takes, and returns the first; Play exchanges
 * that one for the take whose turn it is. Without a usable device, Open tries one that makes no
 * sound, so that voices still advance and end.
 */
#include "engine/sound/Sounds.h"

#include "engine/data/Log.h"
#include "engine/scene/Resources.h"
#include "engine/scene/World.h"

#include <SDL.h>
#include <algorithm>
#include <map>
#include <utility>

static SDL_AudioDeviceID device = 0;
static std::vector<std::string> played;
static size_t startedSoFar = 0;

struct Takes {
  std::vector<ClipRef> clips;
  size_t next = 0;
};

static std::map<std::string, Takes, std::less<>>& Known() {
  static std::map<std::string, Takes, std::less<>> known;
  return known;
}

// A fresh world may have other content: what was missing is worth another try, and so is what
// still waits to be opened, for its file may be gone by then.
static const ResetWith resetSounds([] {
  // One take that is not ready drops the whole name, and the next Get loads all its takes anew.
  std::erase_if(Known(), [](const auto& known) {
    return !std::ranges::all_of(known.second.clips,
                                [](const ClipRef& clip) { return clip->ready(); });
  });
});

// `buffer` is in frames. Closing a device takes as long as playing two of them.
static void OpenDevice(Uint16 buffer) {
  if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) return;
  const SDL_AudioSpec spec{.freq = Clip::kRate,
                           .format = AUDIO_S16SYS,
                           .channels = 2,
                           .samples = buffer,
                           .callback = [](void*, Uint8* out, int bytes) {
                             // A frame is 4 bytes, two channels of 16 bits: 4096 bytes are 1024
                             // frames.
                             Mixer::Mix(reinterpret_cast<int16_t*>(out), bytes / 4);
                           }};
  device = SDL_OpenAudioDevice(nullptr, 0, &spec, nullptr, 0);
  // SDL opens devices paused; this sets it going.
  if (device) return SDL_PauseAudioDevice(device, 0);
  SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

void Sounds::Open(bool heard) {
  if (device) return;
  if (heard) {
    OpenDevice(1024);
    if (device) return;
    Log::Warning("No sound: ", SDL_GetError());
  }
  // A device that only counts time keeps everything else as it is.
  SDL_SetHintWithPriority(SDL_HINT_AUDIODRIVER, "dummy", SDL_HINT_OVERRIDE);
  OpenDevice(256);
}

void Sounds::Close() {
  Clip::FinishLoading();
  if (device) {
    // Once this returns, SDL asks for no more mixtures.
    SDL_CloseAudioDevice(device);
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
    device = 0;
  }
  Mixer::StopAll();
  Known().clear();
  played.clear();
}

ClipRef Sounds::Get(std::string_view name) {
  const auto known = Known().find(name);
  if (known != Known().end()) return known->second.clips.front();
  std::vector<ClipRef> takes = {Clip::Load(name)};
  // Stops at the first gap: with NAME-2 and NAME-4 but no NAME-3, the last is not found.
  for (int n = 2; Resources::Exists(Concat("sounds/", name, "-", n, ".wav")); ++n)
    takes.push_back(Clip::Load(Concat(name, "-", n)));
  return Known().emplace(name, Takes{std::move(takes)}).first->second.clips.front();
}

static ClipRef NextTake(const ClipRef& clip) {
  const auto known = clip ? Known().find(clip->name()) : Known().end();
  // Only the first take stands for its name. Others, and clips kept from before a reset dropped
  // their entry, play as they are.
  if (known == Known().end() || known->second.clips.front() != clip) return clip;
  Takes& takes = known->second;
  // Three takes go 0, 1, 2, 0.
  return takes.clips[takes.next++ % takes.clips.size()];
}

Voice Sounds::Play(const ClipRef& clip, const Playing& how) {
  constexpr size_t kRemembered = 300;
  // Drops the oldest name, so that the list stays bounded even if nobody takes it.
  if (played.size() == kRemembered) played.erase(played.begin());
  if (clip && volume() > 0) played.push_back(clip->name());
  ++startedSoFar;
  return Mixer::Play(Mixer::kSounds, NextTake(clip), how);
}

size_t Sounds::started() {
  return startedSoFar;
}

std::vector<std::string> Sounds::TakeHeard() {
  return std::exchange(played, {});
}

std::string ToText(const ClipRef& clip) {
  return clip ? clip->name() : "";
}

bool FromText(std::string_view text, ClipRef& clip) {
  clip = text.empty() ? nullptr : Sounds::Get(text);
  // No text means no clip, which is fine. A missing file fails at once, but one still loading
  // passes, even if it turns out broken later.
  return !clip || !clip->broken();
}
