/*
 * Decides when the two power-ups may be used and hands their use to the main controller, together
 * with the price and the time that remained. The hint reads the state of the current game, so a
 * game must exist when it is asked.
 */
#include "games/trivia/powerups/PowerupButtons.h"

#include "common/Localization.h"
#include "games/trivia/round/QZRMainController.h"

DESCRIBE(QZRHintButton, QZRPowerupButton) {}
DESCRIBE(QZRRerollQuestionButton, QZRPowerupButton) {}
DESCRIBE(QZRMoreTimeButton, MyButton) {}
DESCRIBE(QZRPowerupFtuxWindow, Popup) {}

bool QZRHintButton::IsPowerupAvailable() const {
  const QZRGameplayState& state = QZRMainController::getCurrentGame()->currentGameplayState;
  // One hint is the limit, and at least two possible answers must be left for one to be taken
  // away.
  return state.hintsUsed < 1 && state.possibleAnswers().size() > 1;
}

void QZRHintButton::OnPowerupSuccess() {
  QZRMainController::Instance()->RemoveTwo(powerup.price(), powerup.remainingTime);
}

std::string QZRHintButton::GetFtuxText() const {
  return Localization::Localize("trv_5050_ftux", "50 /50\nRemove 2 wrong answers.\nTry it now!");
}

bool QZRRerollQuestionButton::IsPowerupAvailable() const {
  // Challenges allow no reroll. They are tested first, so the game's state is not read for them.
  return !QZRMainController::Instance()->IsPlayingChallenge() &&
         !QZRMainController::getCurrentGame()->currentGameplayState.rerollQuestionPowerupUsed;
}

void QZRRerollQuestionButton::OnPowerupSuccess() {
  QZRMainController::Instance()->RerollQuestion(powerup.price(), powerup.remainingTime);
}

std::string QZRRerollQuestionButton::GetFtuxText() const {
  return Localization::Localize("trv_reroll_ftux",
                                "Reroll Question\nGet a new question.\nTry it now!");
}
