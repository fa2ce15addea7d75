/*
 * Fades the display in over 0.2 seconds and meanwhile fills the bar from the old share to the new
 * one.
 */
#include "games/trivia/categories/QZRCategoryRankDisplay.h"

#include "engine/scene/Type.h"
#include "engine/ui/graphics/Image.h"

DESCRIBE(QZRCategoryRankDisplay, Component) {
  REQUIRED(categoryIcon, progressBar);
}
DESCRIBE(QZRRankParticles, CurrencyParticles) {}

void QZRCategoryRankDisplay::DisplayCategoryRank(SpriteRef categorySp, float startProgress,
                                                 float endProgress) {
  categoryIcon->SetSprite(categorySp);
  Show();
  Tween::Alpha(object(), 1, 0.2f).From(0);
  // A rank-up can give 0.8 and then 0; as the end is lower, no fill starts.
  if (startProgress < endProgress)
    Tween::Fill(progressBar->object(), endProgress, 1).From(startProgress);
}
