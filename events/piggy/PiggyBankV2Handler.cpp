#include "events/piggy/PiggyBankV2Handler.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "app/support/DateTimeCheat.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "common/resources/MoldkitsFromFolder.h"
#include "economy/purchases/PurchaseClaim.h"
#include "engine/scene/World.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/graphics/Label.h"
#include "events/frame/LiveEvent.h"
#include "events/frame/kit/EventData.h"
#include "events/frame/kit/TimeLeft.h"
#include "events/piggy/PiggyBankV2Popup.h"

#include <algorithm>

using Piggy = PiggyBankV2Handler;
using Econ = PiggyBankV2Econ;

static constexpr Games kGames = kAllGames.Except(GameId::Saywheel);
static const LiveEvent<Piggy> piggy(kGames, {.type = "PiggyBankV2",
                                             .picture = "events/piggy/bank-golden",
                                             .color = "#3fb8a8"});
static const PurchaseClaim claim(kGames, "id_piggy_bank_tier",
                                 {.rebuild = Piggy::RebuildPurchase, .deliver = Piggy::OnBought});

Ref<Piggy> Piggy::Instance;
bool Piggy::hackIgnoreLastPurchase = false;
static const ResetWith reset([] {
  Piggy::Instance = nullptr;
  Piggy::hackIgnoreLastPurchase = false;
});

static constexpr PiggyKeys kKeys{"pbv2EventData", "pbv2NextReceive", "pbv2LastProgress"};
static constexpr std::string_view kNextTierKey = "pbv2NextPiggyTier";
static constexpr int kCooldownDays = 14;

Piggy::PiggyBankV2Handler() : PiggyHandlerBase(kKeys, kCooldownDays) {}

void Piggy::Init(const EventRecord& record) {
  Instance = this;
  PiggyHandlerBase::Init(record);
}

bool Piggy::ParseEventData(const Json& json) {
  const EventData data(json);
  const auto read = [&](std::string_view key, int& value, int least) {
    return !data[key] || data.Read(key, value, least, 1'000'000);
  };
  return read("lapsed_duration_days", lapseDurationDays, 0) &&
         read("long_term_non_payer_days", longTermNonPayer, 0) &&
         read("prompt_cool_seconds", promptCooldownSeconds, 0) &&
         read("feature_cool_days", featureCooldownDays, 0) &&
         read("event_duration_days", eventDurationDays, 1);
}

// ---- the tier ----

bool Piggy::HasLapsedPurchase() const {
  return hackIgnoreLastPurchase || IsLapsed(lapseDurationDays);
}

int Piggy::ChooseTier() {
  const auto because = [this](int tier, std::string_view note) {
    lastPackageLogic = Format(note, tier, ToText(HackLongTimePurchaseDate()));
    return tier;
  };
  if (const int saved = Prefs::GetInt(kNextTierKey, -1); saved >= 0)
    return because(std::clamp(saved, Econ::minDowngradeTier, Econ::kTiers - 1),
                   "loaded saved = {0}");

  const Player& player = *App::Player();
  const auto purchases = static_cast<float>(player.num_purchase);
  const float average = purchases > 0 ? player.total_purchased / purchases * 100 : 0;
  if (average >= Econ::playerSpendHigh) return because(5, "high avg = {0}");
  if (average >= Econ::playerSpendMid) return because(4, "mid avg = {0}");
  if (average >= Econ::playerSpendLow) return because(3, "low avg = {0}");
  if (average > 0) return because(2, "non-zero avg = {0}");
  return player.created_at > HackLongTimePurchaseDate() ? because(1, "created after {1} {0}")
                                                        : because(0, "long term = {0}");
}

void Piggy::SetTier(int tier) {
  packageTier = tier;
  PackageID = Econ::PackageTierIDs[tier];
  goldCurrencyTarget = Econ::GoldCurrencyNeeded[tier];
  initialBankAmount = Econ::MinBankFund[tier];
  BankAmountMax = Econ::MaxBankFund[tier];
  purchaseModel = PurchaseModel::Of(PackageID);
}

bool Piggy::DetermineBundle() {
  SetTier(ChooseTier());
  if (!purchaseModel) return false;
  Prefs::SetInt(kNextTierKey, packageTier - 1);
  SetExpireTime(DateTimeCheat::UtcNow().AddDays(eventDurationDays));
  return true;
}

Json Piggy::WriteCycle() const {
  return Json()
      .Set("pbv2CurrencyGained", GoldCurrencyGained)
      .Set("pbv2CurrencyPending", GoldCurrencyPending)
      .Set("pbv2ExpireTime", ToText(bundleExpireTime))
      .Set("pbv2PackageTier", packageTier)
      .Set("pbv2IsTriggered", isTriggered);
}

