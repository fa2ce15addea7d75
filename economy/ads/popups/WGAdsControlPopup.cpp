/*
 * Runs a popup that counts rewarded videos towards a time without ads and sells a pack that
 * removes them. The tag given to Open selects the purchase points for the pack, the ticket and the
 * store. OnCreated connects the buttons and chooses the pack, OnEnabled starts listening for
 * purchases and fills in the view, and OnDisabled stops listening and, after a real closing, runs
 * Action_OnClose. Video results return through OnVideoResponse, completed purchases through
 * OnPurchaseCompleted. Whoever takes Action_OnClose over empties the member first, or it would run
 * at this window's closing as well.
 */
#include "economy/ads/popups/WGAdsControlPopup.h"

#include "app/App.h"
#include "app/Rewards.h"
#include "app/behavior/WindowRoutes.h"
#include "app/econ/GameEcon.h"
#include "app/player/Player.h"
#include "app/timing/FrameSkipper.h"
#include "common/AmountText.h"
#include "common/ClockText.h"
#include "common/Extensions.h"
#include "common/Localization.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "economy/ads/AdsManager.h"
#include "economy/ads/AdsUIController.h"
#include "economy/ads/popups/VideoReward.h"
#include "economy/catalogue/PackagesManager.h"
#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "economy/purchases/Checkout.h"
#include "economy/purchases/PurchasesHandler.h"
#include "economy/store/WGStoreController.h"
#include "economy/store/WGStoreProxy.h"
#include "economy/subscriptions/WGSubscriptionManager.h"
#include "engine/data/Log.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "net/PanelryNetworkedButton.h"
#include "net/ServerHandler.h"
#include "ui/audio/Play.h"
#include "ui/popups/WGMessagePopup.h"

#include <algorithm>
#include <cmath>

DESCRIBE(WGAdsControlPopup, Popup) {
  REQUIRED(main_group, sorry_group, unavailable_group, watchButton, watchAnotherButton, xHoursNoAds,
           watchButtonText, noAdsTimer, timerGroup);
  FIELDS(watchButtonText2ndLine, seriesMarks, noAdsGroup, purchaseButton, xMonthNoAds,
         noAdsButtonTextTop, noAdsButtonPriceText, packIcon, coinsAnimControl, gemAnimControl,
         spinAnimControl);
  FUNCTIONS(OnClick_Store, ActivateMainGroup);
}

namespace {

using enum TrackerPurchasePoints;

// What tracking hears of a purchase, by the way that the player came.
struct Points {
  HeyZapAdTag tag = HeyZapAdTag::unknown;
  // Unknown stands for no point of its own: SetIfKnown then leaves the target as it was.
  TrackerPurchasePoints pack = Unknown, ticket = Unknown, store = Unknown;
};
// A short row leaves its other points Unknown. After qzr_question_complete the pack has its own
// point, while the ticket and the store keep whichever was current.
constexpr Points kPoints[] = {
    {HeyZapAdTag::rewarded_ads_control_auto, Auto_Ads_Control_No_Ads, GT_Auto_Ads_Control_No_Ads,
     Popup_No_Ads},
    {HeyZapAdTag::rewarded_ads_control_settings, Settings_Ads_Control_No_Ads,
     GT_Settings_Ads_Control_No_Ads, Settings_No_Ads},
    {HeyZapAdTag::rewarded_ads_control_button, Game_Ads_Control_No_Ads, GT_Game_Ads_Control_No_Ads,
     Game_No_Ads},
    {HeyZapAdTag::rewarded_ads_control_pause, Pause_Ads_Control_No_Ads, GT_Pause_Ads_Control_No_Ads,
     Pause_Ads_Control_No_Ads},
    {HeyZapAdTag::qzr_question_complete, Post_Question_No_Ads},
};

// A tag without a row gives a Points of Unknown values, so looking up a new tag here does not
// fail.
Points PointsOf(HeyZapAdTag tag) {
  const auto found = std::ranges::find(kPoints, tag, &Points::tag);
  return found == std::end(kPoints) ? Points() : *found;
}

void SetIfKnown(TrackerPurchasePoints& point, TrackerPurchasePoints to) {
  if (to != Unknown) point = to;
}

// What this game's no-ads pack holds besides.
struct Currency {
  WGStoreController::Packs (*packs)();
  std::string_view reward, icon;
};

// The order decides: a game with both gems and spins gets the gem packs, and coins are what
// remains. The reward name is the key by which ShowPack reads the amount from the pack.
Currency CurrencyOfPack() {
  if (MetaGame().subscriptionGrantsGems())
    return {WGStoreController::RetrieveGemPurchasePacks, "gems", "ui/currencies/gem"};
  if (MetaGame().supportsSpins())
    return {WGStoreController::RetrieveSpinPurchasePacks, "spins", "economy/counters/spin"};
  return {WGStoreController::RetrievePurchasePacks, "credits", "ui/currencies/coin"};
}

// From one minute up the clock text is used; below that the seconds alone, so 45 seconds give
// "45s".
std::string TimeText(TimeSpan left) {
  return left.totalMinutes() >= 1 ? ClockText::Short(left) : Format("{0}s", left.seconds());
}

// Runs as the payment of a video. The new count goes to SetAdsWatched first, and if that returns
// false nothing more is reported. The credits given are 0, so the call serves to carry the source
// and the facts, not to add coins.
void CountVideo() {
  if (!AdsManager::SetAdsWatched(AdsManager::AdsWatched() + 1)) return;
  Json facts;
  if (MetaGame().supportsSpins()) facts.Set("Type", "Ads Control Time");
  Rewards::Give("credits", 0, {"Ads Control Time From Ads", {}, facts});
  if (const auto* const ads = AdsUIController::Instance()) ads->AdControlVideoWatched();
}

}  // namespace

