/*
 * Decides which limited-time bundles are on sale, until when and how often each may still be
 * bought, and brings them into the store. The knobs fill a schedule; the current frame comes from
 * it or else from the board event, and filters the catalogue's bundles down to the available ones.
 * Purchases are counted in the preferences under the frame they fall in, so a new frame starts
 * from nothing. Most questions are static and computed anew at each call, while the instance holds
 * the popup's status and the link to the cards on screen.
 */
#include "events/bundles/LimitedTimeBundlesManager.h"

#include "app/App.h"
#include "app/AppConfigs.h"
#include "app/Rewards.h"
#include "app/SceneManagers.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/EconConfig.h"
#include "app/econ/GameEcon.h"
#include "app/player/Prefs.h"
#include "app/support/DateTimeCheat.h"
#include "common/Localization.h"
#include "economy/catalogue/PackagesManager.h"
#include "economy/purchases/PurchaseClaim.h"
#include "economy/purchases/PurchasesHandler.h"
#include "economy/store/GameStoreCategory.h"
#include "economy/store/GameStoreUI.h"
#include "engine/data/Clock.h"
#include "engine/data/Log.h"
#include "engine/scene/World.h"
#include "events/bundles/LimitedTimeBundlesEcon.h"
#include "events/bundles/LimitedTimeBundlesHeader.h"
#include "events/bundles/LimitedTimeBundlesPackDisplayManager.h"
#include "events/frame/WGEventHandler.h"
#include "events/frame/WordGameEventsController.h"

DESCRIBE(LimitedTimeBundlesManager, Component) {}
static const SceneManager<LimitedTimeBundlesManager> manager(kAllGames, "LimitedTimeBundlesManager",
                                                             SceneType::Bootstrap, 60);

// Holds an object by frame text, and in each an object of counts by bundle id. Changing how a
// frame is written as text would lose the counts of a running offer.
static constexpr std::string_view kPurchases = "ltb_purchases";

// What the server says of them.
static struct Schedule {
  LimitedTimeBundlesManager::Timeframes LimitedTimeframes;
  bool mediumKeepsToSchedule = false;  // else it is also sold in the dice event's frame
  std::optional<int> mediumCap;        // else that of the catalogue
}& schedule = PerWorld();

// The manager outlives the scene it was made in, so the handlers are added once here and not with
// each store that opens.
void LimitedTimeBundlesManager::InitKestrelSingleton() {
  object()->Survive();
  GameStoreUI::OnCreatePackItems.Add(this, &LimitedTimeBundlesManager::OnStoreCreatePackItems);
  GameStoreUI::OnRefreshDisplay.Add(this, &LimitedTimeBundlesManager::OnStoreRefreshDisplay);
  PurchasesHandler::OnPurchaseCompleted.Add(this, &LimitedTimeBundlesManager::OnPurchaseCompleted);
}

// ---- knobs ----

static const FeatureKnobs bundlesKnobs([]() -> KnobTable {
  LimitedTimeBundlesEcon& econ = LimitedTimeBundlesEcon::Get();
  // Asked first, so a game on the second rules reads only their knobs even if it also has access
  // by the first. A game with neither registers no knobs, and its schedule stays empty.
  if (MetaGame().LTB_V2())
    return {{"lt_sb_v2.b_pul", econ.BundlePopupUnlockLevel},
            {"lt_sb_v2.b_pil", econ.BundlePopupInterval},
            {"lt_sb_v2.sb_pc", econ.StarterBundlePurchaseCap, 0},
            {"lt_sb_v2", schedule, LimitedTimeBundlesManager::DigestBundleKnobsV2}};
  if (!MetaGame().CanAccessLimitedTimeBundles()) return {};
  return {{"lt_sb.lvls", LimitedTimeBundlesManager::Interval},
          {"lt_sb.ul", econ.ltb_unlockLevel},
          {"lt_sb", schedule, LimitedTimeBundlesManager::DigestBundleKnobs}};
});

static bool ReadSchedule(const Json& knobs, std::string_view cap) {
  // Everything is cleared first, so frames and a cap from an earlier set of knobs do not linger
  // when the new one leaves them out.
  schedule = {};
  // A missing cap reads as -1 and leaves mediumCap unset, which keeps the catalogue's own cap.
  if (const int most = knobs[cap].Int(-1); most >= 0) schedule.mediumCap = most;
  for (const Json& entry : knobs["sch"])
    if (!entry.IsNull())
      schedule.LimitedTimeframes.emplace_back(entry["d"].Text(), entry["du"].Text());
  return knobs.IsObject();
}

