/*
 * Runs the tiered piggy: it picks a tier, sells the coins gathered so far and closes the cycle
 * after a purchase. The base class decides when a cycle begins and calls DetermineBundle, which
 * fills everything that depends on the tier through SetTier. Only the tier number is kept, so
 * ResumeCycle goes through SetTier again after a restart. The next tier has a key of its own,
 * written when a cycle begins and deleted when its piggy is bought, and that is how an unbought
 * piggy comes back cheaper.
 */
#include "events/piggy/PiggyBankV2Handler.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "app/support/DateTimeCheat.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "economy/purchases/PurchaseClaim.h"
#include "engine/scene/World.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/graphics/Label.h"
#include "events/frame/LiveEvent.h"
#include "events/frame/kit/EventData.h"
#include "events/frame/kit/TimeLeft.h"
#include "events/piggy/PiggyBankV2Popup.h"
#include "ui/windows/StartPopups.h"

#include <algorithm>

// Whose store has the packages.
static constexpr Games kGames =
    kAllGames.Except(GameId::Larderlux).Except(GameId::Quizline).Except(GameId::Saywheel);
static const LiveEvent<PiggyBankV2Handler> piggyBankV2Piggy(
    kGames, {.type = "PiggyBankV2",
             .picture = "events/piggy/bank-golden",
             .color = "#3fb8a8",
             .row = EventRow<EventListItemContentPiggyBankV2>});
static const PurchaseClaim piggyBankV2Claim(kGames, "id_piggy_bank_tier",
                                            {.rebuild = PiggyBankV2Handler::RebuildPurchase,
                                             .close = PiggyBankV2Handler::OnBought});

static const ShortOffer tierOffer(
    kGames, 146,
    [](Arrival&) {
      if (PiggyBankV2Handler::Instance) PiggyBankV2Handler::Instance->OfferInLobby();
    },
    StartPopups::InLobby());

bool& PiggyBankV2Handler::hackIgnoreLastPurchase = PerWorld(false);

static constexpr PiggyKeys kPiggyBankV2Keys{"pbv2EventData", "pbv2NextReceive", "pbv2LastProgress"};
// Kept apart from the cycle's data, because ResetSaveData deletes that at the end of a cycle and
// the lowered tier has to outlive it.
static constexpr std::string_view kNextTierKey = "pbv2NextPiggyTier";
static constexpr int kPiggyBankV2CooldownDays = 14;

PiggyBankV2Handler::PiggyBankV2Handler()
    : PiggyHandlerBase(kPiggyBankV2Keys, kPiggyBankV2CooldownDays) {}

