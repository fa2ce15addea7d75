#include "economy/subscriptions/screens/WGSubscriptionPopup.h"

#include "app/App.h"
#include "app/AppConfigs.h"
#include "app/econ/CurrencyController.h"
#include "app/econ/GameEcon.h"
#include "app/support/DateTimeCheat.h"
#include "common/AmountText.h"
#include "common/GenericStringExtentions.h"
#include "common/Localization.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "device/apps/SharePlugin.h"
#include "economy/purchases/PurchaseResult.h"
#include "economy/store/StoreMessages.h"
#include "engine/scene/World.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "net/PanelryNetworkedButton.h"
#include "net/ServerHandler.h"
#include "ui/popups/WGMessagePopup.h"
#include "ui/windows/KVQWindow.h"

using This = WGSubscriptionPopup;
using enum SubScriptionType;

static const auto described =
    Describe<This, Component>("WGSubscriptionPopup")
        .Field("goldenTicket", &This::goldenTicket)
        .Field("silverTicket", &This::silverTicket)
        .Required("localMessagePopup", &This::localMessagePopup)
        .Required("goldenTicketPromoObject", &This::goldenTicketPromoObject)
        .Required("goldenTicketValueTagObject", &This::goldenTicketValueTagObject)
        .Required("goldenTicketTrialDescsObject", &This::goldenTicketTrialDescsObject)
        .Required("goldenTicketPromoPurchaseCostText", &This::goldenTicketPromoPurchaseCostText)
        .Required("goldenTicketPromoTrialText1", &This::goldenTicketPromoTrialText1)
        .Required("goldenTicketPromoTrialText2", &This::goldenTicketPromoTrialText2)
        .Required("goldenTicketSecondaryDescText", &This::goldenTicketSecondaryDescText)
        .Required("goldenTicketPromoDailyCoins", &This::goldenTicketPromoDailyCoins)
        .Required("goldenTicketPromoAppleMulti", &This::goldenTicketPromoAppleMulti)
        .Required("goldenTicketPromoValueText", &This::goldenTicketPromoValueText)
        .Required("goldenTicketPromoPurchaseButton", &This::goldenTicketPromoPurchaseButton)
        .Required("goldenTicketPromoCloseButton", &This::goldenTicketPromoCloseButton)
        .Required("goldenTicketPrivacyPolicy", &This::goldenTicketPrivacyPolicy)
        .Required("goldenTicketTermsOfUse", &This::goldenTicketTermsOfUse)
        .Required("silverTicketPromoObject", &This::silverTicketPromoObject)
        .Required("silverTicketValueTagObject", &This::silverTicketValueTagObject)
        .Required("silverTicketTrialDescsObject", &This::silverTicketTrialDescsObject)
        .Required("appleRewardGroup", &This::appleRewardGroup)
        .Required("bonusGrid", &This::bonusGrid)
        .Required("silverTicketPromoPurchaseCostText", &This::silverTicketPromoPurchaseCostText)
        .Required("silverTicketPromoTrialText1", &This::silverTicketPromoTrialText1)
        .Required("silverTicketPromoTrialText2", &This::silverTicketPromoTrialText2)
        .Required("silverTicketSecondaryDescText", &This::silverTicketSecondaryDescText)
        .Required("silverTicketPromoDailyCoins", &This::silverTicketPromoDailyCoins)
        .Required("silverTicketPromoAppleMulti", &This::silverTicketPromoAppleMulti)
        .Required("silverTicketPromoValueText", &This::silverTicketPromoValueText)
        .Required("promoDescText", &This::promoDescText)
        .Required("silverTicketPromoPurchaseButton", &This::silverTicketPromoPurchaseButton)
        .Field("silverTicketPromoCloseButton", &This::silverTicketPromoCloseButton)
        .Field("silverTicketPrivacyPolicy", &This::silverTicketPrivacyPolicy)
        .Field("silverTicketTermsOfUse", &This::silverTicketTermsOfUse)
        .Required("collectObject", &This::collectObject)
        .Required("coinCollectAmountText", &This::coinCollectAmountText)
        .Required("collectButton", &This::collectButton)
        .Field("collectCoinCollector", &This::collectCoinCollector)
        .Required("collectImage", &This::collectImage)
        .Required("statusObject", &This::statusObject)
        .Required("statusText", &This::statusText)
        .Required("statusCoinTimer", &This::statusCoinTimer)
        .Required("statusInfoButton", &This::statusInfoButton)
        .Required("statusImage", &This::statusImage)
        .Required("infoObject", &This::infoObject)
        .Required("infoCloseButton", &This::infoCloseButton)
        .Required("infoLines", &This::infoLines)
        .Required("infoImage", &This::infoImage)
        .Function("ClosePopup", &This::ClosePopup);