bool LimitedTimeBundlesManager::DigestBundleKnobs(const Json& knobs) {
  return ReadSchedule(knobs, "m_bc");
}

bool LimitedTimeBundlesManager::DigestBundleKnobsV2(const Json& knobs) {
  const bool fits = ReadSchedule(knobs, CAP);
  // Has to follow ReadSchedule, which resets the whole schedule. An array binds the medium bundle
  // to the schedule even when it is empty; without one the bundle is also sold during the board
  // event.
  schedule.mediumKeepsToSchedule = knobs["sch"].IsArray();
  return fits;
}

// ---- their time ----

std::optional<LimitedTimeframe> LimitedTimeBundlesManager::GetValidLimitedTimeframe(
    const Timeframes& frames) {
  const DateTime now = DateTimeCheat::Now();
  // The first frame that holds the present moment wins, so where frames overlap their order in the
  // knobs decides.
  for (const LimitedTimeframe& frame : frames)
    if (frame.IsWithinTimeFrame(now)) return frame;
  return std::nullopt;
}

// The whole days of the board event, while they last.
static std::optional<LimitedTimeframe> CurrentDiceFrame() {
  if (!MetaGame().supportsDiceRolls()) return std::nullopt;
  WGEventHandler* const event = WordGameEventsController::HandlerOf("SnakesAndLadders");
  if (!event) return std::nullopt;
  const DateTime start = event->GetTimeStart();
  // Only full days count: an event of 2 days and 23 hours gives a frame of 2 days. The start is
  // turned to local time, as the frame is compared with the local clock.
  return LimitedTimeBundlesManager::GetValidLimitedTimeframe(
      {LimitedTimeframe(Clock::ToLocal(start), (event->GetTimeEnd() - start).days())});
}

std::optional<LimitedTimeframe> LimitedTimeBundlesManager::GetCurrentLimitedTimeframe() {
  // While a scheduled frame and the board event overlap, the scheduled one is returned. Its end is
  // then the one shown, and purchases of the dice bundle are counted under it as well.
  const auto scheduled = GetValidLimitedTimeframe(schedule.LimitedTimeframes);
  return scheduled ? scheduled : CurrentDiceFrame();
}

DateTime LimitedTimeBundlesManager::GetCurrentOfferEndTime() {
  const auto frame = GetCurrentLimitedTimeframe();
  return frame ? frame->GetEndDate() : DateTimeCheat::Now();
}

// ---- the bundles ----

std::string_view LimitedTimeBundlesManager::MEDIUM() {
  return App::Configuration()->econConfig->LimitedTimeBundle;
}

Json LimitedTimeBundlesManager::GetAllBundles() {
  const PackagesManager::Packages catalogue = PackagesManager::GetBundles();
  Json all = Json::EmptyObject();
  // The outer loop runs over the ids, so the dice bundle comes before the medium one whatever the
  // order in the catalogue. Cards and the popup's rule rely on this order.
  for (const std::string_view id : {DICE_BUNDLE, MEDIUM()})
    for (const Json& definition : catalogue)
      if (definition["id"].Text() == id) all.Set(id, definition);
  // The server's cap is written into the definition here, so the cards and the check in
  // GetAvailableBundles see the same number.
  if (schedule.mediumCap && all.Has(MEDIUM())) all.Edit(MEDIUM()).Set(CAP, *schedule.mediumCap);
  return all;
}

std::vector<std::string> LimitedTimeBundlesManager::BundlePackagesKeys() {
  const Json all = GetAllBundles();
  std::vector<std::string> ids;
  for (const auto& [id, definition] : all.Members()) ids.push_back(id);
  return ids;
}

// Starts from all bundles and takes away those out of their time or bought up. Outside every frame
// there are no counts, so nothing is removed for its cap; HaveBundlesToShow therefore asks for the
// frame separately.
Json LimitedTimeBundlesManager::GetAvailableBundles() {
  const Json all = GetAllBundles(), bought = GetCurrentBundlePurchaseCounts();
  Json available = all;
  if (!CurrentDiceFrame()) available.Remove(DICE_BUNDLE);
  if (schedule.mediumKeepsToSchedule && !GetValidLimitedTimeframe(schedule.LimitedTimeframes))
    available.Remove(MEDIUM());
  // With a cap of 5, a count of 4 leaves the bundle on sale and the fifth purchase removes it
  // until the frame changes.
  for (const auto& [id, count] : bought.Members())
    if (count.Int() >= all[id][CAP].Int()) available.Remove(id);
  return available;
}

