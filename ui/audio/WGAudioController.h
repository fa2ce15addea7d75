#pragma once
// The audio of the running game: its sounds, its music and the definition that lists both. There
// while the player is in lobby, game or mini-game; elsewhere Instance() may be none. Whoever only
// wants something heard takes Play.h.

#include "app/KestrelSingleton.h"
#include "ui/audio/WGMusicController.h"
#include "ui/audio/WGSoundController.h"

class WGAudioController : public KestrelSingleton<WGAudioController> {
 public:
  // Never none while this lives.
  WGSoundController* sound = nullptr;
  WGMusicController* music = nullptr;

  // The game's own, else the shared one; an empty one, with an error in the log, without both.
  const WGAudioDefinition& GetDefinition();
  bool IsSoundEnabled() const { return sound->IsEnabled(); }
  bool IsMusicEnabled() const { return music->IsEnabled(); }
  bool IsMusicPlaying() const { return music->IsPlaying(); }  // Nothing calls this yet.
  // All silent, for instance during an ad; the player's own settings stay.
  void ToggleMute(bool mute);

 private:
  void InitKestrelSingleton() override;
  void AnswerClick(Button* button);

  const WGAudioDefinition* definition = nullptr;
  bool missed_ = false;  // and the log says so
};
