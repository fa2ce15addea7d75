#include "events/bundles/LimitedTimeBundlesPopup.h"

#include "app/App.h"
#include "app/player/Player.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "economy/counters/CurrencyStatView.h"
#include "economy/purchases/Checkout.h"
#include "economy/store/StoreMessages.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Button.h"
#include "events/bundles/LimitedTimeBundlesHeader.h"
#include "events/bundles/LimitedTimeBundlesManager.h"
#include "events/bundles/LimitedTimeBundlesPackDisplayManager.h"
#include "ui/popups/WGMessagePopup.h"
#include "ui/windows/KVQWindow.h"

using This = LimitedTimeBundlesPopup;
using Bundles = LimitedTimeBundlesManager;
static const auto described =
    Describe<This, Component>("LimitedTimeBundlesPopup")
        .Required("bundles_header", &This::bundles_header)
        .Required("xfm_pack_container", &This::xfm_pack_container)
        .Required("pack_display_manager", &This::pack_display_manager)
        .Required("button_close", &This::button_close)
        .Required("coinsAnimControl", &This::coinsAnimControl)
        .Field("foodAnimControl", &This::foodAnimControl)
        .Field("gemCurrencyAnimControl", &This::gemCurrencyAnimControl)
        .Field("goldenCurrencyAnimControl", &This::goldenCurrencyAnimControl)
        .Field("diceAnimControl", &This::diceAnimControl)
        .Function("CloseWindow", &This::CloseWindow);

void This::OnEnabled() {
  PurchasePoint::current = TrackerPurchasePoints::Limited_Time_Bundle_Interstitial_Popup;
}

void This::OnStart() {
  if (!Bundles::HaveBundlesToShow()) return CloseWindow();
  button_close->clicked.Add(this, &This::OnCloseClicked);
  pack_display_manager->CreatePackItems(xfm_pack_container, this);
  bundles_header->Setup(ToText(Bundles::GetHighestExtraDisplay()),
                        Bundles::GetCurrentOfferEndTime());
  for (const auto& place :
       {foodAnimControl, gemCurrencyAnimControl, goldenCurrencyAnimControl, diceAnimControl})
    if (place && place->Counter()) place->Counter()->autoUpdate = false;
  Every(1, "end", {this, &This::CloseIfOver});

  LimitedTimeBundlesStatus& status = Bundles::Instance()->Status();
  status.LevelsSincePopupShown = 0;
  ++status.TimesPopupShown;
  status.SaveToJSON();
}

void This::CloseIfOver() {
  if (!bought_ && !Checkout::busy() && !Bundles::HaveBundlesToShow()) CloseWindow();
}

void This::OnCloseClicked() {
  OnAnimFinished();
  CloseWindow();
}

void This::CloseWindow() {
  KVQWindow::CloseWindow(object());
}

// After a failure it gives way to the message and comes back, unless the money is on its way.
void This::OnPurchaseFinished(const PurchaseResult& result) {
  if (result.bought()) return DisplayPurchaseSuccess(result.purchase);
  const Action again([] { MetaGame().ShowPanelryMonolith<This>(true); });
  SetupStoreMessage(MetaGame().ShowPanelryMonolith<WGMessagePopup>(true), result.title(),
                    result.message(),
                    result.outcome == PurchaseResult::kPending ? Action() : again);
  CloseWindow();
}

// Coins fly at once, the rest in steps. The first to fly says when it is over.
void This::DisplayPurchaseSuccess(const PurchaseModel& purchase) {
  constexpr float kStep = 0.5f;
  if (!running()) return;
  bought_ = true;
  xfm_pack_container->GetOrAdd<FadeGroup>()->SetBlocksInput(false);
  PlayStoreSound("Purchased");
  Action finish(this, &This::OnAnimFinished);

  if (purchase.Credits() > 0) {
    const Decimal balance = App::Player()->credits();
    coinsAnimControl->Play(balance - purchase.Credits() - purchase.vipAddedCredits, balance);
    const int steps = 2 + (purchase.Gems() > 0) + (purchase.GoldenCurrency() > 0);
    After(kStep * static_cast<float>(steps), {}, std::exchange(finish, {}));
  }
  const auto fly = [&](CurrencyCollectAnimationInstantiator* counter, Decimal amount, float delay) {
    if (!counter || amount <= 0) return false;
    After(delay, {}, [this, counter, amount, then = std::exchange(finish, {})] {
      counter->PlayGain(amount.Truncate(), then, xfm_pack_container);
    });
    return true;
  };
  float delay = kStep;
  fly(foodAnimControl, purchase.PetsFood(), delay);
  if (fly(gemCurrencyAnimControl, purchase.Gems() + purchase.vipAddedGems, delay)) delay += kStep;
  if (fly(goldenCurrencyAnimControl, purchase.GoldenCurrency(), delay)) delay += kStep;
  fly(diceAnimControl, purchase.DiceRolls(), delay);
  finish();  // if there was nothing to show
}

void This::OnAnimFinished() {
  std::exchange(OnAnimationsComplete, {})();
}
