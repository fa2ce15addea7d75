#include "games/trivia/events/sale/QZRProgressiveIAPHandler.h"

#include "app/behavior/MetaGameBehavior.h"
#include "common/Localization.h"
#include "common/resources/MoldkitsFromFolder.h"
#include "economy/catalogue/PackagesManager.h"
#include "economy/purchases/PurchaseClaim.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "events/frame/LiveEvent.h"
#include "events/frame/kit/EventData.h"
#include "events/frame/list/EventListItemContent.h"
#include "games/trivia/Quizline.h"
#include "games/trivia/events/sale/QZRProgressiveIAPProgressPopup.h"
#include "games/trivia/round/QZRMainController.h"

#include <algorithm>
#include <numeric>

using This = QZRProgressiveIAPHandler;
using L = Localization;

namespace {
class EventListItemContentProgressiveIAP : public EventListItemContent {
 public:
  Ref<Image> fillBar;
  Ref<Label> fillText;

  void OnEnabled() override {
    const This* const sale = This::Instance;
    if (!sale) return;
    const int won = sale->getPlayerProgress();
    const EventProgress bar = won >= sale->allLevels()
                                  ? EventProgress{1, L::Localize("max_value_upper", "MAX VALUE")}
                                  : EventProgress::Of(sale->GetCurrentTierProgress(won),
                                                      sale->GetCurrentTierRequirement(won));
    fillBar->SetFill(bar.value);
    fillText->SetText(bar.text);
  }
};
using Content = EventListItemContentProgressiveIAP;
}  // namespace

static const auto described = Describe<This, RecordedEventHandler>("QZRProgressiveIAPHandler");
static const auto describedRow =
    Describe<Content, EventListItemContent>("EventListItemContentProgressiveIAP")
        .Required("fillBar", &Content::fillBar)
        .Required("fillText", &Content::fillText);
static const LiveEvent<This> kind(kTrivia, {.type = This::EVENT_ID,
                                            .picture = "games/trivia/events/riches",
                                            .color = "#a94fd0"});
static const PurchaseClaim claim(kTrivia, "progressive_sale", {.deliver = This::MarkPurchased});

Ref<This> This::Instance;

// ---- its data and its record ----

void This::Init(const EventRecord& record) {
  WGEventHandler::Init(record);
  ParseEventData();
  Instance = this;
  OpenRecord();
}

void This::ParseEventData() {
  EventData::Economy(*myEvent).Read("req_lvls", levelRq);
  if (std::ranges::any_of(levelRq, [](int levels) { return levels < 1 || levels > 10'000; }))
    levelRq.clear();
}

void This::GenerateNewData() {
  StoreFields();
}

void This::LoadPersistantData() {
  playerProgress = std::max(myEventData["playerProgress"].Int(), 0);
  purchased = myEventData["purchased"].Bool();
}

void This::StoreFields() {
  myEventData.Set("playerProgress", playerProgress).Set("purchased", purchased);
}

// ---- tiers ----

int This::allLevels() const {
  return std::reduce(levelRq.begin(), levelRq.end());
}

int This::GetCurrentTier(int progress) const {
  int tier = 0;
  while (tier < std::ssize(levelRq) && (progress -= levelRq[tier]) >= 0) ++tier;
  return tier;
}

int This::GetCurrentTierProgress(int progress) const {
  return progress - std::reduce(levelRq.begin(), levelRq.begin() + GetCurrentTier(progress));
}

int This::GetCurrentTierRequirement(int progress) const {
  return levelRq[std::min<size_t>(GetCurrentTier(progress), levelRq.size() - 1)];
}

void This::OnCategoryComplete() {
  ++playerProgress;
  stepToShow_ = true;
  SaveData();
  UpdateProgress();
}

void This::OnLevelCompleteRewardAnimFinished() {
  const QZRQuizProgress* const quiz = QZRMainController::getCurrentGame();
  if (!std::exchange(stepToShow_, false) || purchased || playerProgress > allLevels()) return;
  if (!quiz || !quiz->successfullyCompletedQuiz()) return;
  if (auto* const popup = MetaGame().ShowPanelryFlyOut<QZRProgressiveIAPProgressPopup>())
    popup->Init();
}

// ---- the package ----

std::optional<JsonDictionary> This::GetCurrentJsonDictionary(int tier) const {
  if (tier < 0) tier = GetCurrentTier(playerProgress);
  return tier == 0 ? std::nullopt : PackagesManager::GetPackageById(Concat(packagePrefix, tier));
}

int This::PercentFree(int tier) const {
  const auto package = GetCurrentJsonDictionary(tier);
  return package ? (package->getDecimal(BONUS_MULTIPLIER) * 100).ToInt() : 0;
}

std::optional<PurchaseModel> This::GetCurrentPurchaseModel() const {
  const auto package = GetCurrentJsonDictionary();
  return package ? std::optional(PurchaseModel(*package)) : std::nullopt;
}

void This::TryPurchase(TrackerPurchasePoints purchasePoint, Object* asker,
                       Checkout::Then OnPurchaseAttemptResult) const {
  const std::optional<PurchaseModel> purchase = GetCurrentPurchaseModel();
  if (!purchase || purchased) return OnPurchaseAttemptResult({});
  PurchasePoint::current = purchasePoint;
  Checkout::Buy(asker, *purchase, std::move(OnPurchaseAttemptResult), Checkout::kSilent);
}

void This::MarkPurchased(const PurchaseModel&) {
  WriteRecord(EVENT_ID, ReadRecord(EVENT_ID).Set("purchased", true));
  if (!Instance) return;
  Instance->purchased = true;
  Instance->UpdateProgress();
}

// ---- what it shows ----

void This::OnMainMenuButtonPressed(bool) {
  MetaGame().ShowWindow("QZRProgressiveIAPPopup", false);
}

std::string This::GetEventDisplayName() {
  return L::Localize("get_more_sale_upper", "\"GET MORE\" SALE");
}

std::string This::GetGameButtonText() {
  return Concat(GetEventDisplayName(), "\n",
                Format(L::Localize("#_pct_free_upper_exc", "{0}% FREE!"), PercentFree()));
}

std::string This::EventContentItemButtonText() {
  return L::Localize("view_sale_upper", "VIEW SALE");
}

void This::LoadEventListItemContent(MoldkitsFromFolder& loader) {
  loader.LoadStrictlyTypeNamedMoldkit<Content>();
}
