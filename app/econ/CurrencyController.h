#pragma once
// Tells the displays of all currencies what has changed. What the player gains comes by Rewards,
// what he pays by a Price.

#include "engine/data/Json.h"
#include "engine/scene/Callback.h"

#include <string_view>

enum class CurrencyType { credits, gems, goldenCurrency, spins, none };

class CurrencyController {
 public:
  static Decimal GetBalance();

  // Rewards::Give for coins up to which the counters may count (`animated`).
  static void CreditBalance(const Decimal& value, std::string_view source,
                            const Json& externalParams = {}, bool animated = false);
  static void HandleBalanceChanged(CurrencyType type, bool animated = false);

  // A listener added twice is called twice, and removed once at a time.
  static void AddCurrencyListener(Action onChangeAction, CurrencyType type);
  static void RemoveCurrencyListener(const Action& onChangeAction, CurrencyType type);
  static Callback<void(const Decimal&)>& onBalanceIncreased;

  // Nothing calls this yet. On test devices; tells nobody.
  static void Debug_SetBalance(const Decimal& value);
};
