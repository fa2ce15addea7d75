/*
 * Runs a season in which played levels climb a ladder of tiers, each with a free award and one for
 * holders of the plus pass. The tier is not counted up but derived: the player's level less the
 * level at which the season began goes through SeasonPassEcon. Claims and the pass are kept in
 * progression, merged with the server's copy in Init and uploaded after a change. ClaimAward pays
 * single awards, while Owes lists what is still unclaimed. The pass also lowers hint prices, so
 * both taking it and the end of the season announce new prices.
 */
#include "events/season/SeasonPassEventHandler.h"

#include "app/App.h"
#include "app/Rewards.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/SettledIds.h"
#include "app/due/Winnings.h"
#include "app/player/Ledger.h"
#include "app/player/Player.h"
#include "common/Localization.h"
#include "common/Prices.h"
#include "economy/purchases/PurchaseClaim.h"
#include "engine/data/Log.h"
#include "events/frame/GameEventsManager.h"
#include "events/frame/LiveEvent.h"
#include "events/frame/kit/EventData.h"
#include "events/frame/list/EventListItemContent.h"
#include "events/frame/offer/EventSale.h"
#include "events/season/SeasonPassEventPopup.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"
#include "words/hints/HintHooks.h"
#include "words/hints/HintPrice.h"

#include <algorithm>
#include <map>

using enum SeasonItem;
class EventListItemContentSeasonPass : public EventListItemContentProgressbar {};
DESCRIBE(EventListItemContentSeasonPass, EventListItemContentProgressbar) {}
DESCRIBE(SeasonPassEventHandler, WGEventHandler) {}
static const LiveEvent<SeasonPassEventHandler> season(
    kWordGames, {.type = SeasonPassEventHandler::EVENT_ID,
                 .trackingName = SeasonPassEventHandler::EVENT_TRACKING_ID,
                 .picture = "events/season/autumn_trails/emblem",
                 .color = "#f5913e",
                 .row = EventRow<EventListItemContentSeasonPass>});

// On all his devices. Two of them may have bought one each for the same season: the second payment
// is for the next.
static const SettledIds passesPaid("season_passes_paid"), seasonsWithPass("seasons_with_pass");

// ---- its life ----

void SeasonPassEventHandler::Init(const EventRecord& record) {
  WGEventHandler::Init(record);
  // The ladder comes first, because the event's own economy then replaces the two discounts in it.
  econ = SeasonPassEcon::Load(PetCardRewards::OfThisGame());
  const EventData economy = EventData::Economy(*record);
  economy.Read("pp_hd", econ.PassHintDiscount);
  economy.Read("pp_phd", econ.PassPickerHintDiscount);
  economy.Read("s_name", _uniqueSeasonName);
  economy.Read("s_color", _color);

  progression.LoadFor(*record);
  // An initLevel below 1 means the season has not begun on this device, so it begins at the
  // present level.
  if (progression.initLevel < 1) progression.InitEvent(record->id, MetaGame().PlayerLevel());
  // Restores a pass taken on another device. It has to stand before ReadServerProgress, which then
  // sees whether the server still lacks it.
  if (seasonsWithPass.Has(OnceInRun())) progression.hasPass = true;
  ReadServerProgress();
  // Follows the reading, which may have changed the first level and with it the tier.
  UpdateProgress();
  UpdateHintDiscounts();
  WatchPassEnd();
}

// Pays nothing, but marks as collected the awards of the tiers reached, those of the pass only if
// it is held. Owes finds none of them afterwards.
void SeasonPassEventHandler::MarkEventRewarded() {
  for (int tier = 0; tier <= progression.currentTier; ++tier)
    for (const bool pass : {false, true})
      if (!pass || progression.hasPass) progression.Collect(tier, pass);
  progression.SaveToJSON();
}

// Either side may have missed something: a pass and a claim hold wherever they are known.
void SeasonPassEventHandler::ReadServerProgress() {
  const EventData theirs = EventData::Progress(*myEvent);
  const bool passIsKnown = theirs.Get("plus_pass", false);
  // Joined with or, so an answer without the pass cannot take away one known here.
  progression.hasPass |= passIsKnown;
  theirs.Read("s_level", progression.initLevel, 1, Player::kLastLevel);
  bool serverIsBehind = progression.hasPass && !passIsKnown;
  for (const bool pass : {true, false}) {
    const std::string claims = theirs.Get<std::string>(pass ? "p_prog" : "f_prog", "0");
    // Taken before DecodeProgression, which may add the server's claims.
    const int64_t ours = progression.EncodeProgression(pass);
    progression.DecodeProgression(pass, claims);
    // Claims are compared bit by bit. Ours 7 and theirs 3 leave 7 & ~3 = 4, a claim the server
    // lacks, so an upload follows. Ours 3 and theirs 7 leave 0, so nothing needs sending, but the
    // change in our own value shows that awards were taken elsewhere.
    serverIsBehind |= (ours & ~Json(claims).Long()) != 0;
    if (progression.EncodeProgression(pass) != ours) WasTakenElsewhere();
  }
  if (serverIsBehind) UpdateProgressToServer();
}

