#pragma once
// How the last tournament ended for the player. Its prize has been paid when it opens: collecting
// only lets that be seen, and then hands the cards to the gift box.

#include "engine/scene/Component.h"
#include "features/gifts/GiftReward.h"

class CurrencyCollectAnimationInstantiator;
class GridCoinCollectAnimationInstantiator;
class TournamentsTierDisplay;

class TournamentsResultsPopup : public Component {
 public:
  Ref<Button> button_continue, button_collect;
  Ref<TournamentsTierDisplay> tier_display;
  Ref<Label> text_rank, text_rank_ordinal;
  // Each on an object that comes and goes with it.
  Ref<Label> text_gemReward, text_coinReward, text_cardReward;
  Ref<SceneObject> giftReward, promotion, demotion, victorySystem;
  Ref<GridCoinCollectAnimationInstantiator> coinsAnimControl;
  Ref<CurrencyCollectAnimationInstantiator> gemAnimControl, foodAnimControl;

  void ShowResults(int coinReward, int gemsOrPetFoodReward, const Gift& gifts, int rankIndex,
                   int lastTournamentTier);
  void OnCollectContinueClicked();
  void OnCollectAnimsFinished();
  static int PlayerCurrentGemsOrPetFood();

  void OnCreated() override;
  void OnStart() override;

 private:
  CurrencyCollectAnimationInstantiator& SecondCounter() const;

  int coins = 0, gemsOrPetFood = 0;
  Gift giftRewards;
  bool canCollect = false;
  int counting_ = 0;  // counters that have not reached their end
};
