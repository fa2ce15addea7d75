#include "ui/audio/WGSoundController.h"

#include "app/App.h"
#include "app/player/CKeystash.h"
#include "app/support/KVQDebug.h"
#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "engine/scene/Resources.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "net/tracking/Events.h"
#include "net/tracking/TrackerManager.h"
#include "ui/audio/WGAudioController.h"

static constexpr std::string_view kSoundEnabled = "sound_enabled";

DESCRIBE(WGSoundController, Component) {}

const WGAudioDefinition& WGSoundController::definition() const {
  return Get<WGAudioController>()->GetDefinition();
}

void WGSoundController::PlayButtonSound(ButtonClip clip, float pitch, float volume) {
  PlayOnce(definition().clip(clip), pitch, volume);
}

void WGSoundController::PlayGeneralSound(GeneralClip clip, bool oneShot, float pitch,
                                         float volume) {
  const ClipRef sound = definition().clip(clip);
  if (oneShot) return PlayOnce(sound, pitch, volume);
  priority_.Stop();
  priority_ = Sounds::Play(sound, {.volume = volume, .pitch = pitch});
  priorityClip_ = sound;
}

void WGSoundController::PlayGameSpecificSound(std::string_view id, int clipIndex) {
  const std::vector<ClipRef> clips = GroupOf(id);
  if (clips.empty()) return;
  PlayOnce(clips[std::min(static_cast<size_t>(clipIndex), clips.size() - 1)], 1, 1);
}

void WGSoundController::PlayGameSpecificSound(std::string_view id, bool randomIndex, float volume) {
  const std::vector<ClipRef> clips = GroupOf(id);
  if (!clips.empty()) PlayOnce(randomIndex ? Random().Pick(clips) : clips.front(), 1, volume);
}

// The sound of that name, or its series NAME1, NAME2 ...
static std::vector<ClipRef> SoundsNamed(std::string_view name) {
  const auto exists = [](std::string_view one) {
    return Resources::Exists(Concat("sounds/", one, ".wav"));
  };
  if (exists(name)) return {Sounds::Get(name)};
  std::vector<ClipRef> series;
  for (int n = 1; exists(Concat(name, n)); ++n) series.push_back(Sounds::Get(Concat(name, n)));
  return series;
}

std::vector<ClipRef> WGSoundController::GroupOf(std::string_view id) const {
  const ClipObjects* const group = definition().gameSpecificClips(id);
  const std::vector<ClipRef> clips = group ? group->clips : SoundsNamed(id);
  if (clips.empty()) {
    const std::string line =
        Concat("PlayGameSpecificSound for Sound ID: ", id,
               " not found! Please ensure you that you are using the right Sound ID!");
    Log::Warning(line);
    KVQDebug::Log(line);
  }
  return clips;
}

// Twice in one frame, a clip would not be heard twice, but twice as loud.
void WGSoundController::PlayOnce(const ClipRef& clip, float pitch, float volume) {
  std::erase_if(oneShots_, [](const OneShot& one) { return !one.voice.playing(); });
  const int64_t now = Time::frame();
  if (std::ranges::any_of(oneShots_,
                          [&](const OneShot& one) { return one.clip == clip && one.frame == now; }))
    return;
  oneShots_.push_back({clip, now, Sounds::Play(clip, {.volume = volume, .pitch = pitch})});
}

bool WGSoundController::IsSoundPlaying() const {
  return std::any_of(oneShots_.begin(), oneShots_.end(),
                     [](const OneShot& one) { return one.voice.playing(); });
}

bool WGSoundController::IsSoundPlaying(GeneralClip clip) const {
  return priority_.playing() && priorityClip_ == definition().clip(clip);
}

// ---- on and off ----

bool WGSoundController::IsEnabled() {
  return CKeystash::GetBool(kSoundEnabled, true);
}

void WGSoundController::SetEnabled(bool enabled, bool tracking) {
  if (tracking) App::Tracker()->track(enabled ? Events::SOUND_ON : Events::SOUND_OFF);
  CKeystash::SetBool(kSoundEnabled, enabled);
  UpdateSetting();
}

void WGSoundController::ToggleMute(bool mute) {
  Sounds::SetVolume(mute || !IsEnabled() ? 0 : 1);
}

bool WGSoundController::IsMuted() {
  return Sounds::volume() == 0;
}