// ---- coming and going ----

WGAdsControlPopup* WGAdsControlPopup::Open(HeyZapAdTag tag, bool showNext) {
  // Null when the window could not be shown, so callers have to test what Open returns.
  auto* const popup = MetaGame().ShowPanelryMonolith<WGAdsControlPopup>(showNext);
  return popup ? popup->InitEntryTag(tag) : nullptr;
}

WGAdsControlPopup* WGAdsControlPopup::InitEntryTag(HeyZapAdTag tag) {
  initTag = tag;
  currentEntryPoint = PointsOf(tag).pack;
  // A popup that already runs has been through OnEnabled with its former tag, so the ticket's
  // point is set again here. Otherwise OnEnabled sets it from the tag stored above.
  if (running()) SetSubscriptionEntryPoint();
  return this;
}

void WGAdsControlPopup::SetSubscriptionEntryPoint() const {
  SetIfKnown(WGSubscriptionManager::subEntryPoint, PointsOf(initTag).ticket);
}

void WGAdsControlPopup::OnCreated() {
  // The connection flag is dropped for the two video buttons, so an offline click still requests a
  // video and is answered through OnVideoResponse. The purchase button passes its flag on, since
  // OnClick_NoAds treats offline as a failed purchase.
  watchButton->OnConnectionClick.Add(this, [this](bool) { OnClick_WatchVideo(); });
  watchAnotherButton->OnConnectionClick.Add(this, [this](bool) { OnClick_WatchAnotherVideo(); });
  if (purchaseButton)
    purchaseButton->OnConnectionClick.Add(this, &WGAdsControlPopup::OnClick_NoAds);
  GetOrAdd<FrameSkipper>()->updateLogic = {this, &WGAdsControlPopup::FrameSkip_UpdateLogic};
  // Has to come before the first OnEnabled, whose ShowPack hides the whole pack group while
  // noAdsPackage is empty.
  FetchNoAdsPackage();
}

// Can run again after a disabling that was no closing; the listener is removed in OnDisabled and
// added anew here.
void WGAdsControlPopup::OnEnabled() {
  PurchasesHandler::OnPurchaseCompleted.AddOnce(this, &WGAdsControlPopup::OnPurchaseCompleted);
  ActivateMainGroup();
  UpdateUI();
  SetSubscriptionEntryPoint();
}

void WGAdsControlPopup::OnDisabled() {
  PurchasesHandler::OnPurchaseCompleted.Remove(this);
  // A window that is merely disabled may come back, so neither the automatic showing is noted nor
  // the follow-up run until it is really closed.
  if (!KVQWindow::WasClosed(this)) return;
  if (initTag == HeyZapAdTag::rewarded_ads_control_auto) AdsUIController::SawAdsControl();
  DoOnCloseAction();
}

