#pragma once
// The music of the running game: one track at a time, the old one fading out before the next fades
// in. While the player has music off, it remembers what would play. See WGAudioController.

#include "engine/scene/Component.h"
#include "ui/audio/WGAudioDefinition.h"

class WGMusicController : public Component {
 public:
  void Play(MusicType type, int trackIndex = 0);  // an index past the last track starts over
  void PlayRandomMusicTrack(MusicType type);
  // A random track of the levels. One that plays already goes on, from level to level.
  static void PlayForLevel();
  void FadeOutMusic();

  MusicType CurrentType() const { return currentMusicType; }  // started last
  int CurrentTrack() const { return currentTrack; }           // Nothing calls this yet.
  bool IsPlaying() const;

  static bool IsEnabled();  // by the player
  void SetEnabled(bool enabled, bool updateMusic = false);
  void UpdateSetting();        // starts or stops the music as the player wants it
  void ToggleMute(bool mute);  // it goes on, unheard

  void OnStart() override { ToggleMute(false); }

 private:
  void Stop(float fadeSeconds);
  Routine ChangeTrack(MusicType type, int trackIndex);
  const WGAudioDefinition& definition() const;

  MusicType currentMusicType = MusicType::None;
  int currentTrack = 0;
  double silentFrom_ = 0;  // real time at which the old track has faded out
  RoutineHandle change_;   // waits for that
};
