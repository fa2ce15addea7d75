/*
 * Runs one answer button: it stores a text, hands it to the main controller when tapped, and shows
 * by colour and mark how the choice turned out. SetupButton has to come first for a question, as
 * the later comparisons use the text it stores, and it clears the colour and marks left from the
 * question before.
 */
#include "games/trivia/screen/QZRQuestionButton.h"

#include "app/player/CKeystash.h"
#include "app/support/CompanyDevices.h"
#include "economy/counters/CurrencyParticles.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "games/trivia/experts/QZRExpert.h"
#include "games/trivia/round/QZRMainController.h"
#include "games/trivia/screen/QZRGameplayUI.h"

DESCRIBE(QZRQuestionButton, Component) {
  REQUIRED(myText, background, rightMark, wrongMark, rankupEffect, expertSprite, expertFrame);
  FIELDS(defaultColor, correctColor, incorrectColor);
}

void QZRQuestionButton::SetupButton(const std::string& answerToDisplay) {
  answer_ = answerToDisplay;
  Get<Button>()->clicked.Set(this, &QZRQuestionButton::OnButtonClicked);
  Get<Button>()->costly = true;  // who taps a wait away has not chosen yet
  background->SetColor(defaultColor);
  // Green text needs a company device and the flag together; the current game is looked up only
  // when both hold.
  const bool tells = CompanyDevices::CompanyDevice() && CKeystash::GetBool("hackAnswer") &&
                     answer_ == QZRMainController::getCurrentGame()->currentQuestionData.answer;
  myText->SetText(answer_);
  myText->SetColor(tells ? Color{0, 1, 0, 1} : Color{1, 1, 1, 1});
  for (SceneObject* const mark : {rightMark, wrongMark, expertFrame}) mark->SetActive(false);
}

// Enabling takes effect at once, even while the fade runs. The fade has a name so that a new call
// replaces the old one without stopping the shake on the same object.
void QZRQuestionButton::SetButtonState(bool state, bool immediate) {
  constexpr std::string_view kFade = "fade";
  Get<Button>()->SetEnabled(state);
  Tween::KillAll(object(), kFade);
  if (immediate)
    Get<FadeGroup>()->SetAlpha(state ? 1 : 0);
  else
    Tween::Alpha(object(), state ? 1 : 0, 0.35f).SetName(kFade);
}

void QZRQuestionButton::SetAnswerSelectedState(const std::string& correctAnswer,
                                               const std::string& selectedAnswer) {
  const bool right = answer_ == correctAnswer, chosen = answer_ == selectedAnswer;
  // A wrong choice thus leaves two buttons on screen, the chosen and the right one; a right choice
  // leaves one.
  if (!right && !chosen) return SetButtonState(false, false);
  background->SetColor(right ? correctColor : incorrectColor);
  SceneObject* const mark = right ? rightMark : wrongMark;
  mark->SetActive(true);
  Tween::Scale(mark, 1, 0.25f).From({0.2f, 0.2f}).SetEase(Ease::kOutBack);
  if (!right)
    Tween::Shake(object(), Vec2{14, 0}, 0.35f);
  else if (chosen && !QZRMainController::IsPlayingQotd())
    rankupEffect->PlayParticles(QZRGameplayUI::Instance()->RankPlace(), 5, true);
}

void QZRQuestionButton::DisplayExpert(const QZRExpert* exp) {
  expertFrame->SetActive(exp);
  if (exp) expertSprite->SetSprite(exp->mySprite());
}

void QZRQuestionButton::OnButtonClicked() {
  QZRMainController::Instance()->OnAnswerClicked(answer_);
}
