/*
 * Passes on changes of the player's currencies to listeners kept by type, and to the counters by
 * the "CoinsStatViewUpdate" notification. CreditBalance gives coins through Rewards, fires
 * onBalanceIncreased and then HandleBalanceChanged, which tells the type's listeners before the
 * counters refresh. The listeners get no amount, so they have to read the balance themselves.
 */
#include "app/econ/CurrencyController.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/Rewards.h"
#include "app/player/Player.h"
#include "app/support/CompanyDevices.h"
#include "engine/scene/World.h"

#include <algorithm>
#include <map>

static std::map<CurrencyType, std::vector<Action>>& allListeners = PerWorld();

Callback<void(const Decimal&)>& CurrencyController::onBalanceIncreased = PerWorld();

static void TellListeners(CurrencyType type) {
  // A copy, because a listener that adds or removes one changes the stored vector and would
  // invalidate this loop's iterators.
  const std::vector<Action> listeners = allListeners[type];  // they may leave meanwhile
  for (const Action& listener : listeners) Guard::Call(listener);
}

static void RefreshDisplays(bool animated) {
  Json data;
  data.Set("animate", animated);
  NotificationCenter::DefaultCenter()->PostNotification(nullptr, "CoinsStatViewUpdate", data);
}

Decimal CurrencyController::GetBalance() {
  return App::Player()->credits();
}

void CurrencyController::CreditBalance(const Decimal& value, std::string_view source,
                                       const Json& externalParams, bool animated) {
  // When nothing was given, neither listeners nor counters hear of it.
  if (!Rewards::Give("credits", value, {source, {}, externalParams}, Rewards::kFlies)) return;
  onBalanceIncreased(value);
  HandleBalanceChanged(CurrencyType::credits, animated);
}

void CurrencyController::HandleBalanceChanged(CurrencyType type, bool animated) {
  TellListeners(type);
  RefreshDisplays(animated);
}

void CurrencyController::AddCurrencyListener(Action onChangeAction, CurrencyType type) {
  std::vector<Action>& listeners = allListeners[type];
  std::erase_if(listeners, [](const Action& listener) { return !listener; });  // owners gone
  listeners.push_back(std::move(onChangeAction));
}

void CurrencyController::RemoveCurrencyListener(const Action& onChangeAction, CurrencyType type) {
  std::vector<Action>& listeners = allListeners[type];
  // Searched from the back: of A, B, A the last A goes and A, B stay. base() points one past the
  // element found, hence the step by next before erasing.
  const auto last = std::find(listeners.rbegin(), listeners.rend(), onChangeAction);
  if (last != listeners.rend()) listeners.erase(std::next(last).base());
}

void CurrencyController::Debug_SetBalance(const Decimal& value) {
  if (CompanyDevices::CompanyDevice()) App::Player()->SetCredits(value);
}