void WGAdsControlPopup::DoOnCloseAction() {
  // The member is emptied before the call, so an action that leads back here finds nothing left to
  // run.
  std::exchange(Action_OnClose, {})();
}

// What was to follow this window follows the store.
void WGAdsControlPopup::OnClick_Store() {
  KVQWindow* const window = Get<KVQWindow>();
  // A second click while the window is leaving would open the store again, with both follow-ups
  // already taken.
  if (window->leaving()) return;
  SetIfKnown(PurchasePoint::current, PointsOf(initTag).store);
  // Both follow-ups, this popup's and its window's, are taken out before CloseWindow, which would
  // otherwise set them off while the store is open. When the store closes they run in that order,
  // this popup's own first.
  const Action own = std::exchange(Action_OnClose, {});
  const Action next = std::exchange(window->Action_OnClose, {});
  WGStoreProxy::Open(PurchasePoint::current, {.onClose = [own, next] { own(), next(); }});
  KVQWindow::CloseWindow(object());
}

// ---- what it shows ----

void WGAdsControlPopup::ShowView(const SceneObject* view) {
  ShowOnly(view, {main_group, sorry_group, unavailable_group});
}

void WGAdsControlPopup::UpdateUI() {
  ShowSeries();
  ShowPack();
  // Fills in the timer at once, without waiting for the frame skipper's next turn.
  FrameSkip_UpdateLogic();
}

// With 1 of 3 videos watched the text is "WATCH 3 VIDEOS" and "1/3" with a line break between.
// Given a second label, each line gets its own. A translation that does not split into exactly two
// lines goes whole into the first label, and the second is hidden.
void WGAdsControlPopup::ShowSeries() {
  xHoursNoAds->SetText(Format(Localization::Localize("#_hours_no_ads_upper", "{0} HOURS NO ADS"),
                              AmountText(AdsManager::CooldownHours())));
  const int watched = AdsManager::AdsWatched();
  const std::string required = AmountText(AdsManager::RequiredVideos());
  const std::string text =
      Format(Localization::Localize("watch_#_videos_n_#/#_upper", "WATCH {0} VIDEOS\n{1}/{2}"),
             required, watched, required);
  const auto lines = Split(text, "\n");
  const bool twoLabels = watchButtonText2ndLine && lines.size() == 2;
  watchButtonText->SetText(twoLabels ? std::string(lines[0]) : text);
  if (watchButtonText2ndLine) watchButtonText2ndLine->object()->SetActive(twoLabels);
  if (twoLabels) watchButtonText2ndLine->SetText(lines[1]);

  if (!seriesMarks) return;
  // Marks are counted from 0 in the order of the children: after 2 videos the marks 0 and 1 are
  // opaque and the rest stay at 0.22. A count above the number of marks just lights them all.
  int number = 0;
  for (SceneObject* const mark : seriesMarks->children())
    mark->GetOrAdd<FadeGroup>()->SetAlpha(number++ < watched ? 1 : 0.22f);
}

void WGAdsControlPopup::ShowPack() {
  if (noAdsGroup) noAdsGroup->SetActive(noAdsPackage.has_value());
  // Everything below reads noAdsPackage and needs it to hold a pack. The labels and the icon are
  // tested one by one, since a layout may lack any of them.
  if (!noAdsPackage) return;
  const Currency currency = CurrencyOfPack();
  if (packIcon) packIcon->SetSprite(currency.icon);
  if (noAdsButtonTextTop)
    noAdsButtonTextTop->SetText(Format("{0} + {1}", noAdsPackage->Reward(currency.reward),
                                       Localization::Localize("no_ads_upper", "NO ADS")));
  if (noAdsButtonPriceText) noAdsButtonPriceText->SetText(noAdsPackage->LocalPrice());
  if (xMonthNoAds)
    xMonthNoAds->SetText(Localization::Localize("no_ads_forever_upper", "NO ADS FOREVER!"));
}

