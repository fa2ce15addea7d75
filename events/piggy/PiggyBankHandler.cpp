/*
 * Runs the piggy bank: golden currency earned in play fills it, and a full bank is offered for
 * sale until it expires. ParseEventData takes limits and targets from the event, DetermineBundle
 * turns the player's spending and level into a package, goods and a target, and OnFull starts the
 * time to buy. The chosen bundle is kept between sessions, and ResumeCycle rebuilds the purchase
 * from it. PiggyHandlerBase calls these steps in its cycle, while the purchase claim works through
 * static functions, because a purchase may arrive when no bank is running.
 */
#include "events/piggy/PiggyBankHandler.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/FeatureEcon.h"
#include "app/player/Player.h"
#include "app/player/PlayerProperties.h"
#include "app/support/DateTimeCheat.h"
#include "common/Localization.h"
#include "device/notifications/LocalNotificationsPlugin.h"
#include "economy/purchases/PurchaseClaim.h"
#include "engine/data/Log.h"
#include "engine/scene/World.h"
#include "events/frame/EventHooks.h"
#include "events/frame/LiveEvent.h"
#include "events/frame/kit/EventData.h"
#include "events/piggy/PiggyBankPopup.h"
#include "events/piggy/PiggyBankV2Handler.h"
#include "net/Logger.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"
#include "ui/windows/StartPopups.h"

#include <algorithm>

// Whose store has the packages.
static constexpr Games kBankGames = kAllGames.Except(GameId::Larderlux);
static const LiveEvent<PiggyBankHandler> piggyBankPiggy(
    kBankGames, {.type = "PiggyBank",
                 .picture = "events/piggy/bank",
                 .color = "#f57fa5",
                 .row = EventRow<EventListItemContentPiggyBank>});
// Takes the purchases whose id begins with this prefix, so the package names in kSegments must
// keep it.
static const PurchaseClaim piggyBankClaim(kBankGames, "id_piggy_bank_",
                                          {.rebuild = PiggyBankHandler::RebuildPurchase,
                                           .close = PiggyBankHandler::OnBought});
// Reported in all games, also where the bank is not registered. There Instance is null and the
// fact is false.
static const Step fact(kAllGames, AmplitudePluginHelper::PlayerFacts(), 0, [](Json& facts) {
  facts.Set("Has Piggy Bank",
            PiggyBankHandler::Instance && !PiggyBankHandler::Instance->EventEnded);
});

// When set, HasLapsedPurchase holds whatever the date of the last purchase.
bool& PiggyBankHandler::hackIgnoreLastPurchase = PerWorld(false);

static constexpr PiggyKeys kPiggyBankKeys{"pbEventData", "pbNextReceive", "pbLastProgress"};
static constexpr int kPiggyBankCooldownDays = 7;

// The order is the meaning: the segment number from SpendSegment is an index into this table and
// also picks the knob in GoodsOf. The names end in a space because the band's name is joined to
// them, as in "Non-Buyer Mid".
static constexpr struct Segment {
  std::string_view package, name;
} kSegments[] = {{"id_piggy_bank_nonbuyer", "Non-Buyer "},
                 {"id_piggy_bank_lapse1", "Lapsed1 "},
                 {"id_piggy_bank_lapse2", "Lapsed2 "},
                 {"id_piggy_bank_lapse3", "Lapsed3 "}};

// Ordered from the lowest level band to the highest, in step with the targets in DetermineBundle.
static constexpr struct {
  std::string_view name, knob;
  int golden;  // where no knob says
} kBands[] = {{"Low", "l", 100}, {"Mid", "m", 230}, {"High", "h", 450}};

// Their lobbies have a narrow button, and offer the full piggy unasked.
static bool IsQuizGame() {
  return MetaGame().PiggyBankUsesGems();
}

PiggyBankHandler::PiggyBankHandler() : PiggyHandlerBase(kPiggyBankKeys, kPiggyBankCooldownDays) {}

// The level gate comes on top of the base's own conditions, which still have to hold.
bool PiggyBankHandler::IsEventValid() {
  return App::Player()->level() >= unlockLevel && PiggyHandlerBase::IsEventValid();
}

// ---- the event's data ----

static constexpr int kMost = 1'000'000'000;