// The time may be up in mid-level, and the price on a hint's button must be what is charged.
void SeasonPassEventHandler::WatchPassEnd() {
  Every(1, "end", [this] {
    if (!EventCompleted()) return;
    UpdateHintDiscounts();
    // Ends its own timer, so the prices are announced once and not each second.
    CancelTimer("end");
  });
}

void SeasonPassEventHandler::OnEventEnded() {
  // Emptied before the prices are announced, so that whoever asks for the discount then gets 0
  // from IsPlusPassActive.
  Instance = nullptr;
  UpdateHintDiscounts();
}

void SeasonPassEventHandler::UpdateProgress() {
  // currentTier is a stored copy. OnLevelComplete compares it with the derived tier to notice a
  // climb, so it must not be refreshed before that test.
  progression.currentTier = CurrentUnlockedTier();
  progression.SaveToJSON();
  WGEventHandler::UpdateProgress();
}

bool SeasonPassEventHandler::EventCompleted() {
  if (IsEventExpired()) return true;
  // Without the pass a season stays open until its time is up, even with all free awards taken, as
  // the pass can still be bought.
  return progression.hasPass && progression.freeAwardsCollected.size() >= econ.tiers.size() &&
         progression.passAwardsCollected.size() >= econ.tiers.size();
}

bool SeasonPassEventHandler::IsEventHidden() {
  return myEvent->GetPhase() == GameEventV2::Phase::Advertised;
}

bool SeasonPassEventHandler::IsPlaying() {
  return Instance && !Instance->InExpireInterval() && !Instance->EventCompleted();
}

// These are the four keys that ReadServerProgress reads, so a change here needs one there.
Json SeasonPassEventHandler::ProgressForServer() const {
  return Json()
      .Set("plus_pass", progression.hasPass)
      .Set("s_level", progression.initLevel)
      .Set("p_prog", progression.EncodeProgression(true))
      .Set("f_prog", progression.EncodeProgression(false));
}

// One upload for all claims of a frame.
void SeasonPassEventHandler::UpdateProgressToServer() {
  // The content is built when the timer runs and not when it is set, so it includes claims made in
  // between.
  After(0, "upload",
        [this] { GameEventsManager::Instance()->PutUpdate(myEvent->id, ProgressForServer()); });
}

// ---- the ladder ----

int SeasonPassEventHandler::SeasonLevels() {
  const int level = MetaGame().PlayerLevel();
  // Lowers the first level when the player's own is below it, which keeps the difference from
  // going negative. A season begun at 120 with the player now at 100 starts again from 100. So
  // this getter may change progression.
  progression.initLevel = std::min(progression.initLevel, level);
  return level - progression.initLevel;
}

int SeasonPassEventHandler::CurrentUnlockedTier() {
  return econ.TierAfter(SeasonLevels());
}

int SeasonPassEventHandler::CurrentTierProgression() {
  // With the default ladder, 89 levels are 84 for tier 12 and 5 towards tier 13.
  return SeasonLevels() - TotalLevelsForTier(progression.currentTier);
}

EventProgress SeasonPassEventHandler::TowardsNextTier() {
  const int target = NextTierTarget();
  const bool atTheTop = progression.currentTier == SeasonPassEcon::TOTAL_AWARDS;
  // Until UpdateProgress has raised the stored tier, the count may pass the target; 13 of 12 is
  // shown as 12. At the top the bar is full.
  return EventProgress::Of(atTheTop ? target : std::clamp(CurrentTierProgression(), 0, target),
                           target);
}

EventProgress SeasonPassEventHandler::TiersReached() const {
  // Tier 0 belongs to everybody and is not counted, so 31 rows make 30 tiers to reach.
  return EventProgress::Of(progression.currentTier, std::ssize(econ.tiers) - 1);
}

