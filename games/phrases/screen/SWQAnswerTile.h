#pragma once
// One slot of the board: empty, with a letter that was typed, or with its own letter on gold.

#include "engine/scene/Component.h"
#include "engine/scene/tweens/Tween.h"

class SWQAnswerTile : public Component {
 public:
  static constexpr float textTweenDuration = 0.3f;

  Ref<Label> myText;
  Ref<Image> highlightBg;  // the caret
  Ref<Image> face;         // under the letter; comes and goes with it
  Ref<SceneObject> piece;  // both of them

  char32_t myChar() const { return myChar_; }  // Nothing calls this yet.
  void Setup(char32_t letter, bool revealed);  // a space makes it a gap between words
  void SetSide(float side);
  void DisplayLetter();
  void DisplayUnconfirmedLetter(char32_t letter);
  void RemoveLetter();
  void Highlight(bool isVisible);

 private:
  void Show(char32_t letter, bool confirmed);
  void PopIn();

  char32_t myChar_ = 0, typed_ = 0;
  bool displayingLetter = false;
  Tween myTextTween;
};

// Nothing uses this yet. A single letter that is uncovered, for screens beside the board.
class SWQGameplayTile : public Component {
 public:
  Ref<Label> revealedLetter;
  Ref<Image> revealedTileBackground;

  void InitTile(std::string_view letter);
  void RevealLetter();
};
