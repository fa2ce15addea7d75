#include "games/trivia/powerups/PowerupButtons.h"

#include "common/Localization.h"
#include "games/trivia/round/QZRMainController.h"
#include "ui/windows/KVQWindow.h"

using Round = QZRMainController;

static const auto describedHint = Describe<QZRHintButton, QZRPowerupButton>("QZRHintButton");
static const auto describedReroll =
    Describe<QZRRerollQuestionButton, QZRPowerupButton>("QZRRerollQuestionButton");
static const auto describedMoreTime = Describe<QZRMoreTimeButton, MyButton>("QZRMoreTimeButton");
static const auto describedWindow =
    Describe<QZRPowerupFtuxWindow, Component>("QZRPowerupFtuxWindow");

void QZRHintButton::OnPowerupSuccess() {
  Round::Instance()->RemoveTwo(powerup.price(), powerup.remainingTime);
}

std::string QZRHintButton::GetFtuxText() const {
  return Localization::Localize("trv_5050_ftux", "50 /50\nRemove 2 wrong answers.\nTry it now!");
}

bool QZRRerollQuestionButton::IsPowerupAvailable() const {
  return !Round::Instance()->IsPlayingChallenge() &&
         !Round::getCurrentGame()->currentGameplayState.rerollQuestionPowerupUsed;
}

void QZRRerollQuestionButton::OnPowerupSuccess() {
  Round::Instance()->RerollQuestion(powerup.price(), powerup.remainingTime);
}

std::string QZRRerollQuestionButton::GetFtuxText() const {
  return Localization::Localize("trv_reroll_ftux",
                                "Reroll Question\nGet a new question.\nTry it now!");
}

void QZRPowerupFtuxWindow::Close() {
  KVQWindow::CloseWindow(object());
}
