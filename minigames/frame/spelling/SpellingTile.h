#pragma once
// One tile of a spelling game: a key of the keyboard, or a place in the answer row.

#include "engine/draw/Sprite.h"
#include "engine/scene/Component.h"

namespace KVQ::Minigames {

class SpellingTile : public Component {
 public:
  Ref<Label> letter;
  Ref<Button> btn;
  Ref<FadeGroup> canvasGroup;
  Ref<Image> face;  // with the letter below it; it moves, the tile stays
  SpriteRef hiddenTileSprite, shownSprite;
  float textOutline = 4;  // around a hinted letter
  Color hintColor;

  int keyboardIndex = 0;   // of a filled place: that of the key it came from
  int answerIndex = 0;     // of a filled place
  bool locked = false;     // a place that a hint has filled
  bool found = false;      // a place: see HintPlaces.h
  bool submitted = false;  // a key whose letter is in the answer

  void SetHiddenState(bool hidden);  // hidden: an empty place
  void SetHinted();
  void SetSubmitted(bool inUse);

  void Pop(float delay = 0);
  void FlyFrom(const SpellingTile& other);
  void Hop(float delay);

 private:
  SceneObject* FaceAtRest() const;
};

}  // namespace KVQ::Minigames