// The time after a purchase and that for videos run side by side.
void WGAdsControlPopup::FrameSkip_UpdateLogic() {
  const DateTime now = ServerHandler::ServerTime();
  // The later end counts, so 2 hours left from a purchase and 5 from videos show 5, not 7. Having
  // now among the values keeps the difference from going below zero when both ends have passed;
  // the timer is then hidden, as it is for a player whose ads are removed.
  const DateTime end =
      std::max({now, AdsManager::LastPurchaseCooldownEnd(), AdsManager::AdsCooldownEnd()});
  noAdsTimer->SetText(TimeText(end - now));
  timerGroup->SetActive(end > now && !App::Player()->RemovedAds());
}

// ---- videos ----

void WGAdsControlPopup::OnClick_WatchVideo() {
  // CountVideo is a free function and holds nothing of this popup, so the count does not depend on
  // it. The answer is bound to the popup, which it redraws.
  RewardedVideo::Show({.tag = initTag,
                       .pay = CountVideo,
                       .told = {this, &WGAdsControlPopup::OnVideoResponse},
                       .rules = VideoRequest::kCapExempt,
                       .hasOwnWords = true});
}

void WGAdsControlPopup::OnClick_WatchAnotherVideo() {
  // The sorry view has to go before the request: on Busy, OnVideoResponse changes nothing, and the
  // old apology would stay up.
  ActivateMainGroup();
  OnClick_WatchVideo();
}

// A video that was closed early gets the sorry view, which offers another. One that cannot be had
// now gets a message with a retry, while a refusal by the rules or the cap gets the unavailable
// view, where asking again at once would bring the same answer.
void WGAdsControlPopup::OnVideoResponse(VideoOutcome outcome) {
  switch (outcome) {
    case VideoOutcome::Watched:
      PlaySound("VideoReward");
      ActivateMainGroup();
      return UpdateUI();
    case VideoOutcome::ClosedEarly:
      return ActivateSorryGroup();
    case VideoOutcome::Unavailable:
      return ShowNoVideo();
    case VideoOutcome::NotAllowed:
    case VideoOutcome::CapReached:
      return ActivateUnavailableGroup();
    case VideoOutcome::Busy:
      return;
  }
}

void WGAdsControlPopup::ShowNoVideo() {
  auto* const message = MetaGame().ShowPanelryFlyOut<WGMessagePopup>();
  if (!message) return;
  // Once the message has gone, since the same one may have to come again.
  const auto again = [popup = Ref(this), window = Ref(message->Get<KVQWindow>())] {
    // Either window may have gone by the time the button is pressed, so both are held as Ref and
    // tested. Without the popup no retry is set up.
    if (popup && window)
      window->Action_OnClose = {popup.get(), &WGAdsControlPopup::OnClick_WatchVideo};
    return true;
  };
  message->SetupMessage(
      Localization::Localize("no_video_upper", "NO VIDEO AVAILABLE"),
      Localization::Localize("video_unavailable_explanation", "No Rewarded Video Available."),
      {true}, {Localization::Localize("try_again_upper", "TRY AGAIN")}, true, {again});
}

// ---- the pack ----

// At the price of the knobs, else at the usual one, else the nearest that this game lists.
void WGAdsControlPopup::FetchNoAdsPackage() {
  WGStoreController::Packs packs = CurrencyOfPack().packs();
  // Works on the local list, so what the store controller offers elsewhere is not thinned out.
  // Packs are told by a part of their id.
  std::erase_if(packs, [](const PurchaseModel& pack) {
    return !Contains(pack.id, PackagesManager::REMOVEADS);
  });
  // The search below needs at least one pack. With none, noAdsPackage stays empty, ShowPack hides
  // the group and OnClick_NoAds does nothing.
  if (packs.empty()) return;
  // Takes the pack with the smallest distance in price; of two equally near the first listed wins.
  // For 7.99 with packs at 4.99 and 9.99 the distances are 3 and 2, so it gives the one at 9.99.
  const auto nearest = [&](float price) {
    return std::ranges::min(packs, {}, [price](const PurchaseModel& pack) {
      return std::abs(pack.sale_price - price);
    });
  };
  const GameEcon& econ = *App::getGameEcon();
  const float wanted = econ.NoAdsPackagePriceToUse, usual = econ.fallbackNoAdsPackagePriceToUse;
  noAdsPackage = nearest(wanted);
  // An exact match is kept, and so is the nearest pack when both prices are the same, as a second
  // search could only find it again. Otherwise the pack nearest the usual price replaces it: in
  // the example above, a usual price of 4.99 ends with that pack.
  if (noAdsPackage->sale_price == wanted || wanted == usual) return;
  Log::Error("WGAdsControlPopup: No removeads package found matching price. using fallback");
  noAdsPackage = nearest(usual);
}

