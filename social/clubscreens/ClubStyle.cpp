/*
 * Creates the style question at first use and never deletes it.
 */
#include "social/clubscreens/ClubStyle.h"

Question<ClubStyle>& ClubStyle::OfThisGame() {
  static auto& question = *new Question<ClubStyle>("ClubStyle.OfThisGame");
  return question;
}
