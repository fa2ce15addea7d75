#include "social/contests/ContestStyle.h"

#include "app/Games.h"

const ContestStyle& ContestStyle::OfThisGame() {
  static constexpr ContestStyle kUsual;
  static constexpr ContestStyle kTrivia{.paysGems = true,
                                        .scoresInFull = true,
                                        .spellsTime = true,
                                        .pluralName = true,
                                        .playsQuizzes = true,
                                        .leaderboardIntro = "QZRLeaderboardIntroPopup"};
  return Games{GameId::Quizline}.HasRunning() ? kTrivia : kUsual;
}
