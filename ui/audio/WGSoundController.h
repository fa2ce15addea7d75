#pragma once
// The sounds of the running game, by what they are for. Any number may sound at once, but for those
// that take the priority place, where a new one cuts off the old. See WGAudioController.

#include "engine/scene/Component.h"
#include "engine/sound/Sounds.h"
#include "ui/audio/WGAudioDefinition.h"

#include <string_view>
#include <vector>

class WGSoundController : public Component {
 public:
  void PlayButtonSound(ButtonClip clip = ButtonClip::Default, float pitch = 1, float volume = 1);
  void PlayGeneralSound(GeneralClip clip, bool oneShot = true, float pitch = 1, float volume = 1);
  // A clip of a named group; an index past its end means the last one. Without such a group in the
  // game's definition, the sound or series of that name plays: a feature only brings its recipe.
  void PlayGameSpecificSound(std::string_view id, int clipIndex = 0);
  void PlayGameSpecificSound(std::string_view id, bool randomIndex, float volume = 1);

  // Nothing calls these yet.
  bool IsSoundPlaying() const;                  // any but the priority one
  bool IsSoundPlaying(GeneralClip clip) const;  // in the priority place
  static bool IsMuted();

  static bool IsEnabled();  // by the player
  static void SetEnabled(bool enabled, bool tracking = true);
  static void UpdateSetting() { ToggleMute(false); }  // silent or not, as the player wants it
  static void ToggleMute(bool mute);  // silent whatever the player wants, or back to that

  void OnStart() override { UpdateSetting(); }

 private:
  void PlayOnce(const ClipRef& clip, float pitch, float volume);
  const WGAudioDefinition& definition() const;
  std::vector<ClipRef> GroupOf(std::string_view id) const;  // with a log line when empty

  struct OneShot {
    ClipRef clip;
    int64_t frame;  // in which it started
    Voice voice;
  };
  std::vector<OneShot> oneShots_;
  Voice priority_;  // the one in the priority place
  ClipRef priorityClip_;
};