void WGAdsControlPopup::OnClick_NoAds(bool connected) {
  if (!noAdsPackage) return;
  // Set before the connection is tested, so a failed attempt leaves the same point as one that
  // goes through.
  SetIfKnown(PurchasePoint::current, currentEntryPoint);
  if (!connected) return OnPurchaseNoAdsPackFailed({PurchaseResult::kOffline, *noAdsPackage});
  // The instruction goes onto a copy. On noAdsPackage itself, another would be added with each
  // further click.
  PurchaseModel purchase = *noAdsPackage;
  purchase.AddInstruction(PurchaseCommands::Store_Purchase);
  const auto then = [this](const PurchaseResult& result) {
    // After a purchase the button stays off, so that the pack is not bought twice while the
    // animation runs; any other result frees it again. Success is otherwise handled in
    // OnPurchaseCompleted, not here. OnCreated connects this click through purchaseButton, which
    // the callback relies on.
    purchaseButton->SetInteractable(!result.bought());
    if (result.needsMessage()) OnPurchaseNoAdsPackFailed(result);
  };
  Checkout::Buy(this, purchase, then, Checkout::kSilent);
}

// Also for one that was pending, and is paid while the player looks at this.
void WGAdsControlPopup::OnPurchaseCompleted(const PurchaseModel& purchase) {
  // Consumable purchases that complete meanwhile are passed over and leave the popup open.
  if (PackagesManager::IsNonConsumable(purchase)) OnPurchaseNoAdsPackSuccess(purchase);
}

// The first currency that has both an animation and an amount is played, in the order gems, spins,
// coins, and the popup closes when it ends. Gems and coins include what VIP adds: 100 gems and 20
// added fly as 120. With nothing to play it closes at once, so each path has to end in close.
void WGAdsControlPopup::OnPurchaseNoAdsPackSuccess(const PurchaseModel& purchase) {
  PlaySound("Purchased");
  const Action close(this, &WGAdsControlPopup::OnCoinAnimFinished);
  if (gemAnimControl && purchase.Gems() > 0)
    return gemAnimControl->PlayGain(purchase.Gems() + purchase.vipAddedGems, close);
  if (spinAnimControl && purchase.Spins() > 0)
    return spinAnimControl->PlayGain(purchase.Spins(), close);
  if (!coinsAnimControl || purchase.Credits() <= 0) return close();
  coinsAnimControl->PlayGain(purchase.Credits() + purchase.vipAddedCredits, close);
}

void WGAdsControlPopup::OnPurchaseNoAdsPackFailed(const PurchaseResult& result) {
  // A reference, so that assigning next below changes what the window does on closing. The pause
  // menu is put there only if nothing else was to follow, the player came from settings or pause,
  // and the purchase failed for want of a connection.
  Action& next = Get<KVQWindow>()->Action_OnClose;
  const bool fromMenu = initTag == HeyZapAdTag::rewarded_ads_control_settings ||
                        initTag == HeyZapAdTag::rewarded_ads_control_pause;
  if (!next && fromMenu && result.outcome == PurchaseResult::kOffline)
    next = [] {
      if (WindowRoutes::Windows().Find()) MetaGame().OpenPauseMenu();
    };
  // Action_OnClose moves into the callback before the window closes, or OnDisabled would run it
  // now. The popup that is opened again gets it back together with the tag, so its purchase points
  // and follow-up are those of the first visit.
  Checkout::GiveWay(
      this, result, [] { return true; },  // it also has videos
      [tag = initTag, own = std::exchange(Action_OnClose, {})](Component& again) {
        static_cast<WGAdsControlPopup&>(again).InitEntryTag(tag)->Action_OnClose = own;
      });
  KVQWindow::CloseWindow(object());
}
