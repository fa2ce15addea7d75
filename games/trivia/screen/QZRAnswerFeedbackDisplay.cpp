/*
 * Puts up the verdict on an answer: picks the sprite and the localized word, switches the banner
 * on and animates it in. It stays until Hide.
 */
#include "games/trivia/screen/QZRAnswerFeedbackDisplay.h"

#include "common/Localization.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"

DESCRIBE(QZRAnswerFeedbackDisplay, Component) {
  REQUIRED(correctSprite, incorrectSprite, resultImage, resultText);
}

void QZRAnswerFeedbackDisplay::DisplayResult(bool correct) {
  resultImage->SetSprite(correct ? correctSprite : incorrectSprite);
  resultText->SetText(correct ? Localization::Localize("correct_upper", "CORRECT")
                              : Localization::Localize("incorrect_upper", "INCORRECT"));
  object()->SetActive(true);
  // From sets the starting value, so a banner shown a second time fades in again.
  Tween::Alpha(object(), 1, 0.2f).From(0);
  Tween::Scale(resultImage->object(), 1, 0.25f).From({0.3f, 0.3f}).SetEase(Ease::kOutBack);
}
