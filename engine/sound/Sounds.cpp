#include "engine/sound/Sounds.h"

#include "engine/data/Log.h"
#include "engine/scene/World.h"

#include <SDL.h>
#include <SDL_mixer.h>
#include <map>
#include <utility>

static bool open = false;
static std::vector<std::string> played;

static std::map<std::string, ClipRef, std::less<>>& Clips() {
  static std::map<std::string, ClipRef, std::less<>> clips;
  return clips;
}

// A fresh world may have other content: what was missing is worth another try, and so is what
// still waits to be decoded, for its file may be gone by then.
static const ResetWith reset([] {
  std::erase_if(Clips(), [](const auto& known) { return !known.second->ready(); });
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
  Clips().clear();
  played.clear();
  open = false;
}

ClipRef Sounds::Get(std::string_view name) {
  const auto known = Clips().find(name);
  if (known != Clips().end()) return known->second;
  return Clips().emplace(name, Clip::Load(name)).first->second;
}

Voice Sounds::Play(const ClipRef& clip, const Playing& how) {
  constexpr size_t kRemembered = 300;
  if (played.size() == kRemembered) played.erase(played.begin());
  if (clip && volume() > 0) played.push_back(clip->name());
  return Mixer::Play(Mixer::kSounds, clip, how);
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