static WGSubscriptionManager& Tickets() {
  return *WGSubscriptionManager::Instance();
}

// ---- coming and going ----

This* This::Offer(TrackerPurchasePoints point, const TicketVisit& visit) {
  WGSubscriptionManager::subEntryPoint = point;
  return Show(visit);
}

This* This::Show(const TicketVisit& visit) {
  auto* const popup = MetaGame().ShowPanelryMonolith<This>(visit.showNext);
  if (!popup) return nullptr;
  popup->subPackage = visit.ticket;
  popup->onCloseAction = visit.onClose;
  return popup;
}

void This::OnCreated() {
  const auto onClick = [this](Button* button, void (This::*action)()) {
    if (button) button->clicked.Add(this, action);
  };
  onClick(goldenTicketPromoCloseButton, &This::ClosePopup);
  onClick(silverTicketPromoCloseButton, &This::ClosePopup);
  onClick(goldenTicketPrivacyPolicy, &This::ClickPrivacyPolicy);
  onClick(silverTicketPrivacyPolicy, &This::ClickPrivacyPolicy);
  onClick(goldenTicketTermsOfUse, &This::ClickTermsOfUse);
  onClick(silverTicketTermsOfUse, &This::ClickTermsOfUse);
  onClick(statusInfoButton, &This::InitInfoPopup);
  onClick(infoCloseButton, &This::CloseInfo);
  collectButton->OnConnectionClick.Add(this, &This::DoCollect);
}

void This::Init() {
  if (App::Game() == GameId::Quizline) subPackage = GOLDEN_TICKET;
  promoObject = golden() ? goldenTicketPromoObject : silverTicketPromoObject;
  for (Image* const image : {infoImage.get(), statusImage.get(), collectImage.get()})
    image->SetSprite(golden() ? goldenTicket : silverTicket);
  if (forcePromo || !Tickets().hasSubscription(subPackage)) return InitPromoPopup();
  if (Tickets().canCollectSubscription(subPackage)) return InitCollectPopup();
  InitStatusPopup();
}

void This::ShowView(const SceneObject* view) {
  StopRoutine(countdown_);
  localMessagePopup->object()->SetActive(false);
  for (SceneObject* const one : {goldenTicketPromoObject.get(), silverTicketPromoObject.get(),
                                 collectObject.get(), statusObject.get(), infoObject.get()}) {
    one->SetActive(one == view);
    // The first comes in with the window.
    if (one == view && shown_) Tween::Scale(one, 1, 0.25f).From(0.85f).SetEase(Ease::kOutBack);
  }
  shown_ = true;
}

void This::ClosePopup() {
  KVQWindow::CloseWindow(object());
}

// Here and not in ClosePopup, which the back key goes round.
void This::OnDisabled() {
  const auto* const window = Get<KVQWindow>();
  const Action then = std::exchange(onCloseAction, {});
  if (window && window->closeWindowCalledBeforeDisable && !World::quitting()) then();
}

std::string This::DailyAmount() const {
  return AmountText(Tickets().promoDailyCoinsAmount(subPackage));
}

// ---- the offer ----

void This::InitPromoPopup() {
  for (PanelryNetworkedButton* const buy :
       {goldenTicketPromoPurchaseButton.get(), silverTicketPromoPurchaseButton.get()})
    buy->OnConnectionClick.Set(this, [this](bool connected) { tryClickPurchase(connected); });
  ShowView(promoObject);
  AllowBuying(true);
  ShowBenefits();
  ShowTerms();
  Layout::Now(bonusGrid);
  forcePromo = false;
}

