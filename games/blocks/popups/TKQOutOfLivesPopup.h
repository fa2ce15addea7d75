#pragma once
// For who wants to play without a life: the time to the next one, one for a video, five for coins.

#include "app/timing/FrameSkipper.h"

class GridCoinCollectAnimationInstantiator;
class PanelryNetworkedButton;
enum class VideoOutcome;

namespace Tessarock {

class TKQOutOfLivesPopup : public FrameSkipper {
 public:
  static constexpr int LIVES_CREDITED_PER_ADVIEW = 1, LIVES_CREDITED_PER_PURCHASE = 5;

  Ref<Label> headerLabel;
  Ref<Button> buttonClose;
  Ref<GridCoinCollectAnimationInstantiator> coinsAnimControl;
  Ref<SceneObject> lifeCountDisplay;
  Ref<Label> lifeCountLabel, lifeTimerHeaderLabel, lifeTimerValueLabel;
  Ref<PanelryNetworkedButton> buttonWatchAd;
  Ref<Label> buttonWatchAdLifeQtyLabel, buttonWatchAdLabel;
  Ref<Button> buttonPurchaseLives;
  Ref<Label> buttonPurchaseLivesQtyLabel, buttonPurchaseLivesCostLabel;

  // Runs when the popup is closed, but not when it goes with its scene.
  void Init(Action onCloseAction) { onPopupClosed.Add(std::move(onCloseAction)); }

  void OnStart() override;
  void OnDisabled() override;

 protected:
  void UpdateLogic() override;

 private:
  void UpdateView();
  void ShowLives(int lives);
  void ShowPrice();
  void ToggleAllButtonsInteractable(bool isInteractable);
  void OnPurchaseClicked();
  void OnWatchAdClicked();
  void OnVideoResponse(VideoOutcome outcome);
  void CountUp();
  void CloseWindow();

  Event<> onPopupClosed;
  int prevLifeCount = 0;  // as last shown
  bool waiting_ = false;  // for a video, or for the lives that are being counted
};

}  // namespace Tessarock
