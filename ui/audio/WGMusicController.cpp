#include "ui/audio/WGMusicController.h"

#include "app/player/CKeystash.h"
#include "app/scenes/WGLaunchSceneManager.h"
#include "app/support/KVQDebug.h"
#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/sound/Music.h"
#include "ui/audio/Play.h"
#include "ui/audio/WGAudioController.h"

static constexpr std::string_view kMusicEnabled = "music_enabled";
static constexpr float kFadeSeconds = 1;

DESCRIBE(WGMusicController, Component) {}

static const Step lobby(kAllGames, WGLaunchSceneManager::LobbyStarts(), 0,
                        [] { PlayMusic(MusicType::Menu); });

const WGAudioDefinition& WGMusicController::definition() const {
  return Get<WGAudioController>()->GetDefinition();
}

bool WGMusicController::IsPlaying() const {
  return !Music::playing().empty();
}

void WGMusicController::Play(MusicType type, int trackIndex) {
  if (type == MusicType::None) return;
  if (type == currentMusicType && trackIndex == currentTrack && IsPlaying()) return;
  change_.Stop();  // two changes at once would fight over what plays in the end
  change_ = StartRoutine(ChangeTrack(type, trackIndex));
}

void WGMusicController::PlayRandomMusicTrack(MusicType type) {
  const int tracks = static_cast<int>(definition().tracks(type).size());
  if (tracks > 0) Play(type, Random().Below(tracks));
}

void WGMusicController::PlayForLevel() {
  const auto* const audio = WGAudioController::Instance();
  if (audio && audio->music->CurrentType() != MusicType::Gameplay)
    audio->music->PlayRandomMusicTrack(MusicType::Gameplay);
}

Routine WGMusicController::ChangeTrack(MusicType type, int trackIndex) {
  const auto& tracks = definition().tracks(type);
  if (tracks.empty()) co_return;
  const int track = trackIndex % static_cast<int>(tracks.size());
  const std::string& name = tracks[static_cast<size_t>(track)];
  Log::Info("Playing new music (", type, ") <COLOR=#DDFF99>", name, "</COLOR>");

  const float fade = definition().fadeBetweenTracks ? kFadeSeconds : 0;
  if (IsPlaying()) Stop(fade);
  if (const double rest = silentFrom_ - Time::realNow(); rest > 0) co_await RealSeconds(rest);
  currentMusicType = type;
  currentTrack = track;
  // The lobby's further tracks belong to short scenes, and begin with their tune.
  if (IsEnabled()) Music::Play(name, fade, type == MusicType::Menu && track > 0);
}

void WGMusicController::FadeOutMusic() {
  change_.Stop();
  Stop(kFadeSeconds);
}

void WGMusicController::Stop(float fadeSeconds) {
  Music::Stop(fadeSeconds);
  silentFrom_ = Time::realNow() + fadeSeconds;
}

bool WGMusicController::IsEnabled() {
  return CKeystash::GetBool(kMusicEnabled, true);
}

void WGMusicController::SetEnabled(bool enabled, bool updateMusic) {
  CKeystash::SetBool(kMusicEnabled, enabled);
  if (updateMusic) UpdateSetting();
}

void WGMusicController::UpdateSetting() {
  if (IsEnabled()) return Play(currentMusicType, currentTrack);
  KVQDebug::Log("WGMusicController.UpdateSetting :: stop the music");
  change_.Stop();
  Stop(0);
}

void WGMusicController::ToggleMute(bool mute) {
  Music::SetVolume(mute ? 0 : definition().defaultMusicVolume);
}
