#pragma once
// Leads through the first level of a spelling game: only the right key can be tapped, and a hand
// points at it when the player hesitates.

#include "engine/scene/tweens/Tween.h"

namespace KVQ::Minigames {

class SpellingScreen;
class SpellingTile;

class SpellingGuide {
 public:
  static constexpr float kWaitSeconds = 3;

  Ref<SpellingTile> currentLetter;

  virtual void ShowFTUX() = 0;
  void Stop() { waiting_.Kill(); }

 protected:
  ~SpellingGuide() = default;

  bool LeadToNextLetter(SpellingScreen& screen);  // false: there is none
  void ShowHand(SpellingScreen& screen);

 private:
  Tween waiting_;
};

}  // namespace KVQ::Minigames