// False means the data is not fit for use. The shorter "econ" form goes first and only has to be
// an object, since its single values are not checked here; data with neither form is accepted and
// leaves the settings as they are.
bool PiggyBankHandler::ParseEventData(const Json& data) {
  if (Logger::GameEvents) Logger::Log(data.WritePretty());
  if (data.Has("econ")) return ParseV1SplitEcon(data["econ"]), data["econ"].IsObject();
  if (!data.Has("economy")) return true;

  // A group may be left out, but one that is there must be whole.
  const EventData economy(data["economy"]);
  // For example, "criteria" with coins_balance but no coins_spent makes the whole parse fail,
  // while data with no "criteria" at all passes this step.
  const auto member = [&](std::string_view group, std::string_view key, auto& value, int least) {
    return !economy[group] || economy[group].Read(key, value, least, kMost);
  };
  const auto single = [&](std::string_view key, int& value, int least) {
    return !economy[key] || economy.Read(key, value, least, kMost);
  };
  // The chain stops at the first bad value, and the settings read before it keep their new values.
  return economy.json().IsObject() && member("spend_cents", "low", playerSpendLow, 0) &&
         member("spend_cents", "high", playerSpendHigh, 0) &&
         member("levels", "low", playerLevelLow, 0) &&
         member("levels", "high", playerLevelHigh, 0) &&
         member("objective_golden", "low", goldCurrencyTargetLow, 1) &&
         member("objective_golden", "mid", goldCurrencyTargetMid, 1) &&
         member("objective_golden", "high", goldCurrencyTargetHigh, 1) &&
         member("criteria", "coins_balance", coinBalanceCriterion, 0) &&
         member("criteria", "coins_spent", dailyCoinSpentCriterion, 0) &&
         single("lapse_purchase_days", lapseDurationDays, 0) &&
         single("bundle_expire_minutes", bundleDurationMinutes, 1) &&
         single("prompt_cool_seconds", promptCooldownSeconds, 0) &&
         single("feature_cool_days", featureCooldownDays, 0);
}

// Results are not passed on here, so one bad value does not reject the rest.
void PiggyBankHandler::ParseV1SplitEcon(const Json& json) {
  const EventData econ(json);
  econ.Read("ul", unlockLevel);
  // This form has one target for all players. With 300 in st_ob, the low, mid and high targets all
  // become 300.
  if (econ.Read("st_ob", goldCurrencyTarget, 1, kMost))
    goldCurrencyTargetLow = goldCurrencyTargetMid = goldCurrencyTargetHigh = goldCurrencyTarget;
  econ.Read("lp_d", lapseDurationDays, 0, kMost);
  econ.Read("b_e_m", bundleDurationMinutes, 1, kMost);
  econ.Read("p_c_s", promptCooldownSeconds, 0, kMost);
  // The two limits go together: a list of one number is ignored, and numbers after the second are
  // not used.
  if (const auto cents = econ.Get("s_c", std::vector<int>()); cents.size() >= 2)
    playerSpendLow = cents[0], playerSpendHigh = cents[1];
  if (econ["cta"].json().Has("g_bal")) coinBalanceCriterion = econ["cta"].Get("g_bal", Decimal());
}

// ---- the offer ----

bool PiggyBankHandler::HasLapsedPurchase() const {
  return hackIgnoreLastPurchase || IsLapsed(lapseDurationDays);
}

// A player who has never bought passes at once. Others must hold less than the criterion, an equal
// balance being too much, and must have spent within the last day: spending 20 hours ago passes,
// 30 hours ago does not. In games whose bank uses gems, gems are counted in place of coins.
bool PiggyBankHandler::HasPassedCoinCriteria() const {
  const TimeSpan lastCoinSpentDuration = TimeSpan::FromDays(1);
  const Player& player = *App::Player();
  if (player.num_purchase < 1) return true;
  const bool gems = MetaGame().PiggyBankUsesGems();
  const DateTime spent = gems ? player.properties->LastGemSpent : player.properties->LastCoinSpent;
  return (gems ? Decimal(player.gems()) : player.credits()) < coinBalanceCriterion &&
         spent + lastCoinSpentDuration >= DateTimeCheat::UtcNow();
}

namespace {
struct PiggyBankEcon : FeatureEcon<PiggyBankEcon> {
  Json goods;  // by spend segment
};
struct Goods {
  int coins, golden, discount;
};
}  // namespace
// The goods come from the pb_iap knob, apart from the event's own data, so they can be read with
// no event running.
static const FeatureKnobs piggyBankKnobs([]() -> KnobTable {
  return {{"pb_iap", PiggyBankEcon::Get().goods}};
});

// Without a knob it holds as much as the usual pack.
static Goods GoodsOf(int segment, int band) {
  const EventData knob(OfferHandler::SegmentKnob(PiggyBankEcon::Get().goods, segment));
  const UsualPack usual = UsualPack::Of(kSegments[segment].package);
  // The usual pack and the band's golden amount go in first, and the knobs below are then read
  // over them.
  Goods goods{MetaGame().PiggyBankUsesGems() ? usual.gems : usual.coins, kBands[band].golden,
              knob.Get("d_pc", 0)};
  knob.Read("c", goods.coins, 1, kMost);
  knob["g"].Read(kBands[band].knob, goods.golden, 0, kMost);
  // Read last, so it wins over the amount for the band: with 200 for the band under "g" and 300
  // under "s", the bank holds 300.
  knob.Read("s", goods.golden, 0, kMost);
  return goods;
}