bool LimitedTimeBundlesManager::HaveBundlesToShow() {
  return MetaGame().CanAccessLimitedTimeBundles() && GetCurrentLimitedTimeframe() &&
         !GetAvailableBundles().empty();
}

// Nothing is compared: the medium bundle's percentage counts while it is available, otherwise that
// of the dice bundle.
int LimitedTimeBundlesManager::GetHighestExtraDisplay() {
  const Json available = GetAvailableBundles();
  return available[available.Has(MEDIUM()) ? MEDIUM() : DICE_BUNDLE][DISPLAY_EXTRA].Int();
}

const LimitedTimeBundlesManager::Texts LimitedTimeBundlesManager::BundleLocKeys = {
    {"id_bundles5", "starter_collector_bundle_upper"},
    {"quizline_bundle1", "starter_bundle"},
    {"id_bundles6", "snl_bundle"}};
const LimitedTimeBundlesManager::Texts LimitedTimeBundlesManager::BundleTitles = {
    {"id_bundles5", "STARTER BUNDLE"},
    {"quizline_bundle1", "STARTER BUNDLE"},
    {"id_bundles6", "Snakes & Ladders Bundle"}};

// Both lookups throw for an id they do not hold, so a new bundle needs an entry in both maps
// before a card can show it. The fallback title is put in capitals, as in "SNAKES & LADDERS
// BUNDLE".
std::string LimitedTimeBundlesManager::TitleOf(std::string_view bundleId) {
  return Localization::Localize(BundleLocKeys.at(bundleId), ToUpper(BundleTitles.at(bundleId)));
}

// The rewards are moved out and only those this game can give are added back. Cards and paid
// claims both go through here, so what is shown and what is delivered are cut down alike.
static bool KeepWhatCanBeGiven(PurchaseModel& purchase) {
  const Json listed = std::exchange(purchase.rewards, Json::EmptyObject());
  for (const auto& [type, amount] : listed.Members())
    if (Rewards::CanGive(type)) purchase.AddReward(type, amount.Decimal());
  return true;
}

PurchaseModel LimitedTimeBundlesManager::PurchaseOf(const Json& definition) {
  PurchaseModel purchase(definition);
  KeepWhatCanBeGiven(purchase);
  return purchase;
}

PurchaseModel LimitedTimeBundlesManager::ValueOf(const Json& definition) {
  // A definition whose credit package is unknown yields an empty model, so the card can still be
  // filled.
  return PurchaseModel::Of(definition["credit_package"].Text()).value_or(PurchaseModel());
}

// ---- purchases ----

Json LimitedTimeBundlesManager::GetCurrentBundlePurchaseCounts() {
  const auto frame = GetCurrentLimitedTimeframe();
  return frame ? Prefs::GetJson(kPurchases)[frame->ToString()] : Json();
}

int LimitedTimeBundlesManager::GetCurrentCountOfBundlePurchase(std::string_view bundleId) {
  return GetCurrentBundlePurchaseCounts()[bundleId].Int();
}

void LimitedTimeBundlesManager::AddBundlePurchaseCountForTimeFrame(std::string_view bundleId) {
  const auto frame = GetCurrentLimitedTimeframe();
  if (!frame)  // paid after the offer's end: the goods come all the same
    return Log::Warning("Can't Add Bundle Purchase Count For Timeframe because Timeframe is null.");
  // Anything stored that is not an object is replaced by an empty value, so the first purchase of
  // a frame and unreadable old data take the same path.
  const auto objectOf = [](const Json& json) { return json.IsObject() ? json : Json(); };
  Json all = objectOf(Prefs::GetJson(kPurchases));
  Json counts = objectOf(all[frame->ToString()]);
  // A bundle not bought before counts from 0, so its first purchase stores 1. Counts of other
  // bundles and frames are written back as they were.
  counts.Set(bundleId, counts[bundleId].Int() + 1);
  Prefs::SetJson(kPurchases, all.Set(frame->ToString(), counts));
}

// Counted with the goods, whether a card is in sight or not.
static void Deliver(const PurchaseModel& purchase) {
  LimitedTimeBundlesManager::AddBundlePurchaseCountForTimeFrame(purchase.id);
  if (!LimitedTimeBundlesManager::GetAllBundles().Has(purchase.id)) return;
  if (const LimitedTimeBundlesManager::Letters letters =
          *LimitedTimeBundlesManager::RollLetters(purchase.id);
      !letters.empty())
    LimitedTimeBundlesManager::LettersBought().Run(letters);
}
static const PurchaseClaim::Goods counted{.rebuild = KeepWhatCanBeGiven, .deliver = Deliver};
static const PurchaseClaim claims[] = {{kAllGames, "id_bundles", counted},
                                       {kAllGames, "quizline_bundle", counted}};