// An absent key leaves the field at its default. A key that is there but cannot be read within its
// bounds makes the whole result false, and the keys after it are then not read.
bool PiggyBankV2Handler::ParseEventData(const Json& json) {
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

bool PiggyBankV2Handler::HasLapsedPurchase() const {
  return hackIgnoreLastPurchase || IsLapsed(lapseDurationDays);
}

// A saved tier goes before the spending. An unbought tier 3 saves 2, so the following piggies are
// tiers 2 and 1; tier 1 saves 0, which is raised to 1 again. Tier 0 saves -1, which counts as
// nothing saved, so spending decides afresh.
int PiggyBankV2Handler::ChooseTier() {
  const auto because = [this](int tier, std::string_view note) {
    lastPackageLogic = Format(note, tier, ToText(HackLongTimePurchaseDate()));
    return tier;
  };
  if (const int saved = Prefs::GetInt(kNextTierKey, -1); saved >= 0)
    return because(
        std::clamp(saved, PiggyBankV2Econ::minDowngradeTier, PiggyBankV2Econ::kTiers - 1),
        "loaded saved = {0}");

  const Player& player = *App::Player();
  const auto purchases = static_cast<float>(player.num_purchase);
  // In cents, like the limits it is compared with: 30 spent over 4 purchases gives 750, which is
  // under 899 but not under 399, so tier 3. Without purchases the division is skipped.
  const float average = purchases > 0 ? player.total_purchased / purchases * 100 : 0;
  if (average >= PiggyBankV2Econ::playerSpendHigh) return because(5, "high avg = {0}");
  if (average >= PiggyBankV2Econ::playerSpendMid) return because(4, "mid avg = {0}");
  if (average >= PiggyBankV2Econ::playerSpendLow) return because(3, "low avg = {0}");
  if (average > 0) return because(2, "non-zero avg = {0}");
  // Players who never paid are told apart by the age of their account: one younger than
  // longTermNonPayer days gets tier 1, an older one tier 0.
  return player.created_at > HackLongTimePurchaseDate() ? because(1, "created after {1} {0}")
                                                        : because(0, "long term = {0}");
}

// The tier indexes the tables unchecked, so callers must keep it from 0 to kTiers - 1. In each
// tier the first fund plus the currency needed makes the maximum, as in 190 + 285 = 475, so a full
// piggy holds exactly BankAmountMax. The tables have to change together.
void PiggyBankV2Handler::SetTier(int tier) {
  packageTier = tier;
  PackageID = PiggyBankV2Econ::PackageTierIDs[tier];
  goldCurrencyTarget = PiggyBankV2Econ::GoldCurrencyNeeded[tier];
  initialBankAmount = PiggyBankV2Econ::MinBankFund[tier];
  BankAmountMax = PiggyBankV2Econ::MaxBankFund[tier];
  purchaseModel = PurchaseModel::Of(PackageID);
}

bool PiggyBankV2Handler::DetermineBundle() {
  SetTier(ChooseTier());
  // Checked before anything is stored, so a tier without a purchase model neither lowers the next
  // tier nor starts the cooldown.
  if (!purchaseModel) return false;
  Prefs::SetInt(kNextTierKey, packageTier - 1);
  SetExpireTime(DateTimeCheat::UtcNow().AddDays(eventDurationDays));
  return true;
}

DESCRIBE(PiggyBankV2Handler, WGEventHandler) {
  Field("pbv2CurrencyGained", &Described::GoldCurrencyGained).Mark("kept");
  Field("pbv2CurrencyPending", &Described::GoldCurrencyPending).Mark("kept");
  Field("pbv2ExpireTime", &Described::bundleExpireTime).Mark("kept");
  Field("pbv2PackageTier", &Described::packageTier).Mark("kept");
  Field("pbv2IsTriggered", &Described::isTriggered).Mark("kept");
}

// The kept tier is checked before it reaches the tables; false makes LoadData fail, and Init then
// starts without a cycle. The amount is cut to the target, so 900 kept in tier 1 becomes 861.
bool PiggyBankV2Handler::ResumeCycle() {
  if (packageTier < 0 || packageTier >= PiggyBankV2Econ::kTiers) return false;
  SetTier(packageTier);
  GoldCurrencyGained = std::min(GoldCurrencyGained, goldCurrencyTarget);
  return true;
}

// ---- the purchase ----

void PiggyBankV2Handler::AddGoods(PurchaseModel& purchase) const {
  // The price is fixed by the tier but the coins are not: tier 1 with 100 pieces gathered gives
  // 574 + 100 = 674.
  purchase.AddReward("credits", BankAmountCurrent());
}

// Nobody knows any more how full it was, and the player must not be the worse for it.
bool PiggyBankV2Handler::RebuildPurchase(PurchaseModel& purchase) {
  // An unknown id makes find return the end of the array, so tier equals kTiers: no reward is
  // added and the result is false.
  const auto tier = std::ranges::find(PiggyBankV2Econ::PackageTierIDs, purchase.id) -
                    PiggyBankV2Econ::PackageTierIDs;
  if (tier < PiggyBankV2Econ::kTiers)
    purchase.AddReward("credits", PiggyBankV2Econ::MaxBankFund[tier]);
  return tier < PiggyBankV2Econ::kTiers;
}

void PiggyBankV2Handler::OnBought(const PurchaseModel& purchase) {
  const int rest = Instance ? Instance->featureCooldownDays : kPiggyBankV2CooldownDays;
  // False means the purchase belongs to another run. The saved tier and the piggy that is running
  // now are then left alone.
  if (!kPiggyBankV2Keys.CloseBought(rest, purchase)) return;
  // After a purchase the next tier comes from the player's spending again instead of one step
  // down.
  Prefs::DeleteKey(kNextTierKey);
  if (Instance) Instance->End();
}

// ---- its window ----

void PiggyBankV2Handler::OnDailyChallengeLevelComplete() {
  // Just the filling is offered here. Unlike OfferAfterLevel, this does not go on to prompt for a
  // piggy that is already full.
  Tween::Delay(this, kAfterLevel, [this] { OfferInterstitial(); }).InRealTime();
}

PiggyPopupBase* PiggyBankV2Handler::OpenPopup(bool flyout, bool showNext) {
  return flyout ? MetaGame().ShowPanelryFlyOut<PiggyBankV2Popup>()
                : MetaGame().ShowPanelryMonolith<PiggyBankV2Popup>(showNext);
}

// ---- buttons, row and tracking ----

TimeSpan PiggyBankV2Handler::GetTimeRemaining() {
  // Asking for the time can itself end the cycle, since HasExpired calls End once the time has
  // passed. The result is then zero.
  return HasExpired() ? TimeSpan() : GetTimeLeft();
}

std::string PiggyBankV2Handler::GetCustomizedEventListItemTimerText() {
  return TimeLeft::ToMinutes(GetTimeRemaining());
}

std::optional<EventProgress> PiggyBankV2Handler::GetProgressBar() {
  // The bar follows the golden currency while the text counts coins: tier 0 with 95 of 285 pieces
  // is a third full and reads 285 coins, 190 of them there from the start.
  return EventProgress{EventProgress::Of(GoldCurrencyGained, goldCurrencyTarget).value,
                       Format("{0} {1}", AmountText(BankAmountCurrent()),
                              Localization::Localize("coins_upper", "COINS"))};
}

std::string PiggyBankV2Handler::GetMainMenuButtonText() {
  // Called for its effect, not its answer: a piggy whose time is over is ended before the text is
  // made.
  HasExpired();
  return Format("{0}\n{1}", GetEventDisplayName(), GetProgressBar()->text);
}

std::optional<EventProgress> PiggyBankV2Handler::GetRowBar() {
  return EventProgress{GetProgressBar()->value, AmountText(BankAmountCurrent())};
}

void PiggyBankV2Handler::AppendLevelCompleteData(Json& facts) {
  facts.Set("Piggy Bank Tier", packageTier).Set("Piggy Bank Max Fund", full());
}

void PiggyBankV2Handler::HackResetFeatureCooldown() {
  kPiggyBankV2Keys.SetNextReceive(DateTime::Earliest());
}

std::string PiggyBankV2Handler::HackNextAvailableDate() {
  return kPiggyBankV2Keys.NextReceiveText();
}

DateTime PiggyBankV2Handler::HackLongTimePurchaseDate() const {
  return DateTimeCheat::UtcNow().AddDays(-longTermNonPayer);
}

DESCRIBE(EventListItemContentPiggyBankV2, EventListItemContentProgressbar) {
  REQUIRED(maxLabel);
}

void EventListItemContentPiggyBankV2::SetupSlider(std::string_view sliderText, float sliderValue) {
  maxLabel->SetActive(sliderValue >= 1);
  text->SetText(sliderText);
}