void This::ShowBenefits() {
  if (golden()) {
    goldenTicketPromoValueText->SetText("$50");
    goldenTicketPromoDailyCoins->SetText(
        Format(Localization::Localize("x_coins_every_day", "{0} Coins Every Day"), DailyAmount()));
    goldenTicketPromoAppleMulti->SetText(
        Format(Localization::Localize("x_percent_more_golden_apples", "{0}% More #currency"),
               Tickets().pointXMoreMultiplier()));
    return;
  }
  appleRewardGroup->SetActive(false);
  silverTicketPromoValueText->SetText("$13");
  promoDescText->SetText(
      Format(Localization::Localize("silver_ticket_promo_popup_text",
                                    "With the Silver Ticket, get {0} free coins every day and "
                                    "remove Ads from the game. Automatically renews each week "
                                    "for {1}"),
             DailyAmount(), Tickets().GetPromoCostForPackage(SILVER_TICKET)));
  silverTicketPromoDailyCoins->SetText(
      Format(Localization::Localize("golden_ticket_benefits_1", "{0} Daily Coins"), DailyAmount()));
  silverTicketPromoAppleMulti->SetText(
      Format(Localization::Localize("x_all_upper", "{0}X ALL"), Tickets().pointMultiplier()));
}

void This::ShowTerms() {
  const bool trial = WGSubscriptionManager::WillGetFreeTrial();
  const std::string cost = Tickets().GetPromoCostForPackage(subPackage);
  const std::string start =
      Format(Localization::Localize("ticket_promo_popup1", "Start your {0} day free trial"),
             Tickets().freeTrialDaysCount(subPackage));
  goldenTicketTrialDescsObject->SetActive(trial);
  silverTicketTrialDescsObject->SetActive(trial);
  (golden() ? goldenTicketValueTagObject : silverTicketValueTagObject)->SetActive(!trial);
  (golden() ? goldenTicketPromoPurchaseCostText : silverTicketPromoPurchaseCostText)
      ->SetText(trial ? Localization::Localize("free_trial_upper", "SUBSCRIBE NOW")
                      : Format("{0} / {1}", cost, Localization::Localize("week_upper", "WEEK")));
  (golden() ? goldenTicketPromoTrialText1 : silverTicketPromoTrialText1)
      ->SetText(golden() ? ToUpper(start) : start);
  (golden() ? goldenTicketPromoTrialText2 : silverTicketPromoTrialText2)
      ->SetText(Format(Localization::Localize("ticket_promo_popup2", "Then {0} per week"), cost));

  const std::string smallPrint = Format(
      Localization::Localize("golden_ticket_subscribe_info",
                             "You may cancel anytime through your cell phone account settings, at "
                             "least 24 hours before the end of your current period, and your "
                             "benefits continue through the end of your subscription period. "
                             "Payments will be charged to your {0} account"),
      Localization::Localize("googlePlayStore", "Google Play"));
  goldenTicketSecondaryDescText->SetText(smallPrint);
  silverTicketSecondaryDescText->SetText(smallPrint);
}

void This::ClickPrivacyPolicy() {
  SharePlugin::OpenURL(App::Configuration()->gameConfig->privacyPolicyUrl);
}

void This::ClickTermsOfUse() {
  SharePlugin::OpenURL(App::Configuration()->gameConfig->termsOfServiceURL);
}

// ---- buying ----

void This::AllowBuying(bool allowed) {
  goldenTicketPromoPurchaseButton->SetInteractable(allowed);
  silverTicketPromoPurchaseButton->SetInteractable(allowed);
}

void This::tryClickPurchase(bool connected, SubScriptionType ticket) {
  if (!connected) return ShowInternetRequired(true);
  AllowBuying(false);
  ShowView(nullptr);
  Tickets().purchaseResult.AddOnce(this, &This::OnPurchaseAttemptResult);
  Tickets().TryPurchase(ticket);
}

void This::OnPurchaseAttemptResult(const PurchaseResult& result) {
  Tickets().purchaseResult.Remove(this);
  if (!result.bought()) return ShowPurchaseFailed(result.title(), result.message());
  ServerHandler::Instance()->RequestDataFlush(false, false);
  PlayStoreSound("Purchased");
  Init();
}