// Only prepares what the cards do after the purchase; the goods and the count come through
// Deliver. The Has test keeps out other purchases, for which RollLetters would have no value to
// dereference.
void LimitedTimeBundlesManager::OnPurchaseCompleted(const PurchaseModel& purchase) {
  if (CurrentPackDisplay && GetAllBundles().Has(purchase.id))
    CurrentPackDisplay->PrepareBundlePurchaseSuccess(*RollLetters(purchase.id));
}

// ---- letters ----

std::optional<LimitedTimeBundlesManager::Letters> LimitedTimeBundlesManager::RollLetters(
    std::string_view bundleId) {
  const Json definition = GetAllBundles()[bundleId];
  if (definition.IsNull()) {
    Log::Error("Could not find bundle for id ", bundleId, " but it seems to be a bundle.");
    return std::nullopt;
  }
  Letters letters;
  for (const std::string_view rarity : kRarities) {
    // Rarities are asked for in the order of kRarities, and those the definition lacks are
    // skipped: COMMON 3 and RARE 1 make two requests, for 3 and then for 1. A bundle without
    // letters gives an empty list, which is not the same as no value.
    if (!definition.Has(rarity)) continue;
    for (std::string& letter : RollLettersForRarity()(rarity, definition[rarity].Int()))
      letters.push_back(std::move(letter));
  }
  return letters;
}

// ---- the popup ----

LimitedTimeBundlesStatus& LimitedTimeBundlesManager::Status() {
  if (!status) status.emplace().LoadFromJSON();
  status->ForgetEndedOffer();
  return *status;
}

void LimitedTimeBundlesManager::OnLevelComplete() {
  // Saved at once, so progress towards the next popup is not lost when the game is closed.
  ++Status().LevelsSincePopupShown;
  Status().SaveToJSON();
}

bool LimitedTimeBundlesManager::PopupUnlocked() {
  const LimitedTimeBundlesEcon& econ = LimitedTimeBundlesEcon::Get();
  // The level has to be exceeded, not just reached: with an unlock level of 35 the first player
  // level that passes is 36.
  return MetaGame().PlayerLevel() >
         (MetaGame().LTB_V2() ? econ.BundlePopupUnlockLevel : econ.ltb_unlockLevel);
}

bool LimitedTimeBundlesManager::ShouldShowBundlesPopup() {
  if (!HaveBundlesToShow()) return false;
  MetaGameBehavior& game = MetaGame();
  const int levels = Status().LevelsSincePopupShown;
  // By the first rules only the interval counts from here on: the server's if above 0, else the
  // game's own.
  if (!game.LTB_V2())
    return game.ShouldShowLTBPopup(levels,
                                   Interval > 0 ? Interval : App::getGameEcon()->ltb_interval());

  const LimitedTimeBundlesEcon& econ = LimitedTimeBundlesEcon::Get();
  // front() needs a list that is not empty, which HaveBundlesToShow has made sure of above. It is
  // the dice bundle where the catalogue has it, else the medium one; once bought in this frame,
  // the popup stays away.
  return PopupUnlocked() && GetCurrentCountOfBundlePurchase(BundlePackagesKeys().front()) == 0 &&
         Status().TimesPopupShown < econ.BundlePopupMaxCapToShow &&
         (game.PlayerLevel() == econ.BundlePopupUnlockLevel + 1 ||
          game.ShouldShowLTBPopup(levels, econ.BundlePopupInterval));
}

// ---- in the store ----

void LimitedTimeBundlesManager::OnStoreCreatePackItems() {
  if (!HaveBundlesToShow()) return;
  GameStoreCategory* const category =
      GameStoreUI::Instance()->GetOrCreateCategory("bundles", false, 0);
  if (SceneObject* const header = category->AddFirst("LimitedTimeBundlesHeader"))
    header->Get<LimitedTimeBundlesHeader>()->Setup(ToText(GetHighestExtraDisplay()),
                                                   GetCurrentOfferEndTime());
  // No popup is passed, which tells the cards that they stand in the store: they then watch the
  // offer's end themselves and buy through the store.
  category->object()->Add<LimitedTimeBundlesPackDisplayManager>()->CreatePackItems(
      category->XfmPackageContents(), nullptr);
}

void LimitedTimeBundlesManager::OnStoreRefreshDisplay() {
  if (CurrentPackDisplay) CurrentPackDisplay->RefreshPackItems();
}
