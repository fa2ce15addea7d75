#pragma once
// The hand that leads through the first word of the first level.

#include "minigames/jumble/WordJumbleWordArea.h"

namespace KVQ::Minigames::WordJumble {

class WordJumbleGameplayController;

class WordJumbleFTUX : public Component {
 public:
  Ref<Image> handImage;
  std::string answer;
  int curIndex = 0;                              // of the letter that is asked for
  std::vector<Ref<WordJumbleLetterTile>> tiles;  // still to tap
  Ref<WordJumbleLetterTile> curTile;
  Ref<SceneObject> caption;

  void Init(const WordJumbleGameplayController& controller);
  void OnTileClicked();
  void OnWordComplete();

  void OnFixedStep() override;

 private:
  void PointAtNextTile();

  float progress_ = 0, step_ = 0;  // of the hand's flashing
};

}  // namespace KVQ::Minigames::WordJumble
