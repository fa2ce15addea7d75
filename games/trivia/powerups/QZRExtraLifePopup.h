#pragma once
// Tells that a free life has saved the quiz, and, where the knobs allow it, gives more for videos.
// It always leads on to the window between the questions.

#include "app/timing/FrameSkipper.h"
#include "economy/ads/RewardedVideo.h"

class PanelryNetworkedButton;

class QZRExtraLifePopup : public FrameSkipper {
 public:
  Ref<SceneObject> rewardedVideoPopup, basicPopup;
  Ref<Button> continueButton, OGContinueButton, getFreeLivesButton;
  Ref<Label> infoText, buttonText, extraLifeQuantityText, timerText, OGinfoText;
  Ref<PanelryNetworkedButton> extraLifeRewardedButton;

  void Init(bool rewardedPopup, HeyZapAdTag tag);
  void OnFreeHintClick(bool result);  // connected
  void OnGetLivesClicked() { ShowPanel(true); }
  void OnContinueClicked();

  void OnEnabled() override;

 protected:
  void UpdateLogic() override { UpdateTimerText(); }

 private:
  void ShowPanel(bool videos);
  void UpdatePopup();
  void UpdateTimerText();
  void OnVideoResponse(VideoOutcome outcome, int watchedBefore);

  HeyZapAdTag myTag = HeyZapAdTag::unknown;
};

// The flyout for a life that videos have earned.
class QZRExtraLifeAwarded : public Component {
 public:
  Ref<Button> continueButton;
  Ref<Label> extraLifeText;
  Ref<Particles> trailParticles;

  void OnEnabled() override;

 private:
  Routine CountAndClose();
};
