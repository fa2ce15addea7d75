#include "games/trivia/categories/QZRCategoryRankDisplay.h"

#include "engine/scene/Type.h"
#include "engine/ui/graphics/Image.h"

using This = QZRCategoryRankDisplay;
static const auto described = Describe<This, Component>("QZRCategoryRankDisplay")
                                  .Required("categoryIcon", &This::categoryIcon)
                                  .Required("progressBar", &This::progressBar);
static const auto describedStars =
    Describe<QZRRankParticles, CurrencyParticles>("QZRRankParticles");

void This::DisplayCategoryRank(SpriteRef categorySp, float startProgress, float endProgress) {
  categoryIcon->SetSprite(categorySp);
  Show();
  Tween::Alpha(object(), 1, 0.2f).From(0);
  if (startProgress < endProgress)
    Tween::Fill(progressBar->object(), endProgress, 1).From(startProgress);
}
