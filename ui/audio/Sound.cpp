/*
 * Plays clips straight through the engine's Sounds, but leaves the settings to WGSoundController,
 * so that the older and the newer player obey the same switch.
 */
#include "ui/audio/Sound.h"

#include "engine/data/Log.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Type.h"
#include "ui/audio/WGSoundController.h"

DESCRIBE(Sound, Component) {
  FIELDS(buttonClips, otherClips);
}

static Ref<Sound> _instance;

static void Discourage() {
  Log::Warning("THIS CLASS IS BEING DEPRECATED! PLEASE USE WGAUDIOCONTROLLER INSTEAD.");
}

// The number of the enum value is the place in the list. With a single clip in otherClips,
// CoinDeposit (0) finds it and CoinCollect (1) gets nullptr.
static ClipRef ClipOf(const std::vector<ClipRef>& clips, auto kind) {
  const auto index = static_cast<size_t>(kind);
  return index < clips.size() ? clips[index] : nullptr;
}

Sound* Sound::instance() {
  // Add must run OnCreated before it returns, for only that sets _instance.
  if (!_instance) SceneObject::Make("Sound")->Add<Sound>();
  return _instance;
}

void Sound::OnCreated() {
  _instance = this;
}

bool Sound::IsMuted() {
  Discourage();
  return WGSoundController::IsMuted();
}

bool Sound::IsEnabled() {
  Discourage();
  return WGSoundController::IsEnabled();
}

void Sound::SetEnabled(bool enabled) {
  Discourage();
  WGSoundController::SetEnabled(enabled, false);
}

// Gives no warning, as OnStart runs it without any caller.
void Sound::UpdateSetting() {
  WGSoundController::UpdateSetting();
}

void Sound::Play(const ClipRef& clip, float pitch) {
  Discourage();
  Sounds::Play(clip, {.pitch = pitch});
}

void Sound::PlayButton(Button button) {
  Play(ClipOf(buttonClips, button));
}

void Sound::Play(Others other, float volume) {
  Discourage();
  Sounds::Play(ClipOf(otherClips, other), {.volume = volume});
}

void Sound::PlayLooping(Others other, float volume) {
  // Only one voice is held, so the former one stops before it is overwritten; StopLooping could
  // not reach it afterwards.
  looping_.Stop();
  looping_ = Sounds::Play(ClipOf(otherClips, other), {.volume = volume});
}

void Sound::StopLooping() {
  looping_.Stop();
}
