#pragma once
// The letters on the screen of Word Ladder: a tile of the word, a key, and the key on its way into
// the word.

#include "engine/draw/Sprite.h"
#include "engine/scene/Component.h"

namespace KVQ::Minigames::Ladder {

// Moves the object by that share of its remaining way in each sixtieth of a second.
Routine Approach(Ref<SceneObject> moved, Vec2 stop, float share);

class WordLadderLetter : public Component {
 public:
  Ref<Label> myLetter;
  Ref<Image> image;
  int index = 0;  // in the word
  std::string letter;

  const std::string& Letter() const { return letter; }
  void Setup(std::string_view shown, int place);
  void SetSpriteAndText(const SpriteRef& s, float textSize);

  void OnCreated() override;

 protected:
  virtual void OnTapped();
};

class WordLadderKeyboardLetter : public WordLadderLetter {
 protected:
  void OnTapped() override;
};

class FlyKeyBoardLetter : public Component {
 public:
  Ref<WordLadderKeyboardLetter> keyboardLettet;

  void setUp(std::string_view letter, Vec2 start, Vec2 stop, Action callback);
  void Hide() { object()->SetActive(false); }  // ends the flight, without the callback

 private:
  Routine FlyTo(Vec2 stop, Action callback);
};

}  // namespace KVQ::Minigames::Ladder
