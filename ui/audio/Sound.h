#pragma once
// The older sound player, for games that have no WGAudioController. New code does not use it: each
// call says so in the log.

#include "engine/scene/Component.h"
#include "engine/sound/Sounds.h"

#include <vector>

class Sound : public Component {
 public:
  enum class Button { Default };
  enum class Others { CoinDeposit, CoinCollect };

  static Sound* instance();  // one without any clips when no scene has one

  std::vector<ClipRef> buttonClips;  // in the order of Button
  std::vector<ClipRef> otherClips;   // in the order of Others

  static bool IsMuted();  // Nothing calls this yet.
  static bool IsEnabled();
  void SetEnabled(bool enabled);
  static void UpdateSetting();

  void Play(const ClipRef& clip, float pitch = 1);
  void PlayButton(Button button = Button::Default);  // Nothing calls this yet.
  void Play(Others other, float volume = 1);
  void PlayLooping(Others other, float volume = 1);  // Nothing calls this yet.
  void StopLooping();                                // Nothing calls this yet.

  void OnCreated() override;
  void OnStart() override { UpdateSetting(); }

 private:
  Voice looping_;
};