// ---- messages, in place of the views ----

WGMessagePopup& This::ShowMessage() {
  ShowView(nullptr);
  localMessagePopup->object()->SetActive(true);
  return *localMessagePopup;
}

// The message goes with the next view or with the window, never by itself.
static WGMessagePopup::Answer Then(This* popup, void (This::*action)()) {
  return {popup, [popup, action] {
            (popup->*action)();
            return false;
          }};
}

void This::ShowPurchaseFailed(std::string_view title, std::string_view message) {
  ShowMessage().SetupMessage(title, message, {true}, {Localization::Localize("ok_upper", "OK")},
                             false, {Then(this, &This::Init)});
}

void This::ShowInternetRequired(bool shouldReturn) {
  ShowMessage().SetupInternetRequired({Then(this, shouldReturn ? &This::Init : &This::ClosePopup)});
}

// ---- the day's reward ----

void This::InitCollectPopup() {
  coinCollectAmountText->SetText(DailyAmount());
  collectButton->SetInteractable(true);
  ShowView(collectObject);
}

void This::DoCollect(bool connected) {
  if (!connected) return CollectAttemptResult(false, collectResultStatus::no_response);
  collectButton->SetInteractable(false);
  Tickets().onCollectAttemptResult.AddOnce(this, &This::CollectAttemptResult);
  Tickets().UITryCollect(subPackage);
}

void This::CollectAttemptResult(bool result, collectResultStatus status) {
  Tickets().onCollectAttemptResult.Remove(this);
  if (status == collectResultStatus::no_response) return ShowInternetRequired(false);
  if (!result || !collectCoinCollector) return ClosePopup();
  const Decimal balance = CurrencyController::GetBalance();
  collectCoinCollector->OnCompleteCallback = {this, &This::ClosePopup};
  collectCoinCollector->Play(balance - Tickets().promoDailyCoinsAmount(subPackage), balance);
}

// ---- the wait for the next ----

void This::InitStatusPopup() {
  const std::string text =
      golden() ? Localization::Localize("golden_ticket_status_popup_text",
                                        "Your next {0} free daily coins are coming soon! Don't "
                                        "forget you are earning double {1}")
               : Localization::Localize("silver_ticket_status_popup_text",
                                        "Your next {0} free daily coins are coming soon!");
  statusText->SetText(Format(text, DailyAmount(), MetaGame().GetGoldenAppleNameForGame()));
  ShowView(statusObject);
  countdown_ = StartRoutine(CountDown());
}

// Until the day changes, or the ticket runs out.
Routine This::CountDown() {
  do {
    const TimeSpan left = Tickets().getNextCollectTime(subPackage) - DateTimeCheat::UtcNow();
    statusCoinTimer->SetText(GenericStringExtentions::ToString(left));
    co_await Seconds(1);
  } while (Tickets().hasSubscription(subPackage) && !Tickets().canCollectSubscription(subPackage));
  Init();
}

// ---- how it works ----

void This::InitInfoPopup() {
  const std::string lines[] = {
      golden()
          ? Localization::Localize("golden_ticket_info_1",
                                   "Golden Ticket is a weekly, automatically renewing subscription")
          : Localization::Localize(
                "silver_ticket_info_1",
                "Silver Ticket is a weekly, automatically renewing subscription"),
      golden() ? Format(Localization::Localize("golden_ticket_info_2",
                                               "While you have a Golden Ticket, you earn double "
                                               "{0} and collect free coins every day"),
                        MetaGame().GetGoldenAppleNameForGame())
               : Localization::Localize("silver_ticket_info_2",
                                        "While you have a Silver Ticket, you're awarded a number "
                                        "of free coins every day"),
      Localization::Localize("golden_ticket_info_3",
                             "If you miss a day of free coins, unfortunately they go away"),
      Localization::Localize("golden_ticket_info_4",
                             "You may cancel anytime through your cell phone account settings, and "
                             "your benefits continue through the end of your subscription period")};
  for (size_t i = 0; i < std::min(infoLines.size(), std::size(lines)); ++i)
    infoLines[i]->SetText(lines[i]);
  ShowView(infoObject);
}

// The day may have changed meanwhile.
void This::CloseInfo() {
  Init();
}
