/*
 * Counts won quizzes towards the tiers of the progressive sale and finds the package that belongs
 * to the tier reached. The data give the quizzes needed per tier, each counted from the tier
 * before, and the tier methods turn one running total into tier, progress within it and
 * requirement. The tier number then completes the package id, from which the free share and the
 * purchase model are read. The wins and the purchase mark are kept in the player's record, and the
 * purchase can be marked there without a live handler.
 */
#include "games/trivia/events/sale/QZRProgressiveIAPHandler.h"

#include "app/behavior/MetaGameBehavior.h"
#include "app/player/CKeystash.h"
#include "common/Localization.h"
#include "economy/catalogue/PackagesManager.h"
#include "economy/purchases/PurchaseClaim.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "events/frame/LiveEvent.h"
#include "events/frame/kit/EventData.h"
#include "events/frame/list/EventListItemContent.h"
#include "events/frame/offer/EventSale.h"
#include "games/trivia/Quizline.h"
#include "games/trivia/events/sale/QZRProgressiveIAPProgressPopup.h"
#include "games/trivia/round/QZRMainController.h"

#include <algorithm>
#include <numeric>

namespace {
// The sale's row in the event list, with a bar for the tier under way.
class EventListItemContentProgressiveIAP : public EventListItemContent {
 public:
  Ref<Image> fillBar;
  Ref<Label> fillText;

  void OnEnabled() override {
    const QZRProgressiveIAPHandler* const sale = QZRProgressiveIAPHandler::Instance;
    if (!sale) return;
    const int won = sale->getPlayerProgress();
    const EventProgress bar =
        won >= sale->allLevels()
            ? EventProgress{1, Localization::Localize("max_value_upper", "MAX VALUE")}
            : EventProgress::Of(sale->GetCurrentTierProgress(won),
                                sale->GetCurrentTierRequirement(won));
    fillBar->SetFill(bar.value);
    fillText->SetText(bar.text);
  }
};
}  // namespace

DESCRIBE(QZRProgressiveIAPHandler, WGEventHandler) {
  Field("playerProgress", &Described::playerProgress).Mark("kept").Mark("least", "0");
  Field("purchased", &Described::purchased).Mark("kept");
}
DESCRIBE(EventListItemContentProgressiveIAP, EventListItemContent) {
  REQUIRED(fillBar, fillText);
}
static const LiveEvent<QZRProgressiveIAPHandler> progressiveIAPKind(
    kTrivia, {.type = QZRProgressiveIAPHandler::EVENT_ID,
              .name = LocalizedText("get_more_sale_upper", "\"GET MORE\" SALE"),
              .picture = "games/trivia/events/riches",
              .color = "#a94fd0",
              .row = EventRow<EventListItemContentProgressiveIAP>});
static const PurchaseClaim claim(kTrivia, "progressive_sale",
                                 {.close = QZRProgressiveIAPHandler::MarkPurchased});

// ---- its data and its record ----

void QZRProgressiveIAPHandler::Init(const EventRecord& record) {
  WGEventHandler::Init(record);
  ParseEventData();
  // When the record has nothing for this run, the present values are saved as its start.
  if (!kept_.LoadFor(*record)) kept_.SaveToJSON();
}

