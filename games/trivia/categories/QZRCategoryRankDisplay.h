#pragma once
// After a right answer: the subcategory's icon, and a bar that grows towards its next rank.

#include "economy/counters/CurrencyParticles.h"
#include "engine/ui/Sprites.h"

class QZRCategoryRankDisplay : public Component {
 public:
  Ref<Image> categoryIcon, progressBar;

  // The bar never moves backwards: after a rank-up it stays where it was.
  void DisplayCategoryRank(SpriteRef categorySp, float startProgress, float endProgress);
  void Show() { object()->SetActive(true); }
  void Hide() { object()->SetActive(false); }
};

// The stars that fly there from the answer; no counter follows them.
class QZRRankParticles : public CurrencyParticles {};
