#pragma once
// Pays a prize and then lets it be seen. Its template is "events/frame/collector"; the window of
// events has one.
//
//   window->collector->Collect(*handler, {window.get(), &EventWindow::Close});

#include "engine/data/Decimal.h"
#include "engine/scene/Component.h"

class CurrencyCollectAnimationInstantiator;
class GridCoinCollectAnimationInstantiator;
class WGEventHandler;
struct WonPrize;

class RewardCollector : public Component {
 public:
  Ref<GridCoinCollectAnimationInstantiator> coins;
  Ref<CurrencyCollectAnimationInstantiator> golden;
  Ref<SceneObject> prize;  // from where it flies; none: the middle

  // By Winnings::Pay. Nothing happens, and it says so, while the last one is still on show. `then`
  // runs once it has been seen; at once for a bonus game, which opens behind this window.
  bool Collect(const WonPrize& won, Action taken, Action then = {});
  bool Collect(WGEventHandler& event, Action then = {});  // what it owes
  // For what is in the balance already, such as a purchase.
  void Show(const Decimal& coinsGained, int goldenGained, Action then = {});
  bool busy() const { return flights_ > 0; }

  void OnDisabled() override;

 private:
  void Landed();
  void UpdateCounters();

  int flights_ = 0;
  Action then_;
};
