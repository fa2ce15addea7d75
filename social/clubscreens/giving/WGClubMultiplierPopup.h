#pragma once
// Any member raises the multiplier of the club's points, by one of four steps. Their price grows
// with the square of the multiplier.

#include "engine/data/Decimal.h"
#include "engine/scene/Component.h"

#include <vector>

class PanelryNetworkedButton;
class TweenCoinsText;

namespace KVQ::Social::Leagues {

class WGClubMultiplierPopup : public Component {
 public:
  static constexpr Decimal maxMultiplier = 999;

  Ref<TweenCoinsText> statviewText;
  Ref<Label> currentMultiplierText;
  Ref<SceneObject> currentMultiplierOverlay;  // flashes
  std::vector<Ref<PanelryNetworkedButton>> multiplierButtons;
  std::vector<Ref<Label>> multiplierTexts, costTexts;  // in the same order
  Ref<Button> closeButton, storeButton;
  Ref<SceneObject> purpose, orderWaits;  // one stands in the place of the other
  Ref<Particles> trailParticles, burstParticles;

  Decimal CalculateMultiplierCost(const Decimal& increase) const;
  void UpdateCurrentMultiplier(bool animate);
  void UpdateMultiplierCosts();
  void ShowBalance();
  void OnMyGuildUpdate();  // the order that waits may have been settled
  void ToggleButtonsInteractable(bool interactable);
  void ContributeMultiplier(int index, bool connected);
  void OnAddMultiplierSuccess(bool success);
  void OnCloseClicked();
  void OnStoreButtonClicked();

  void OnCreated() override;

 private:
  void ReadMultiplier();

  Decimal costScale, currentMultiplier{"1.0"};
  std::vector<Decimal> multiplierValues;  // one for each button that shows
  int currentIndex = 0;                   // of the purchase under way
  bool buying_ = false;
};

}  // namespace KVQ::Social::Leagues
