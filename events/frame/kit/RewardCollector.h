#pragma once
// Settles a reward and then lets it be seen: balance and the mark "paid" are saved together before
// anything moves, so that a killed game has paid once or not yet. Its template is
// "events/frame/collector"; the window of events has one.
//
//   if (!handler->IsRewardReadyToCollect()) return;
//   window->collector->Collect({handler->reward}, "Word Hunt",
//                              {handler, &WGEventHandler::MarkEventRewarded},
//                              {window.get(), &EventWindow::Close});

#include "engine/scene/Component.h"
#include "events/frame/kit/EventReward.h"

class CurrencyCollectAnimationInstantiator;
class GridCoinCollectAnimationInstantiator;

class RewardCollector : public Component {
 public:
  Ref<GridCoinCollectAnimationInstantiator> coins;
  Ref<CurrencyCollectAnimationInstantiator> golden;
  Ref<SceneObject> prize;  // from where it flies; none: the middle

  // Nothing happens, and it says so, while the last one is still on show. A bonus game stands
  // alone: it opens behind this window, `then` runs at once, and `markPaid` with its prize.
  bool Collect(const std::vector<EventReward>& rewards, std::string_view source, Action markPaid,
               Action then = {});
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
