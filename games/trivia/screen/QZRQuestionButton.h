#pragma once
// One of the four answers of the question screen.

#include "engine/scene/Component.h"

class CurrencyParticles;
class QZRExpert;

class QZRQuestionButton : public Component {
 public:
  Ref<Label> myText;
  Ref<Image> background;
  Ref<SceneObject> rightMark, wrongMark;
  Ref<CurrencyParticles> rankupEffect;
  Color defaultColor{0.968f, 0.364f, 1, 1};
  Color correctColor{0.223f, 0.898f, 0.662f, 1};
  Color incorrectColor{0.997f, 0.285f, 0.462f, 1};
  Ref<Image> expertSprite;
  Ref<SceneObject> expertFrame;  // holds it

  const std::string& myAnswer() const { return answer_; }
  void SetupButton(const std::string& answerToDisplay);
  void SetButtonState(bool state, bool immediate);
  void SetAnswerSelectedState(const std::string& correctAnswer, const std::string& selectedAnswer);
  void DisplayExpert(const QZRExpert* exp);  // who advises it; none: nobody does
  void OnButtonClicked();

 private:
  std::string answer_;
};
