#include "economy/counters/CoinCurrencyStatView.h"

#include "app/NotificationCenter.h"
#include "engine/scene/Type.h"

static const auto described =
    Describe<CoinCurrencyStatView, CurrencyStatView>("CoinCurrencyStatView")
        .Function("CoinsStatViewUpdate", &CoinCurrencyStatView::CoinsStatViewUpdate);

void CoinCurrencyStatView::CoinsStatViewUpdate(Notification& notice) {
  if (autoUpdate) FollowNotice(notice);
}