TierData SeasonPassEventHandler::GetTierData(int tierIndex) const {
  // The number of rows comes from the resource and need not match TOTAL_AWARDS, so the index is
  // checked against the rows themselves.
  if (tierIndex < 0 || tierIndex >= std::ssize(econ.tiers)) return {};
  return {.tierIndex = tierIndex,
          .tier = econ.tiers[tierIndex],
          .lvlUnlocked = progression.currentTier >= tierIndex,
          .currentTier = progression.currentTier == tierIndex,
          .passActive = progression.hasPass,
          .freeCollected = progression.IsCollected(tierIndex, false),
          .passCollected = progression.IsCollected(tierIndex, true)};
}

void SeasonPassEventHandler::OnLevelComplete(int) {
  if (EventCompleted() || IsEventHidden() || progression.currentTier == CurrentUnlockedTier())
    return;
  // Stores the new tier before the popup opens, so the popup finds it there.
  UpdateProgress();
  if (auto* const popup = MetaGame().ShowPanelryMonolith<SeasonPassEventPopup>())
    popup->UICompleteLevel();
}

// Asked before the level counts.
void SeasonPassEventHandler::AppendLevelCompleteData(Json& data) {
  if (progression.currentTier < SeasonPassEcon::TOTAL_AWARDS &&
      CurrentTierProgression() + 1 == NextTierTarget())
    data.Set("Season Event Reward Tier Complete", progression.currentTier + 1);
}

// ---- rewards ----

SeasonPassEventHandler::Awards SeasonPassEventHandler::ClaimAward(int tierIndex, bool isPass) {
  // Both lists describe the last claim only. claimedAwards is returned as well, and petCardAwards
  // keeps the drawn cards by pet until the next claim.
  claimedAwards.clear();
  petCardAwards.clear();
  const auto refuse = [](std::string_view why) {
    Log::Warning("SeasonPassEventHandler: ", why);
    return Awards();
  };
  const TierData row = GetTierData(tierIndex);
  if (isPass && !progression.hasPass) return refuse("Pass is not active, cannot collect reward");
  if (progression.IsCollected(tierIndex, isPass)) return refuse("Reward already collected");
  if (!row.lvlUnlocked) return refuse("Tier is not reached, cannot collect reward");

  // Marked before anything is paid, so a second call during the payment is refused.
  progression.Collect(tierIndex, isPass);
  // Owes gives its step this same id, so an award is known by one id whichever way it is paid.
  const Ledger::Once claim(OnceInRun(StepOf(tierIndex, isPass)));
  for (const auto& [item, amount] : RewardsOf(row, isPass)) RewardPlayer(item, amount, tierIndex);
  UpdateProgress();
  UpdateProgressToServer();
  return claimedAwards;
}

std::vector<std::pair<SeasonItem, int>> SeasonPassEventHandler::RewardsOf(const TierData& row,
                                                                          bool isPass) const {
  const int amount = row.tier.amount(isPass);
  if (!row.tier.IsTierChest(isPass)) return {{row.tier.item(isPass), amount}};
  // A chest's amount multiplies its content: with the defaults, 2 units hold 180 coins, 80 of the
  // golden currency and 2 cards. Parts that come to 0 are listed too, and RewardPlayer drops them.
  return {{Coins, amount * econ.ChestCoins},
          {GoldenCurrency, amount * econ.ChestApples},
          {Cards, amount * econ.ChestCards}};
}

static std::string_view RewardName(SeasonItem item) {
  switch (item) {
    case Cards:
      return "pet_cards";
    case Food:
      return "pets_food";
    case Gems:
      return "gems_won";
    case GoldenCurrency:
      return "golden_won";
    // Coins land here. RewardsOf has already split a chest into its parts, so none arrives as
    // such.
    default:
      return "credits";
  }
}

WonPrize SeasonPassEventHandler::Owes() {
  WonPrize prize{.source = std::string(EVENT_TRACKING_ID)};
  for (int tier = 0; tier < std::ssize(econ.tiers); ++tier) {
    const TierData row = GetTierData(tier);
    for (const bool isPass : {false, true}) {
      // Leaves out the tiers not reached, the awards already collected and, without the pass, its
      // side of the ladder.
      if (!row.lvlUnlocked || progression.IsCollected(tier, isPass) || (isPass && !row.passActive))
        continue;
      // Each award is a step with an id of its own, so one of them can be settled without the
      // others.
      WonPrize step{.once = OnceInRun(StepOf(tier, isPass))};
      for (const auto& [item, amount] : RewardsOf(row, isPass)) step.Add(RewardName(item), amount);
      prize.AddStep(step);
    }
  }
  return prize;
}

