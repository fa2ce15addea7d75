#pragma once
// Hands over the gift for coming back. It is asked for under the name of the base; the game's
// template of that name carries the game's own popup.

#include "app/econ/GameEcon.h"
#include "engine/scene/Component.h"

#include <optional>

class CurrencyCollectAnimationInstantiator;
class GridCoinCollectAnimationInstantiator;
class PanelryNetworkedButton;

class ReturnGameGiftPopup : public Component {
 public:
  Ref<PanelryNetworkedButton> collectButton;

  virtual void Setup(const std::optional<ReturnGameGiftReward>&) {}
  virtual void OnConnectionClick(bool /*connected*/) {}
  virtual void Close();

  void OnCreated() override;
};

namespace Larderlux {

class LDQReturnGameGiftPopup : public ReturnGameGiftPopup {
 public:
  Ref<SceneObject> coinReward, spinReward;
  Ref<Label> coinAmountTxt, spinAmountTxt;
  Ref<GridCoinCollectAnimationInstantiator> coinsAnim;
  Ref<CurrencyCollectAnimationInstantiator> spinsAnim;
  // Shown once collecting has failed: says why, and lets the player go on. The gift stays owed.
  Ref<SceneObject> offlineNote;

  void Setup(const std::optional<ReturnGameGiftReward>& reward) override;
  void OnConnectionClick(bool connected) override;

 private:
  ReturnGameGiftReward currentReward;
  bool collected_ = false;
};

}  // namespace Larderlux
