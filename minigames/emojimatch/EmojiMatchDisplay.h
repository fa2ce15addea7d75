#pragma once
// The two kinds of pieces on the board: cards with pictures, and notes with phrases.

#include "engine/scene/Component.h"
#include "engine/ui/touch/Pointer.h"

namespace KVQ::Minigames::EmojiMatch {

enum class MatchDisplayState { Unselected, Selected, Correct, Incorrect };

class EmojiMatchDisplay : public Component,
                          public PressHandler,
                          public HoverHandler,
                          public DragHandler {
 public:
  std::vector<Ref<SceneObject>> backgrounds, circles;  // one for each state
  Ref<SceneObject> correct_check, incorrect_x;
  int index = 0;  // the same for a card and its phrase
  bool completed = false;

  void SetState(MatchDisplayState state);
  void DisplaySelectedState(bool selected);
  void CompleteMe(bool matched);
  Vec2 GetLinePosition() const;  // on the screen

  virtual void SelectMe() = 0;
  virtual void MaybeDeselectMe(bool isDragging) = 0;

  void OnPointerDown(const Pointer&) override { SelectMe(); }
  void OnPointerUp(const Pointer&) override;
  void OnPointerEnter(const Pointer&) override;
  void OnPointerExit(const Pointer& pointer) override;
  void OnDragBegin(const Pointer&) override;
  void OnDrag(const Pointer& pointer) override;
  void OnDragEnd(const Pointer&) override;
};

class EmojiMatchCardDisplay : public EmojiMatchDisplay {
 public:
  Ref<SceneObject> emoji_grid;

  void Init(std::string_view emojis, int pairIndex);  // keys, with commas between
  void SelectMe() override;
  void MaybeDeselectMe(bool isDragging) override;
};

class EmojiMatchPhraseDisplay : public EmojiMatchDisplay {
 public:
  Ref<Label> phraseText;

  void Init(std::string_view phrase, int pairIndex);
  void SelectMe() override;
  void MaybeDeselectMe(bool isDragging) override;
};

}  // namespace KVQ::Minigames::EmojiMatch