void SeasonPassEventHandler::RewardPlayer(SeasonItem item, int amount, int tierIndex) {
  // Also keeps a chest without cards away from RewardPetCards, which needs a game with pets.
  if (amount <= 0) return;
  const std::string tier = tierIndex == 0 && item == Coins
                               ? "Season Event Free Reward"
                               : Concat(EVENT_TRACKING_SUBSOURCE_TIER, tierIndex);
  if (item == Cards)
    RewardPetCards(amount, tier);
  else
    Rewards::Give(RewardName(item), amount, {EVENT_TRACKING_ID, tier});
  // Cards are entered here as one sum; which pets they belong to stands in petCardAwards.
  claimedAwards.emplace_back(item, amount);
}

void SeasonPassEventHandler::RewardPetCards(int amount, std::string_view subSource) {
  const PetCardRewards& pets = *PetCardRewards::OfThisGame();  // else the ladder has no cards
  std::map<std::string, int> drawn;
  // Draws each card by itself, then groups them. Five cards may become three of one pet and two of
  // another, which makes two rewards and not five.
  for (int i = 0; i < amount; ++i) ++drawn[pets.GetRandomPet()];
  for (const auto& [pet, count] : drawn) {
    petCardAwards.emplace_back(pet, count);
    pets.RewardPetCards(count, pet, EVENT_TRACKING_ID, subSource);
  }
}

std::string SeasonPassEventHandler::GetChestContent(int itemAward) const {
  const int cards = itemAward * econ.ChestCards;
  std::vector<std::string> lines;
  const auto add = [&](int amount, const std::string& what) {
    if (amount > 0) lines.push_back(Format("x{0} {1}", amount, what));
  };
  add(itemAward * econ.ChestCoins, Localization::Localize("coins_meta", "Coins"));
  add(cards, Localization::Localize("cards_meta", cards == 1 ? "Card" : "Cards", cards == 1));
  add(itemAward * econ.ChestApples, Localization::Localize("golden_apples_cap_first", "#currency"));
  return Join(lines, "\n");
}

// ---- the plus pass ----

// One that came along, and that he had in its season on another device.
static bool IsHad(std::string_view receipt) {
  // Being paid is not enough: each pass needs a season of its own. If two devices buy for one
  // season, 2 receipts stand against 1 season, so the second is not had yet. Once the next season
  // has taken it, the counts are 2 and 2.
  return passesPaid.Has(receipt) && passesPaid.All().size() <= seasonsWithPass.All().size();
}

// One that is paid when no season can take it waits for the next.
static bool CanTakePass(std::string_view receipt) {
  // A receipt that is already had is let in so that it can be settled; GivePass then gives nothing
  // more.
  return IsHad(receipt) ||
         (SeasonPassEventHandler::IsPlaying() && !SeasonPassEventHandler::IsPlusPassActive());
}

static void GivePass(const PurchaseModel&) {
  const std::string receipt = Ledger::AtWork();
  if (IsHad(receipt)) return;
  // Noted before the pass is taken. If it stopped between the two, the counts would be 1 and 0,
  // IsHad would stay false and another delivery would still give the pass.
  passesPaid.Add(receipt);
  SeasonPassEventHandler::Instance->TakePass();
}

static const PurchaseClaim claim(kWordGames, SeasonPassEventHandler::SEASON_PLUAS_PASS_ID,
                                 {.ready = CanTakePass,
                                  .rebuild = [](PurchaseModel&) { return true; },
                                  .deliver = GivePass});

static const Answer badge(kWordGames, HintHooks::Get().plusPassHeld,
                          SeasonPassEventHandler::IsPlusPassActive);
static const Step discount(kWordGames, HintHooks::Get().discounts, 20, [](HintPrice& price) {
  // Without an active pass both discounts are 0, so the step need not ask for it.
  if (price.kind == HintKind::Regular) price.Lower(SeasonPassEventHandler::PassHintDiscount());
  if (price.kind == HintKind::Picker) price.Lower(SeasonPassEventHandler::PassPickHintDiscount());
});
static const Step tracked(kAllGames, AmplitudePluginHelper::PlayerFacts(), 1, [](Json& facts) {
  if (MetaGame().supportsEvents())
    facts.Set("+Pass Active", SeasonPassEventHandler::IsPlusPassActive());
});

bool SeasonPassEventHandler::IsPlusPassActive() {
  // Holding the pass is not enough; it counts only while the season is open, so the discount ends
  // with it.
  return MetaGame().supportsEvents() && Instance && Instance->progression.hasPass &&
         !Instance->EventCompleted();
}

