/*
 * Works out what a quiz pays, reports the stars early to those who count them, and hands out the
 * rewards. Of builds the amounts with the facts for tracking, Count passes on only what has not
 * been counted yet, and Pay gives stars and coins.
 */
#include "games/trivia/round/QuizReward.h"

#include "app/Rewards.h"
#include "economy/golden/VazezeZudozaZuvivir.h"
#include "games/trivia/econ/QZREcon.h"
#include "games/trivia/events/crazy/QZRCrazyCategoriesEventHandler.h"
#include "games/trivia/round/QZRMainController.h"
#include "games/trivia/round/QZRStarsManager.h"
#include "games/trivia/round/QZRStreakManager.h"

#include <algorithm>

QuizReward QuizReward::Of(const QZRQuizProgress& quiz, int chestMultiplier) {
  const QZREcon& econ = QZREcon::Get();
  const int entryMultiplier = econ.variableMultipliers[econ.currentMultiplier()];
  const int streak = QZRStreakManager::GetBonusStarReward();
  QuizReward reward;
  reward.starFacts.Set("total points gained ", quiz.totalPointsGained())
      .Set("correct answers ", quiz.correctAnswers())
      .Set("Quiz Start Cost Multiplier", Format("x{0}", entryMultiplier))
      .Set("Streak Bonus", streak)
      .Set("Multiplier Redraw", quiz.hasRerolledChest);
  reward.coinFacts.Set("Multiplier Redraw", quiz.hasRerolledChest)
      .Set("Level Entry Cost", econ.dynamicQuizEntryCost());

  reward.stars = quiz.GetQuizBaseStarReward();
  // A lost quiz keeps its plain points but gets no streak, chest multiplier or coins.
  if (quiz.successfullyCompletedQuiz()) {
    reward.stars = chestMultiplier * (reward.stars + streak);
    reward.coins = chestMultiplier * quiz.GetQuizBaseReward();
  }
  if (QZRMainController::entryType() == QZRMainControllerEntry::normal) {
    // Taken before the stars are multiplied. With 30 points, a streak of 5, chest 2 and entry 3,
    // stars are 70 here, the bonus is 140 and the total 210.
    reward.starFacts.Set("Quiz Start Cost Bonus", reward.stars * (entryMultiplier - 1));
    reward.stars *= entryMultiplier;
  }
  return reward;
}

int QuizReward::TimesStars() {
  return QZRCrazyCategoriesEventHandler::BonusStarsEligable() ? 2 : 1;
}

void QuizReward::Count(QZRQuizProgress& quiz) const {
  const int certain = TimesStars() * QZRStarsManager::WithBonus(stars);
  // Remembers the highest amount counted so far and reports only the rise, so repeated calls count
  // nothing twice: 40, then 60, then 50 report 40, 20 and 0.
  const int before = std::exchange(quiz.countedStars, std::max(quiz.countedStars, certain));
  VazezeZudozaZuvivir::OnAppleAwarded(quiz.countedStars - before);
}

void QuizReward::Pay() const {
  Rewards::Give("chest_stars", stars, {kStarSource, {}, starFacts});
  if (coins > 0) Rewards::Give("credits", coins, {kCoinSource, {}, coinFacts}, Rewards::kFlies);
}
