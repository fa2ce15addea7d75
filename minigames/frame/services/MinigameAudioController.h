#pragma once
// The music and sounds of a mini-game, by the player's switches. Each game's scene has one, from
// "minigames/frame/Audio", with its own clips.

#include "app/KestrelSingleton.h"
#include "engine/sound/Sounds.h"

class ClipObjects;

namespace KVQ::Minigames {

class MinigameAudioDefinition : public Component {
 public:
  std::vector<std::string> musicClips;
  std::vector<ClipRef> buttonClickClips;
  std::vector<ClipObjects*> gameSpecificClips() const;  // those below it
};

class MinigameAudioController : public KestrelSingleton<MinigameAudioController> {
 public:
  Ref<MinigameAudioDefinition> definition;
  ClipRef coinCollectSFX;

  static bool IsSoundEnabled();
  static bool IsMusicEnabled();
  static bool IsSoundMuted() { return !IsSoundEnabled(); }  // Nothing calls this yet.
  static bool IsMusicMuted() { return !IsMusicEnabled(); }  // Nothing calls this yet.

  void StartMusic(int clipIndex = 0) const;
  void StopMusic() const;  // Nothing calls this yet.

  void PlayButtonSound(int clipIndex = 0, float volumeScale = 1) const;
  void PlayOneShot(const ClipRef& clip, float volumeScale = 1) const;
  // The id in any letter case; an index past the end means the last clip.
  void PlayGameSpecificSound(std::string_view id, int clipIndex, float volumeScale = 1) const;
  void PlayGameSpecificSound(std::string_view id, float volumeScale = 1) const;
  void PlayGameSpecificSound(std::string_view id, bool randomIndex, float volumeScale = 1) const;
  void PlayCoinCollect() const;

  void OnStart() override;

 private:
  std::vector<ClipRef> ClipsOf(std::string_view id) const;
  void PlayOneOf(const std::vector<ClipRef>& clips, int index, float volumeScale) const;
};

inline MinigameAudioController& Audio() {
  return *MinigameAudioController::Instance();
}

}  // namespace KVQ::Minigames