bool Piggy::ReadCycle(const Json& json) {
  const EventData cycle(json);
  if (!cycle.Read("pbv2PackageTier", packageTier, 0, Econ::kTiers - 1)) return false;
  SetTier(packageTier);
  GoldCurrencyGained = std::min(cycle.Get("pbv2CurrencyGained", 0), goldCurrencyTarget);
  GoldCurrencyPending = cycle.Get("pbv2CurrencyPending", 0);
  bundleExpireTime = cycle.Get("pbv2ExpireTime", DateTime());
  isTriggered = cycle.Get("pbv2IsTriggered", false);
  return true;
}

// ---- the purchase ----

void Piggy::AddGoods(PurchaseModel& purchase) const {
  purchase.AddReward("credits", BankAmountCurrent());
}

// Nobody knows any more how full it was, and the player must not be the worse for it.
bool Piggy::RebuildPurchase(PurchaseModel& purchase) {
  const auto tier = std::ranges::find(Econ::PackageTierIDs, purchase.id) - Econ::PackageTierIDs;
  if (tier < Econ::kTiers) purchase.AddReward("credits", Econ::MaxBankFund[tier]);
  return tier < Econ::kTiers;
}

void Piggy::OnBought(const PurchaseModel& purchase) {
  Prefs::DeleteKey(kNextTierKey);
  kKeys.CloseBought(Instance ? Instance->featureCooldownDays : kCooldownDays, purchase.id);
  if (Instance) Instance->End();
}

// ---- its window ----

void Piggy::OnDailyChallengeLevelComplete() {
  Tween::Delay(this, kAfterLevel, [this] { OfferInterstitial(); }).InRealTime();
}

static PiggyBankV2Popup* Open(bool flyout, bool showNext) {
  return flyout ? MetaGame().ShowPanelryFlyOut<PiggyBankV2Popup>()
                : MetaGame().ShowPanelryMonolith<PiggyBankV2Popup>(showNext);
}

void Piggy::ShowPreviewPopup() {
  if (auto* const popup = Open(false, false)) popup->SetupPreview();
}

void Piggy::ShowInterstitialPopup(bool flyout) {
  if (auto* const popup = Open(flyout, true)) popup->SetupInterstitial();
}

void Piggy::ShowPopup(bool flyout) {
  if (auto* const popup = Open(flyout, false)) popup->SetupMain();
  SetPromptCooldownTime();
}

// ---- buttons, row and tracking ----

TimeSpan Piggy::GetTimeRemaining() {
  return HasExpired() ? TimeSpan() : GetTimeLeft();
}

std::string Piggy::GetCustomizedEventListItemTimerText() {
  return TimeLeft::ToMinutes(GetTimeRemaining());
}

std::optional<EventProgress> Piggy::GetProgressBar() {
  return EventProgress{EventProgress::Of(GoldCurrencyGained, goldCurrencyTarget).value,
                       Format("{0} {1}", AmountText(BankAmountCurrent()),
                              Localization::Localize("coins_upper", "COINS"))};
}

std::string Piggy::GetMainMenuButtonText() {
  HasExpired();
  return Format("{0}\n{1}", GetEventDisplayName(), GetProgressBar()->text);
}

void Piggy::LoadEventListItemContent(MoldkitsFromFolder& loader) {
  if (auto* const content = loader.LoadStrictlyTypeNamedMoldkit<EventListItemContentPiggyBankV2>())
    content->SetupSlider(AmountText(BankAmountCurrent()), GetProgressBar()->value);
}

void Piggy::AppendLevelCompleteData(Json& facts) {
  facts.Set("Piggy Bank Tier", packageTier).Set("Piggy Bank Max Fund", full());
}

void Piggy::HackResetFeatureCooldown() {
  kKeys.SetNextReceive(DateTime::Earliest());
}

std::string Piggy::HackNextAvailableDate() {
  return kKeys.NextReceiveText();
}

DateTime Piggy::HackLongTimePurchaseDate() const {
  return DateTimeCheat::UtcNow().AddDays(-longTermNonPayer);
}

using Row = EventListItemContentPiggyBankV2;
static const auto describedRow =
    Describe<Row, EventListItemContentProgressbar>("EventListItemContentPiggyBankV2")
        .Required("maxLabel", &Row::maxLabel);

void Row::SetupSlider(std::string_view sliderText, float sliderValue) {
  maxLabel->SetActive(sliderValue >= 1);
  text->SetText(sliderText);
}
