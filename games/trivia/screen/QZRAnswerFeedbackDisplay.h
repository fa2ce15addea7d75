#pragma once
// The banner that says whether the answer was right.

#include "engine/scene/Component.h"
#include "engine/ui/Sprites.h"

class QZRAnswerFeedbackDisplay : public Component {
 public:
  SpriteRef correctSprite, incorrectSprite;
  Ref<Image> resultImage;
  Ref<Label> resultText;

  void DisplayResult(bool correct);
  void Hide() { object()->SetActive(false); }
};
