#pragma once
// What the wheel and the slot machine do alike: each is somebody's reward, pays its own prize once,
// shows it and closes. `Winnings::Pay` opens them.

#include "engine/scene/Component.h"

class CurrencyCollectAnimationInstantiator;
class GridCoinCollectAnimationInstantiator;

class BonusGamePopup : public Component {
 public:
  std::string id, name;          // among the Winnings; his devices draw the same prize by its name
  std::string trackEventSource;  // the name of the game, unless the opener gives its own
  Ref<GridCoinCollectAnimationInstantiator> coinsAnim;
  // What is won takes the place of the invitation.
  Ref<SceneObject> invitation, prize, prizeInCoins, prizeInGolden;
  Ref<Label> prizeText;

  ~BonusGamePopup() override = 0;

  void SetOnClose(Action action);  // after those that it has

 protected:
  explicit BonusGamePopup(std::string_view game) : trackEventSource(game), game_(game) {}

  void PayCoins(int amount);
  void PayGoldenCurrency(int amount);
  void AnnouncePrize(int amount, bool coins);
  // What has been paid flies to its counter.
  void ShowCoins(int amount, Action then);
  void ShowGoldenCurrency(CurrencyCollectAnimationInstantiator& counter, int amount, Action then);

 private:
  std::string_view game_;
};
