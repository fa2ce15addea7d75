#pragma once
// A member gives coins towards the club's next level: one of a few amounts, once in a while. The
// server decides; this shows what it has answered. Games whose clubs take gems have
// ClubLevelContribution_WindowGems on their own version of the template.

#include "app/timing/FrameSkipper.h"
#include "engine/data/DateTime.h"
#include "engine/data/Decimal.h"
#include "net/tracking/TrackerPurchasePoints.h"

#include <string>
#include <vector>

class CoinCurrencyCollectAnimationInstantiator;
class CurrencyCollectAnimationInstantiator;
class GemsCollectAnimationInstantiator;
class PanelryNetworkedButton;
enum class CurrencyType;

namespace KVQ::Social::Leagues {

class ClubLevelContribution_Window : public FrameSkipper {
 public:
  enum class ContributeState { MAX_LEVEL, CONTRIBUTE, TIMER, WAIT };

  Ref<Label> clubNameText, clubLevelText, progressRemainingText;
  Ref<Slider> clubLevelSlider;
  std::vector<Ref<Button>> selectionButtons;
  std::vector<Ref<Label>> choiceButtonsText;  // in the same order
  Ref<FadeGroup> choicesCanvasGroup;
  Ref<PanelryNetworkedButton> contributeButton;
  Ref<Label> contributeButtonLabel, contributeButtonAmount, contributeButtonTime;
  Ref<SceneObject> contributeButtonAmountGroup, contributeButtonTimeGroup, contributeButtonOverlay;
  Ref<SceneObject> contributeLowCreditsError, contributeCooldownError, contributeMaxLevelError;
  Ref<SceneObject> purpose, orderWaits;   // one stands in the place of the other
  Ref<SceneObject> contributeAnimParent;  // where the gift flies
  Ref<Particles> levelUpParticles;
  Ref<CoinCurrencyCollectAnimationInstantiator> coinsGainedAnim;

  void RefreshUI(bool enabling);
  void SetSelectedIndex(int index);
  void SetContributeButtonState(ContributeState state);
  void ContributeButton_OnInitialClick();
  void ContributeButton_OnConnectionClick(bool connected);
  void OnContributeButtonClick();
  void SuccessfulContribution(bool success);
  void ConcludeAnimation() { isAnimating = false; }

  void OnMyGuildUpdate();
  void OnEnabled() override { RefreshUI(true); }
  void OnStart() override;
  void OnDisabled() override;

 protected:
  // All that differs between coins and gems.
  struct Currency {
    CurrencyType type;
    Decimal balance;
    CurrencyCollectAnimationInstantiator* animation;
    std::string remainingFormat;
    TrackerPurchasePoints purchasePoint;
  };
  virtual Currency currency() const;

  void UpdateLogic() override;

 private:
  bool isAwaitingPing() const;
  TimeSpan CooldownLeft() const;
  void SetSliderValue(float val, bool instant);
  void SetProgressRemainingText();
  void HideErrors();
  bool CheckAllowedAndShowError();
  Routine DeferredUpdate(bool success);
  void RedirectToStore();

  int selectedIndex = 1;
  bool isAnimating = false, isAwaitingResponse = false;
  std::vector<Decimal> contributionValues;
  DateTime lastDonationTime;
  Decimal ContributionAmountCredits;  // of the contribution under way
};

class ClubLevelContribution_WindowGems : public ClubLevelContribution_Window {
 public:
  Ref<GemsCollectAnimationInstantiator> gemGainedAnim;

 protected:
  Currency currency() const override;
};

}  // namespace KVQ::Social::Leagues
