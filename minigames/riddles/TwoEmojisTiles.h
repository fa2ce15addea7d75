#pragma once
// The letter tiles that the player taps, and the blocks of the answer that they fill.

#include "engine/draw/Sprite.h"
#include "engine/scene/Component.h"

namespace KVQ::Minigames::TwoEmojis {

class TwoEmojisItem : public Component {
 public:
  Ref<Label> label;
  Ref<Image> myImage;
  Ref<Button> myButton;
  SpriteRef highlightedSprite, unhighlightedSprite;
  char letter = 0;
  bool isHidden = false;  // its letter is in the answer
  bool isHinted = false;  // used up by a hint, for the rest of the level

  void SetUp(char newLetter);
  void Show();
  void Hide();
  void Hinted();
  void FTUXHighlight();
  void Unhighlight();
  void OnClick();
  std::string ToString() const;
};

class TwoEmojisAnswer : public Component {
 public:
  Ref<Label> myText;
  Ref<Image> myImage;
  Ref<Button> myButton;
  Ref<SceneObject> hintPlate;
  char letter = 0;  // 0: empty
  int index = 0;    // among the answer's letters, across both lines
  bool isHinted = false;
  bool found = false;  // see HintPlaces.h

  void Fill(char newLetter);
  void Empty();
  void OnClick();
  std::string ToString() const;
};

}  // namespace KVQ::Minigames::TwoEmojis
