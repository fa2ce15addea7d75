#include "engine/sound/Sounds.h"

#include "engine/data/Log.h"
#include "engine/scene/Resources.h"
#include "engine/scene/World.h"

#include <SDL.h>
#include <SDL_mixer.h>
#include <algorithm>
#include <map>
#include <utility>

static bool open = false;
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
// still waits to be decoded, for its file may be gone by then.
static const ResetWith resetSounds([] {
  std::erase_if(Known(), [](const auto& known) {
    return !std::ranges::all_of(known.second.clips,
                                [](const ClipRef& clip) { return clip->ready(); });
  });
});

// `buffer` is in frames. Closing a device takes as long as playing two of them.
static bool OpenDevice(int buffer) {
  if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) return false;
  if (Mix_OpenAudioDevice(Clip::kRate, AUDIO_S16SYS, 2, buffer, nullptr, 0) == 0) return true;
  SDL_QuitSubSystem(SDL_INIT_AUDIO);
  return false;
}

void Sounds::Open(bool heard) {
  if (open) return;
  if (heard && !(open = OpenDevice(1024))) Log::Warning("No sound: ", SDL_GetError());
  if (!open) {
    // A device that only counts time keeps everything else as it is.
    SDL_SetHintWithPriority(SDL_HINT_AUDIODRIVER, "dummy", SDL_HINT_OVERRIDE);
    open = OpenDevice(256);
  }
  if (!open) return;
  Mix_AllocateChannels(0);
  Mix_HookMusic(
      [](void*, Uint8* out, int bytes) { Mixer::Mix(reinterpret_cast<int16_t*>(out), bytes / 4); },
      nullptr);
}

void Sounds::Close() {
  if (!open) return;
  Clip::FinishLoading();
  Mix_HookMusic(nullptr, nullptr);
  Mix_CloseAudio();
  SDL_QuitSubSystem(SDL_INIT_AUDIO);
  Mixer::StopAll();
  Known().clear();
  played.clear();
  open = false;
}

ClipRef Sounds::Get(std::string_view name) {
  const auto known = Known().find(name);
  if (known != Known().end()) return known->second.clips.front();
  std::vector<ClipRef> takes = {Clip::Load(name)};
  for (int n = 2; Resources::Exists(Concat("sounds/", name, "-", n, ".wav")); ++n)
    takes.push_back(Clip::Load(Concat(name, "-", n)));
  return Known().emplace(name, Takes{std::move(takes)}).first->second.clips.front();
}

static ClipRef NextTake(const ClipRef& clip) {
  const auto known = clip ? Known().find(clip->name()) : Known().end();
  if (known == Known().end() || known->second.clips.front() != clip) return clip;
  Takes& takes = known->second;
  return takes.clips[takes.next++ % takes.clips.size()];
}

Voice Sounds::Play(const ClipRef& clip, const Playing& how) {
  constexpr size_t kRemembered = 300;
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
  return !clip || !clip->broken();
}
