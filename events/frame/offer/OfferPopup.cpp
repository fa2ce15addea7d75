#include "events/frame/offer/OfferPopup.h"

#include "app/App.h"
#include "app/econ/GameEcon.h"
#include "app/player/Player.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "economy/store/StoreMessages.h"
#include "engine/ui/graphics/Label.h"
#include "events/frame/kit/EventSound.h"
#include "events/frame/kit/EventWindow.h"
#include "events/frame/kit/TimeLeft.h"
#include "events/frame/offer/OfferHandler.h"
#include "net/PanelryNetworkedButton.h"
#include "ui/popups/WGMessagePopup.h"
#include "ui/windows/WGFlyoutManager.h"

using Popup = OfferPopup;
static const auto described = Describe<Popup, Component>("OfferPopup")
                                  .Required("openButton", &Popup::openButton)
                                  .Required("closeButton", &Popup::closeButton)
                                  .Required("openButtonText", &Popup::openButtonText)
                                  .Required("timerText", &Popup::timerText)
                                  .Required("coinAnimation", &Popup::coinAnimation)
                                  .Required("goldAnimation", &Popup::goldAnimation)
                                  .Required("gemAnimation", &Popup::gemAnimation)
                                  .Field("coinTexts", &Popup::coinTexts)
                                  .Field("appleTexts", &Popup::appleTexts)
                                  .Field("percentageFreeText", &Popup::percentageFreeText)
                                  .Field("valueText", &Popup::valueText)
                                  .Field("ifCoins", &Popup::ifCoins)
                                  .Field("ifGems", &Popup::ifGems);

void Popup::OnCreated() {
  openButton->OnConnectionClick.Add(this, &Popup::OnOpenButtonClick);
  window().refreshed.Add(this, &Popup::UpdateTimer);
  for (SceneObject* const part : ifCoins) part->SetActive(!usesGems());
  for (SceneObject* const part : ifGems) part->SetActive(usesGems());
}

EventWindow& Popup::window() const {
  return *Get<EventWindow>();
}

void Popup::Close() {
  window().Close();
}

// ---- what it shows ----

void Popup::ShowRewards(const Decimal& coins, int golden) {
  coinRewardAmount = coins;
  appleRewardAmount = golden;
  for (Label* const text : coinTexts) text->SetText(AmountText(coins));
  for (Label* const text : appleTexts) text->SetText(AmountText(golden));
}

void Popup::ShowDeal(int discount, std::string_view usualPrice, std::string_view price,
                     DateTime end) {
  percentageFreeText->SetText(Format("{0}%", discount));
  percentageFreeText->object()->parent()->SetActive(discount > 0);
  valueText->SetText(usualPrice);
  valueText->object()->parent()->SetActive(!usualPrice.empty());
  openButtonText->SetText(Format("{0} {1}", Localization::Localize("open_upper", "OPEN"), price));
  dealEndTime = end;
  StartTimer();
}

void Popup::StartTimer() {
  timerText->object()->parent()->SetActive(true);
  UpdateTimer();
}

void Popup::UpdateTimer() {
  if (dealEndTime == DateTime::Earliest() || buying_) return;
  timerText->SetText(
      Format("{0} {1}", Localization::Localize("deal_ends_in", "Deal ends in"), GetDateString()));
  if (TimeLeft::Until(dealEndTime) == TimeSpan()) openButton->SetInteractable(false);
}

std::string Popup::GetDateString() const {
  const TimeSpan left = TimeLeft::Until(dealEndTime);
  if (left.totalHours() >= 1) return TimeLeft::Digits(left);
  return Concat(TwoDigits(left.minutes()), ":", TwoDigits(left.seconds()));
}

// ---- buying ----

void Popup::OnOpenButtonClick(bool connected) {
  auto* const offer = window().handler<OfferHandler>();
  if (!offer || buying_ || Get<KVQWindow>()->leaving()) return;
  if (TimeLeft::Until(dealEndTime) == TimeSpan()) return UpdateTimer();
  if (!connected) return GiveWayTo({PurchaseResult::kOffline, {}});
  buying_ = true;
  window().Hold(true);
  openButton->SetInteractable(false);
  closeButton->object()->SetActive(false);
  offer->TryPurchase(this,
                     [this](const PurchaseResult& result) { OnPurchaseAttemptResult(result); });
}

void Popup::OnPurchaseAttemptResult(const PurchaseResult& result) {
  if (!result.bought()) return GiveWayTo(result);
  // With what loyalty has added.
  coinRewardAmount = usesGems() ? result.purchase.Gems() : result.purchase.Credits();
  appleRewardAmount = result.purchase.GoldenCurrency().ToInt();
  PlayEventSound("OfferOpen");
  ShowThanks(openButton->object());
  timerText->object()->parent()->SetActive(false);
  DoOnPurchaseAnimation();
  const int golden = App::Player()->stars();
  if (appleRewardAmount > 0 && goldAnimation->Counter())
    goldAnimation->Play(golden - appleRewardAmount, golden, kTimeToAdmire);
}

void Popup::DoOnPurchaseAnimation() {
  const Action done(this, &Popup::OnCollectAnimationComplete);
  if (usesGems()) {
    gemAnimation->delayBeforeAnimationConclusion = kTimeToAdmire;
    return gemAnimation->PlayGain(coinRewardAmount, done);
  }
  const Decimal coins = App::Player()->credits();
  coinAnimation->OnCompleteCallback = done;
  coinAnimation->Play(coins - coinRewardAmount, coins, -1, kTimeToAdmire);
}

// A fly-out stands over the store, behind which a window would have to wait.
static Component* ShowNext(std::string_view window, bool flyout) {
  return flyout ? MetaGame().ShowFlyout(window) : MetaGame().ShowWindow(window, true);
}

void Popup::GiveWayTo(const PurchaseResult& result) {
  const bool flyout = Get<WGFlyoutWindow>();
  // What is waiting to be paid is not offered a second time.
  const Ref<WGEventHandler> offer =
      result.outcome == PurchaseResult::kPending ? nullptr : window().handler();
  const auto comeBack = [offer, flyout, name = name()] {
    if (offer && offer->IsOnShow())
      if (auto* const again = dynamic_cast<Popup*>(ShowNext(name, flyout))) again->SetupSale();
    return true;
  };
  if (auto* const message = dynamic_cast<WGMessagePopup*>(ShowNext("WGMessagePopup", flyout)))
    message->SetupMessage(result.title(), result.message(), {true, false},
                          {Localization::Localize("ok_upper", "OK")}, false, {comeBack});
  offer ? window().StepAside() : Close();
}