// Shared by the live offer and the rebuilt purchase, so both credit the same kind of currency.
static void Add(PurchaseModel& purchase, const Decimal& coins, int golden) {
  purchase.AddReward(MetaGame().PiggyBankUsesGems() ? "gems" : "credits", coins);
  purchase.AddReward("golden_currency", golden);
}

// Chooses the bundle for a new cycle. If the coin criteria are not met it returns before any field
// is changed.
bool PiggyBankHandler::DetermineBundle() {
  if (!HasPassedCoinCriteria()) return false;
  const Player& player = *App::Player();
  const int segment = SpendSegment(player.lastItemPrice, playerSpendLow, playerSpendHigh);
  // A limit belongs to the band above it. With limits of 50 and 200, level 49 is low, 50 is mid
  // and 200 is high.
  const int band = player.level() < playerLevelLow ? 0 : player.level() < playerLevelHigh ? 1 : 2;
  const int targets[] = {goldCurrencyTargetLow, goldCurrencyTargetMid, goldCurrencyTargetHigh};
  const Goods goods = GoodsOf(segment, band);

  // These fields are kept with the cycle, all but the discount, so a later change of the knobs
  // does not alter a bundle already on offer.
  PackageID = kSegments[segment].package;
  PackageName = Concat(kSegments[segment].name, kBands[band].name);
  goldCurrencyTarget = targets[band];
  CoinReward = goods.coins, GoldReward = goods.golden, Discount = goods.discount;
  // Needs PackageID and Discount to be set, as it reads both.
  SetPurchaseModel();
  // A package the store does not know, or one without coins, is no offer.
  return purchaseModel && goods.coins > 0;
}

// Looks up the package and its usual price; called for a new bundle and again for a resumed one,
// as the model itself is not kept. For an unknown package purchaseModel is left null and the price
// and discount stay untouched.
void PiggyBankHandler::SetPurchaseModel() {
  purchaseModel = PurchaseModel::Of(PackageID);
  if (!purchaseModel)
    return Log::Error("PiggyBankHandler.SetPurchaseModel(). PiggyPackage is null for PackageId ",
                      PackageID);
  const UsualPack usual = UsualPack::Of(PackageID);
  PriceUsual = usual.price;
  // GoodsOf gives 0 when no knob names a discount, and then the usual pack's discount is shown.
  if (Discount < 1) Discount = usual.discount;
}

// The texts are the names under which the values are kept, apart from the names of the members.
// Changing one would cut the value off from what players have already stored.
DESCRIBE(PiggyBankHandler, WGEventHandler) {
  Field("pbCurrencyGained", &Described::GoldCurrencyGained).Mark("kept");
  Field("pbCurrencyPending", &Described::GoldCurrencyPending).Mark("kept");
  Field("pbCurrencyTarget", &Described::goldCurrencyTarget).Mark("kept");
  Field("pbExpireTime", &Described::bundleExpireTime).Mark("kept");
  Field("pbPackageID", &Described::PackageID).Mark("kept");
  Field("pbCoinReward", &Described::CoinReward).Mark("kept");
  Field("pbGoldReward", &Described::GoldReward).Mark("kept");
  Field("pbPackageName", &Described::PackageName).Mark("kept");
  Field("pbIsTriggered", &Described::isTriggered).Mark("kept");
}

// Takes up a kept cycle. It refuses one whose reward is zero or less or whose package is no longer
// in kSegments, since neither could be sold.
bool PiggyBankHandler::ResumeCycle() {
  if (CoinReward <= Decimal() || std::ranges::count(kSegments, PackageID, &Segment::package) == 0)
    return false;
  SetPurchaseModel();
  return true;
}

static void CancelReminder() {
  LocalNotificationsPlugin::KillNotification(NotificationType::PB_REMINDER);
}

void PiggyBankHandler::OnFull() {
  // Comes first, because both times of the reminder are worked out from bundleExpireTime. With a
  // duration of 1440 minutes, a bank filled at 10:00 expires at 10:00 the next day and the
  // reminder is due at 09:00.
  SetExpireTime(DateTimeCheat::UtcNow() + TimeSpan::FromMinutes(bundleDurationMinutes));
  // Removes a reminder left from before, so that two are not waiting at once.
  CancelReminder();
  LocalNotificationsPlugin::PostNotif(
      {.type = NotificationType::PB_REMINDER,
       .when = bundleExpireTime - TimeSpan::FromHours(1),
       .message = Localization::Localize("piggy_bank_reminder",
                                         "Your Piggy Bank is bursting with Coins! Collect Now!"),
       .until = bundleExpireTime});
}

void PiggyBankHandler::End() {
  // A reminder left standing would call the player to a bank that can no longer be bought.
  CancelReminder();
  PiggyHandlerBase::End();
}

