/*
 * Passes coin balance notices on to the base counter only while autoUpdate is set; a touch on the
 * coins merely logs a warning.
 */
#include "economy/counters/CoinCurrencyStatView.h"

#include "app/NotificationCenter.h"
#include "engine/data/Log.h"
#include "engine/scene/Type.h"

DESCRIBE(CoinCurrencyStatView, CurrencyStatView) {
  FUNCTIONS(CoinsStatViewUpdate);
}

void CoinCurrencyStatView::CoinsStatViewUpdate(Notification& notice) {
  if (autoUpdate) FollowNotice(notice);
}

void CoinCurrencyStatView::OnTouchAreaClicked() {
  Log::Warning("A touch on the coins of ", object()->Path(), " leads nowhere");
}
