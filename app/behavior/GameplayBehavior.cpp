/*
 * Holds what a game gets when it overrides nothing: hint buttons that only log an error, tile
 * sizes, and the bonus shown on store packs.
 */
#include "app/behavior/GameplayBehavior.h"

#include "app/App.h"
#include "app/econ/GameEcon.h"
#include "common/Localization.h"
#include "engine/data/Log.h"

#include <algorithm>

static void NoHint(std::string_view hint) {
  Log::Error("No behavior set for onclick Use ", hint, " in ", App::Game());
}

void GameplayBehavior::OnClick_UseHint() {
  NoHint("hint");
}

void GameplayBehavior::OnClick_UseMegaHint() {
  NoHint("mega hint");
}

void GameplayBehavior::OnClick_UsePickerHint() {
  NoHint("picker hint");
}

// More letters need smaller tiles.
float GameplayBehavior::SetWordTileScale(int letters) const {
  if (letters == 7) return 0.75f;
  if (letters == 8) return 0.7f;
  return 1;
}

std::string GameplayBehavior::StoreBonusAmountText(const Decimal& bonus) const {
  return Format(Localization::Localize("#_pct_extra_upper", "{0}% EXTRA"), (bonus * 100).Round());
}

Decimal GameplayBehavior::CalculateStoreBonusPercent(const Decimal& credits, float salePrice,
                                                     int places) const {
  // The smallest pack costs 0.99, so its credits divided by that are the usual credits for a
  // dollar.
  return BonusOver(credits, salePrice,
                   App::getGameEcon()->base099CreditPackSize() / Decimal("0.99"), places);
}

Decimal GameplayBehavior::BonusOver(const Decimal& amount, float salePrice,
                                    const Decimal& usualForADollar, int places) {
  // Keeps both divisions below from dividing by zero.
  if (salePrice <= 0 || usualForADollar <= 0) return 0;
  const Decimal price(ToText(salePrice));  // 4.99, not the float's 4.98999977
  const Decimal times = amount / price / usualForADollar;
  // With places at 1, 1.16 times as much rounds to 1.2, but the smaller 1.16 wins and gives 0.16;
  // 1.12 rounds down to 1.1 and gives 0.1.
  return std::min(times.Round(places), times.Round(2)) - 1;  // 15% more is not sold as 20%
}
