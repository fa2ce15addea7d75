// Which package without ads the store offers. Sales add their rows from their own folders.

#include "app/App.h"
#include "app/econ/GameEcon.h"
#include "debug/panel/DebugPage.h"

#include <algorithm>

namespace {

void ToggleNoAdsPackage() {
  constexpr float kRound[] = {2.99f, 9.99f, 5.99f, 7.99f, 2.99f};
  float& price = App::getGameEcon()->NoAdsPackagePriceToUse;
  if (const float* now = std::ranges::find(kRound, price); now != std::end(kRound)) price = now[1];
}

class DebugOptions_Store : public BrannochDebugOptionsParent<DebugOptions_Store> {
  void List(DebugRows& rows) override {
    rows.Back("Store");
    rows.In("Nads");
    rows.Button("ToggleNoAdsPackage", "Toggle No Ads Packages", 0, ToggleNoAdsPackage);
  }
};

const DebugPage::Entry<DebugOptions_Store> storePage(kAllGames);

}  // namespace