int SeasonPassEventHandler::PassHintDiscount() {
  return IsPlusPassActive() ? Instance->econ.PassHintDiscount : 0;
}

int SeasonPassEventHandler::PassPickHintDiscount() {
  return IsPlusPassActive() ? Instance->econ.PassPickerHintDiscount : 0;
}

void SeasonPassEventHandler::UpdateHintDiscounts() const {
  // Without the pass the discount was 0 before and is 0 now, so nobody has to be told.
  if (progression.hasPass) Prices::changed();
}

std::string SeasonPassEventHandler::GetPlusPackagePrice() const {
  return PurchaseModel::Of(SEASON_PLUAS_PASS_ID)->LocalPrice();
}

void SeasonPassEventHandler::PurchasePlusPassPackage(Object* asker, Checkout::Then then) {
  // One season takes one pass, so a further purchase is reported as failed and no checkout opens.
  if (progression.hasPass) return OnPurchaseAttempt(false);
  PurchasePoint::current = TrackerPurchasePoints::Pass_Purchase_Popup;
  EventSale::Buy(*this, asker, *PurchaseModel::Of(SEASON_PLUAS_PASS_ID), std::move(then),
                 Checkout::kSilent);
}

void SeasonPassEventHandler::TakePass() {
  // Stored under the run's id without a step, the one Init looks for on his other devices.
  seasonsWithPass.Add(OnceInRun());
  progression.hasPass = true;
  UpdateProgress();
  UpdateProgressToServer();
  // Comes last, because those who ask for the price again need hasPass to be set.
  UpdateHintDiscounts();
}

void SeasonPassEventHandler::OnPurchaseCompleted(const PurchaseModel& purchase) {
  // Only reports the outcome; the pass itself is given by GivePass. The id is matched in part, so
  // a longer one that contains it counts too.
  if (Contains(purchase.id, SEASON_PLUAS_PASS_ID)) OnPurchaseAttempt(true);
}

void SeasonPassEventHandler::OnPurchaseFailure(const PurchaseModel& purchase) {
  if (Contains(purchase.id, SEASON_PLUAS_PASS_ID)) OnPurchaseAttempt(false);
}

// ---- buttons and list ----

// The server names a season in English: "Autumn Trails" has its texts and its pictures under
// autumn_trails.
static std::string KeyOf(std::string_view name) {
  std::string key = ToLower(name);
  std::ranges::replace(key, ' ', '_');
  return key;
}

// A name that the texts do not know is shown as it came.
std::string SeasonPassEventHandler::uniqueSeasonName() const {
  const std::string name = _uniqueSeasonName.empty() ? "SEASON" : ToUpper(_uniqueSeasonName);
  // KeyOf lowers the name again, so "Autumn Trails" is looked up as season_name_autumn_trails,
  // with AUTUMN TRAILS as the text to fall back on.
  return Localization::Localize(Concat("season_name_", KeyOf(name)), name);
}

SpriteRef SeasonPassEventHandler::Picture(std::string_view name) const {
  const std::string own = Concat("events/season/", KeyOf(_uniqueSeasonName), "/", name);
  // Checked for each picture by itself, so a season may bring some of its own and take the rest
  // from autumn_trails.
  return Sprites::Get(Sprites::Has(own) ? own : Concat("events/season/autumn_trails/", name));
}

std::string SeasonPassEventHandler::GetMainMenuButtonText() {
  return Format("{0}\n{1}", Localization::Localize("season_pass_title", "SEASON REWARDS"),
                TiersReached().text);
}

void SeasonPassEventHandler::OnMainMenuButtonPressed(bool) {
  MetaGame().ShowPanelryMonolith<SeasonPassEventPopup>();
}

// ---- for the debug pages ----

void SeasonPassEventHandler::Hack_ResetProgress() {
  progression.InitEvent(myEvent->id, MetaGame().PlayerLevel());
  UpdateProgress();
  // Sends the claims as "0" whatever progression holds, and at once instead of through the upload
  // timer.
  GameEventsManager::Instance()->PutUpdate(
      myEvent->id, ProgressForServer().Set("p_prog", "0").Set("f_prog", "0"));
}

std::string SeasonPassEventHandler::GetHackPanelEventData() {
  return Format(
      "hass pass {0}\npass awards collected {1}\nfree awards collected {2}\n"
      "award econ tiers {3}\nevent completed? {4}",
      progression.hasPass, progression.passAwardsCollected.size(),
      progression.freeAwardsCollected.size(), econ.tiers.size(), EventCompleted());
}
