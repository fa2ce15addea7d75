#pragma once
// A bubble with a fragment of a word: on the field, or on the row of those chosen.

#include "engine/scene/Component.h"

namespace KVQ::Minigames::Bubbles {

class WordBubblesBubble : public Component {
 public:
  Ref<Label> myLetter;
  Ref<Image> image;
  std::string Text;
  Color color;
  int Index = 0;  // among the level's fragments

  void Setup(const std::string& text, const Color& tint, int index = -1);
  void Appear(float delay = 0) const;
  void SetTappable(bool tappable) { tappable_ = tappable; }

  void OnCreated() override;

 protected:
  virtual void OnTap();

 private:
  bool tappable_ = true;
};

class WordBubblesBubbleSelect : public WordBubblesBubble {
 protected:
  void OnTap() override;
};

}  // namespace KVQ::Minigames::Bubbles