// ---- the purchase ----

void PiggyBankHandler::AddGoods(PurchaseModel& purchase) const {
  Add(purchase, CoinReward, GoldReward);
}

// Restores the goods of a purchase from its id alone, without a running event. An id that is not
// in kSegments gives false.
bool PiggyBankHandler::RebuildPurchase(PurchaseModel& purchase) {
  const Segment* const segment = std::ranges::find(kSegments, purchase.id, &Segment::package);
  if (segment == std::end(kSegments)) return false;
  // The id tells the segment but not the level band, so the low band is used: without knobs that
  // means 100 golden.
  const Goods goods = GoodsOf(static_cast<int>(segment - kSegments), 0);
  Add(purchase, goods.coins, goods.golden);
  return goods.coins > 0;
}

// Runs for a finished purchase, with or without a bank in progress. The cooldown is the event's
// own if there is one, and seven days otherwise.
void PiggyBankHandler::OnBought(const PurchaseModel& purchase) {
  EventHooks::Get().goldenCurrencySold.Run(purchase.GoldenCurrency().ToInt());
  const int rest = Instance ? Instance->featureCooldownDays : kPiggyBankCooldownDays;
  // When CloseBought says no, the running cycle and its reminder are left alone.
  if (!kPiggyBankKeys.CloseBought(rest, purchase)) return;
  // End cancels the reminder itself; without an instance that is all there is to clear.
  Instance ? Instance->End() : CancelReminder();
}

// ---- its window ----

// Elsewhere it is offered after a level.
static const ShortOffer offer(
    kBankGames, 145,
    [](Arrival&) {
      // The step is registered for all bank games, so the game's kind is tested when the player
      // arrives.
      if (PiggyBankHandler::Instance && IsQuizGame()) PiggyBankHandler::Instance->OfferInLobby();
    },
    StartPopups::InLobby());

// In a quiz game it comes above the rewards, once they have flown.
void PiggyBankHandler::OnLevelComplete(int levelsProgressed) {
  // Quiz games skip the base's handling of a finished level, since their offer is made in the
  // lobby.
  if (!IsQuizGame()) PiggyHandlerBase::OnLevelComplete(levelsProgressed);
}

// showNext matters for the full window alone; a flyout ignores it.
PiggyPopupBase* PiggyBankHandler::OpenPopup(bool flyout, bool showNext) {
  return flyout ? MetaGame().ShowPanelryFlyOut<PiggyBankPopup>()
                : MetaGame().ShowPanelryMonolith<PiggyBankPopup>(showNext);
}

// ---- buttons, row and tracking ----

std::optional<EventProgress> PiggyBankHandler::GetProgressBar() {
  return EventProgress::Of(GoldCurrencyGained, goldCurrencyTarget);
}

std::string PiggyBankHandler::GetMainMenuButtonText() {
  if (full())
    return IsQuizGame() ? Localization::Localize("piggy_bank_n_ready_upper", "PIGGY BANK\nREADY!")
                        : Localization::Localize("piggy_bank_ready_upper", "PIGGY BANK READY!");
  // The bar's text is read without a test, so GetProgressBar must give a value whenever the bank
  // is not full.
  return Concat(GetEventDisplayName(), IsQuizGame() ? "\n" : " ", GetProgressBar()->text);
}

void PiggyBankHandler::AppendLevelCompleteData(Json& facts) {
  facts.Set("PiggyBank", PackageName).Set("PiggyBank Full", full());
}

void PiggyBankHandler::HackResetFeatureCooldown() {
  // The earliest date has always passed, so the cooldown no longer holds the bank back.
  kPiggyBankKeys.SetNextReceive(DateTime::Earliest());
}

std::string PiggyBankHandler::HackNextAvailableDate() {
  return kPiggyBankKeys.NextReceiveText();
}

DESCRIBE(EventListItemContentPiggyBank, EventListItemContentProgressbar) {
  FIELDS(bankFullGlow);
}

void EventListItemContentPiggyBank::SetupSlider(std::string_view sliderText, float sliderValue) {
  // The tiered one's run stays listed for days after its end, when this one's has begun.
  PiggyBankV2Handler* const tiered = PiggyBankV2Handler::Instance;
  // A tiered bank counts while it is triggered and not completed; being listed is not enough.
  const bool besideTiered = tiered && tiered->isTriggered && !tiered->EventCompleted();
  // Beside a tiered bank the bar is drawn empty, but the text still tells the real progress.
  EventListItemContentProgressbar::SetupSlider(sliderText, besideTiered ? 0 : sliderValue);
  // Uses the true value and not the one drawn: a full bank beside a tiered one glows over an empty
  // bar. The glow is optional in the row, hence the test.
  if (bankFullGlow) bankFullGlow->SetActive(sliderValue >= 1);
}