void QZRProgressiveIAPHandler::ParseEventData() {
  EventData::Economy(*myEvent).Read("req_lvls", levelRq);
  // One number outside 1 to 10,000 discards the whole list, and with an empty list IsEventValid
  // refuses the event.
  if (std::ranges::any_of(levelRq, [](int levels) { return levels < 1 || levels > 10'000; }))
    levelRq.clear();
}

// ---- tiers ----

int QZRProgressiveIAPHandler::allLevels() const {
  return std::reduce(levelRq.begin(), levelRq.end());
}

int QZRProgressiveIAPHandler::GetCurrentTier(int progress) const {
  // Takes the tiers off the total until one isn't covered. With 3, 5 and 7 quizzes, 4 wins leave 1
  // after the first tier, which is short of 5, so the tier is 1; 15 wins or more give 3, the size
  // of the list.
  int tier = 0;
  while (tier < std::ssize(levelRq) && (progress -= levelRq[tier]) >= 0) ++tier;
  return tier;
}

int QZRProgressiveIAPHandler::GetCurrentTierProgress(int progress) const {
  // Subtracts the tiers already passed: 4 wins with 3, 5 and 7 give 1.
  return progress - std::reduce(levelRq.begin(), levelRq.begin() + GetCurrentTier(progress));
}

int QZRProgressiveIAPHandler::GetCurrentTierRequirement(int progress) const {
  // Past the last tier the last requirement goes on counting. The list must not be empty, or the
  // size less one would wrap round.
  return levelRq[std::min<size_t>(GetCurrentTier(progress), levelRq.size() - 1)];
}

void QZRProgressiveIAPHandler::OnCategoryComplete() {
  ++playerProgress;
  stepToShow_ = true;
  kept_.SaveToJSON();
  UpdateProgress();
}

void QZRProgressiveIAPHandler::OnLevelCompleteRewardAnimFinished() {
  const QZRQuizProgress* const quiz = QZRMainController::getCurrentGame();
  // The flag is cleared before the other checks, so a step that can't be shown now isn't shown
  // after a later quiz. The win that exactly completes the last tier still gets its step; those
  // beyond it don't.
  if (!std::exchange(stepToShow_, false) || purchased || playerProgress > allLevels()) return;
  if (!quiz || !quiz->successfullyCompletedQuiz()) return;
  if (auto* const popup = MetaGame().ShowPanelryFlyOut<QZRProgressiveIAPProgressPopup>())
    popup->Init();
}

// ---- the package ----

std::optional<JsonDictionary> QZRProgressiveIAPHandler::GetCurrentJsonDictionary(int tier) const {
  if (tier < 0) tier = GetCurrentTier(playerProgress);
  // Tier 0 has no package, and that is what keeps the sale hidden until the first tier is reached.
  return tier == 0 ? std::nullopt : PackagesManager::GetPackageById(Concat(packagePrefix, tier));
}

int QZRProgressiveIAPHandler::PercentFree(int tier) const {
  const auto package = GetCurrentJsonDictionary(tier);
  // The package holds a fraction: 0.5 becomes 50. Without a package the share is 0.
  return package ? (package->getDecimal(BONUS_MULTIPLIER) * 100).ToInt() : 0;
}

std::optional<PurchaseModel> QZRProgressiveIAPHandler::GetCurrentPurchaseModel() const {
  const auto package = GetCurrentJsonDictionary();
  return package ? std::optional(PurchaseModel(*package)) : std::nullopt;
}

void QZRProgressiveIAPHandler::TryPurchase(TrackerPurchasePoints purchasePoint, Object* asker,
                                           Checkout::Then OnPurchaseAttemptResult) const {
  const std::optional<PurchaseModel> purchase = GetCurrentPurchaseModel();
  // The caller gets its answer here too, with an empty result, so it isn't left waiting.
  if (!purchase || purchased) return OnPurchaseAttemptResult({});
  PurchasePoint::current = purchasePoint;
  EventSale::Buy(*this, asker, *purchase, std::move(OnPurchaseAttemptResult), Checkout::kSilent);
}

void QZRProgressiveIAPHandler::MarkPurchased(const PurchaseModel& purchase) {
  const Json record = CKeystash::GetJson(EVENT_ID);
  // A purchase that belongs to another run of the event must not close the present one.
  if (EventSale::WasInAnotherRun(purchase, record["id"].Int())) return;
  // The stored record is changed first and without the handler; a living handler then gets the
  // same mark, so that what it shows and later saves agrees with it.
  CKeystash::SetJson(EVENT_ID, Json(record).Set("purchased", true));
  if (!Instance) return;
  Instance->purchased = true;
  Instance->UpdateProgress();
}

// ---- what it shows ----

void QZRProgressiveIAPHandler::OnMainMenuButtonPressed(bool) {
  MetaGame().ShowWindow("QZRProgressiveIAPPopup");
}

std::string QZRProgressiveIAPHandler::GetGameButtonText() {
  return Concat(
      GetEventDisplayName(), "\n",
      Format(Localization::Localize("#_pct_free_upper_exc", "{0}% FREE!"), PercentFree()));
}

std::string QZRProgressiveIAPHandler::EventContentItemButtonText() {
  return Localization::Localize("view_sale_upper", "VIEW SALE");
}
