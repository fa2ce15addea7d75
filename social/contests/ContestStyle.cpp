/*
 * Makes the question on the first call and hands out that same object from then on.
 */
#include "social/contests/ContestStyle.h"

Question<ContestStyle>& ContestStyle::OfThisGame() {
  static auto& question = *new Question<ContestStyle>("ContestStyle.OfThisGame");
  return question;
}
