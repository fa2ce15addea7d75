#pragma once
// No life is left: the player waits, watches a video for one, or buys them all.

#include "app/timing/FixedIntervalUpdater.h"

class GridCoinCollectAnimationInstantiator;
enum class VideoOutcome;

namespace Pawlexa {

class PWQOutOfLivesPopup : public FixedIntervalUpdater {
 public:
  static constexpr int LIVES_CREDITED_PER_ADVIEW = 1, LIVES_CREDITED_PER_PURCHASE = 5;

  Ref<Button> buttonClose, buttonWatchAd, buttonPurchaseLives;
  Ref<GridCoinCollectAnimationInstantiator> coinsAnimControl;
  Ref<SceneObject> lifeCountDisplay, nextLife;
  Ref<Label> headerLabel, lifeCountLabel, lifeTimerValueLabel, buttonWatchAdLifeQtyLabel,
      buttonPurchaseLivesQtyLabel, buttonPurchaseLivesCostLabel;

  // It runs at the very end, after any trip to the store.
  void Init(Action onCloseAction);

  void OnCreated() override;

 protected:
  void UpdateLogic() override;

 private:
  void ShowLives(int lives);
  bool Busy() const;
  void OnPurchaseClicked();
  void OnWatchAdClicked();
  void OnVideoResponse(VideoOutcome outcome);
  Routine CountUp(int amount);

  RoutineHandle counting_;
};

}  // namespace Pawlexa
