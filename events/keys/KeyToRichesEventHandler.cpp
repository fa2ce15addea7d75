/*
 * Runs an event in which keys found on the board, or bought, open chests with drawn rewards. Init
 * restores the progress and reads the economy; at the start of a level a key may be placed, and
 * its signals lead to CollectCurrentKey, LoseKey and OnFlyToComplete. With enough keys the popup
 * opens, and its chests call OpenChest, which pays and takes a key. The methods share
 * eventProgress, which has to be saved after a change, and the key count also passes through
 * Chances.
 */
#include "events/keys/KeyToRichesEventHandler.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/Rewards.h"
#include "app/behavior/BehaviorHooks.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/SameDraw.h"
#include "app/due/Winnings.h"
#include "app/player/Ledger.h"
#include "app/player/Player.h"
#include "common/Localization.h"
#include "economy/purchases/PurchaseClaim.h"
#include "engine/data/Random.h"
#include "events/board/PlayedMode.h"
#include "events/frame/LiveEvent.h"
#include "events/frame/buttons/WGEventButton_Game.h"
#include "events/frame/kit/Chances.h"
#include "events/frame/kit/EventData.h"
#include "events/frame/list/EventListItemContent.h"
#include "events/frame/offer/EventSale.h"
#include "events/keys/KeyToRichesTile.h"
#include "features/alphabet/Alphabet2Manager.h"
#include "features/alphabet/WGAlphabetCollectionBoxPopup.h"
#include "ui/windows/OneAtATime.h"
#include "words/board/LineWord.h"
#include "words/board/WordRegion.h"

#include <algorithm>
#include <climits>

class EventListItemContentKeyToRiches : public EventListItemContentProgressbar {};
DESCRIBE(EventListItemContentKeyToRiches, EventListItemContentProgressbar) {}
DESCRIBE(KeyToRichesEventHandler, WGEventHandler) {}
static const LiveEvent<KeyToRichesEventHandler> riches(
    kWordGames, {.type = KeyToRichesEventHandler::EVENT_ID,
                 .name = LocalizedText("key_riches_upper", "KEY TO RICHES"),
                 .picture = "events/keys/key",
                 .color = "#7a5fdc",
                 .row = EventRow<EventListItemContentKeyToRiches>});

// Keys that are paid for after the end wait for the next run.
static const PurchaseClaim keyPacks(
    kWordGames, KeyToRichesEventHandler::PURCHASE_ID_BASE,
    {.ready =
         [](std::string_view) {
           // The delivery below uses Instance without a check and relies on this condition.
           return KeyToRichesEventHandler::Instance &&
                  !KeyToRichesEventHandler::Instance->EventCompleted();
         },
     .deliver =
         [](const PurchaseModel& purchase) {
           KeyToRichesEventHandler& event = *KeyToRichesEventHandler::Instance;
           // Raised before SetKeyCount, which saves both numbers and cuts bought down to the key
           // count. With 1 key found and 2 bought, bought becomes 2 and the count 3, so nothing is
           // cut.
           event.eventProgress.bought += purchase.Keys().ToInt();
           event.SetKeyCount(event.KeyCount() + purchase.Keys().ToInt());
         }});
static const Step spent(kAllGames, BehaviorHooks::Get().coinsSpent, 20, [](Json& facts) {
  if (KeyToRichesEventHandler::Instance)
    facts.Set("Key Level", KeyToRichesEventHandler::Instance->IsKeyLevel());
});

// None for a player whose level or language has no collection: no chest holds tiles then.
static const Alphabet2Manager* Tiles() {
  return Alphabet2Manager::IsAvailable() ? Alphabet2Manager::Instance() : nullptr;
}

DESCRIBE_AS("KeyToRiches.Progress", KeyToRichesEventHandler::EventProgress) {
  Field("id", &Described::id).Mark("run");
  Field("keyCount", &Described::keyCount).Mark("least", "0");
  Field("bought", &Described::bought).Mark("least", "0");
  FIELDS(entered);
  Field("levelsCounter", &Described::levelsCounter).Mark("least", "0");
  FIELDS(collected, skipped, keyWordIndex, cellIndex, keyFtuxShown, eventButtonFtuxShown);
  Field("letters", &Described::letters).Mark("if any");
}

// ---- the run ----

KeyToRichesEventHandler::Econ::Econ()
    : tierRewards{{{{COIN, 50},
                    {COIN, 75},
                    {COIN, 100},
                    {GOLDEN_CURRENCY, 100},
                    {GOLDEN_CURRENCY, 250},
                    {GOLDEN_CURRENCY, 500},
                    {ALPHABET_UNCOMMON, 1},
                    {ALPHABET_UNCOMMON, 2}},
                   {{COIN, 250},
                    {COIN, 375},
                    {COIN, 500},
                    {GOLDEN_CURRENCY, 1000},
                    {GOLDEN_CURRENCY, 1250},
                    {GOLDEN_CURRENCY, 1500},
                    {ALPHABET_RARE, 1},
                    {ALPHABET_RARE, 2}},
                   {{COIN, 1000}, {ALPHABET_SUPERRARE, 1}}}} {}

void KeyToRichesEventHandler::Init(const EventRecord& record) {
  WGEventHandler::Init(record);
  LoadOrGenerateNewData();
  ParseEventData();
  // The event can begin while a level is already on the board; that level then gets its popup or
  // key now.
  if (IsLevelInPlay() && App::Player()->level() >= UnlockLevel()) OnGameSceneInit();
}

// Two copies are read: last is the saved progress as it stands, p is the progress for this run.
// Keys, entry and letters are taken from last, so they outlive a change of run, while the level
// counter and the key's place are left as LoadFor gives them.
void KeyToRichesEventHandler::LoadOrGenerateNewData() {
  EventProgress last, &p = eventProgress;
  last.LoadFromJSON();
  last.bought = std::min(last.bought, last.keyCount);
  const bool goesOn = p.LoadFor(*myEvent);
  p.keyCount = last.keyCount;
  p.bought = last.bought;
  p.entered = last.entered;
  p.letters = std::move(last.letters);
  // When a new run begins and the chests are not open to the player, found keys lapse and bought
  // ones stay: 2 keys of which 1 was bought become 1. If he can open chests, he keeps them all.
  if (!goesOn && !CanOpenChests()) p.keyCount = p.bought;
  KeepKeys(p.keyCount);
}

// Turns the lists of one tier into single candidates: "c" with 50, 0 and 75 gives two coin
// rewards, as counts below 1 are dropped. A missing list adds nothing. The key "c" stands for
// coins in the tier itself, but for common tiles under "a_t".
static std::vector<KeyToRichesEventHandler::Reward> ReadCandidates(const EventData& tier) {
  std::vector<KeyToRichesEventHandler::Reward> candidates;
  const auto read = [&](const EventData& from, std::string_view key,
                        KeyToRichesEventHandler::RewardType type) {
    for (const int count : from.Get(key, std::vector<int>()))
      if (count > 0) candidates.push_back({type, count});
  };
  read(tier, "c", KeyToRichesEventHandler::COIN);
  read(tier, "g", KeyToRichesEventHandler::GOLDEN_CURRENCY);
  read(tier["a_t"], "c", KeyToRichesEventHandler::ALPHABET_COMMON);
  read(tier["a_t"], "uc", KeyToRichesEventHandler::ALPHABET_UNCOMMON);
  read(tier["a_t"], "r", KeyToRichesEventHandler::ALPHABET_RARE);
  read(tier["a_t"], "sr", KeyToRichesEventHandler::ALPHABET_SUPERRARE);
  return candidates;
}

void KeyToRichesEventHandler::ParseEventData() {
  const EventData economy = EventData::Economy(*myEvent);
  economy.Read("lvls_pk", econ.levelsPerKey, 1, INT_MAX);
  for (const Tier tier : {TIER1, TIER2, TIER3}) {
    // The tiers count from 0 and their names from 1, so TIER1 is read from "t1".
    const std::string name = Concat("t", tier + 1);
    economy["t_qty"].Read(name, econ.tierQuantity[tier], 0, 1000);
    // A table that is given replaces the whole tier, even if no candidate comes out of it; Draw
    // deals with an empty tier. Without one the rewards set in the constructor stay.
    if (const EventData given = economy["t_rew"][name]; given.json().IsObject())
      econ.tierRewards[tier] = ReadCandidates(given);
  }
}

// For changes that may show at once. The count is stored first, so that whoever is told reads the
// new one. CollectCurrentKey goes round this, because its key is still in flight.
void KeyToRichesEventHandler::SetKeyCount(int count) {
  KeepKeys(count);
  UpdateProgress();
  OnKeyBalanceChanged();
}

void KeyToRichesEventHandler::KeepKeys(int count) {
  EventProgress& p = eventProgress;
  // Asked before the new count is stored. A first visit needs kKeysToEnter keys, but going from 3
  // to 2 the old state still allows the chests, so entered stays true until no key is left.
  const bool canOpen = CanOpenChests() || count >= kKeysToEnter;
  // What Chances returns is what counts from here on, not the argument.
  p.keyCount = Chances::Keep(EVENT_ID, count);
  p.entered = canOpen && p.keyCount > 0;
  if (p.keyCount == 0) Winnings::KeepDrawn(EVENT_ID, {});  // the next visit has other chests
  // Found keys are used up before bought ones: of 3 keys with 1 bought, two chests leave 1 key,
  // still marked as bought, and the third takes both numbers to 0.
  p.bought = std::min(p.bought, p.keyCount);
  p.SaveToJSON();
}

void KeyToRichesEventHandler::OnMenuLoaded() {
  RewardAlphabets();  // of a visit that a kill has ended
  // RewardAlphabets may have emptied the letters, and without this save they would be handed out
  // again after a restart.
  eventProgress.SaveToJSON();
}

// ---- the key on the board ----

static bool IsPackLevel() {
  return BehaviorHooks::Get().playingCategoryPack();
}

std::string KeyToRichesEventHandler::KeyTileObjectMoldkit() {
  return FlyingThing::Look("KeyToRichesTile");
}

bool KeyToRichesEventHandler::KeyShowing() const {
  return currentKey && currentKey->onBoard();
}

void KeyToRichesEventHandler::OnGameSceneInit() {
  if (IsPackLevel() || EventCompleted()) return;
  if (CanOpenChests()) ShowPopup();
  TryPlaceKey();
}

// Puts at most one key into a level. A new one is due when levelsCounter has reached
// LevelsPerKey(): with 3 levels per key, a counter of 2 gives none and 3 gives one. A key already
// collected or lost in this level does not come back, as both flags last until OnLevelComplete.
void KeyToRichesEventHandler::TryPlaceKey() {
  EventProgress& p = eventProgress;
  if (p.collected || p.skipped || KeyShowing()) return;
  if (!HackShowKeyEveryLevel && !IsKeyLevel() && p.levelsCounter < LevelsPerKey()) return;
  p.levelsCounter = 0;
  const CellThingRules rules{.look = KeyTileObjectMoldkit(),
                             .line = CellThingRules::kMiddleOfCommonestLength,
                             .start = CellThingRules::kMiddle,
                             .stopsOnLetters = true};
  // An index of -1 means that no place is known yet, so one is chosen by the rules; otherwise the
  // key returns to its noted place, as when a level is loaded again. The cast gives null if
  // nothing was placed, and the level then goes on without a key.
  currentKey = dynamic_cast<KeyToRichesTile*>(
      p.keyWordIndex == -1 ? CellThing::Place(*this, rules)
                           : CellThing::PlaceAt(*this, rules, p.keyWordIndex, p.cellIndex));
  if (!currentKey) return;
  currentKey->moved.Add(this, &KeyToRichesEventHandler::NoteKeyPlace);
  currentKey->collected.Add(this, &KeyToRichesEventHandler::CollectCurrentKey);
  currentKey->lost.Add(this, &KeyToRichesEventHandler::LoseKey);
  currentKey->landed.Add(this, &KeyToRichesEventHandler::OnFlyToComplete);
  // Marks the introduction as shown without saving it; NoteKeyPlace, next, saves the mark together
  // with the place.
  CheckFtuxKey();
  NoteKeyPlace();
}

// Also runs whenever the key moves, so that a reloaded level puts it where it was last.
void KeyToRichesEventHandler::NoteKeyPlace() {
  eventProgress.keyWordIndex = currentKey->lineIndex();
  eventProgress.cellIndex = currentKey->cellIndex();
  eventProgress.SaveToJSON();
}

void KeyToRichesEventHandler::OnPreprocessPlayerTurn(bool, Word word, LineWord*, Cell*) {
  // Tells the region before the turn is carried out that this word takes the key with it.
  if (KeyShowing() && word == KeyWord()) WordRegion::instance()->isMovingObjectCollected = true;
}

// The key is counted and saved before its flight, so it is not lost if the app ends on the way.
// Progress display and popup wait for OnFlyToComplete.
void KeyToRichesEventHandler::CollectCurrentKey() {
  eventProgress.collected = true;
  // The button tells it when the key is there.
  eventProgress.keyCount = Chances::Keep(EVENT_ID, KeyCount() + 1);
  eventProgress.SaveToJSON();
}

void KeyToRichesEventHandler::LoseKey() {
  // Stops TryPlaceKey from placing another in this level. Since the counter was cleared when the
  // key was placed, a lost key costs the player a full interval.
  eventProgress.skipped = true;
  eventProgress.keyWordIndex = eventProgress.cellIndex = -1;
  eventProgress.SaveToJSON();
}

void KeyToRichesEventHandler::OnFlyToComplete() {
  UpdateProgress();
  // The key that makes the chests available leads straight to them; the tip about collecting is
  // for those who still need more.
  if (CanOpenChests()) return ShowPopup();
  StartRoutine(CheckFtuxEventButton());
}

void KeyToRichesEventHandler::CheckFtuxKey() {
  // The exchange gives false the first time only, so the flyout receives true once and false from
  // then on. Saving is left to the caller.
  if (KeyShowing())
    currentKey->SetupAndShowFlyout(!std::exchange(eventProgress.keyFtuxShown, true));
}

Routine KeyToRichesEventHandler::CheckFtuxEventButton() {
  co_await While([] { return OneAtATime::MustWait(); });
  // Looked up after the wait, during which the button may have gone. Without a button the exchange
  // is not reached, so the tip stays unspent and can come with a later key.
  SceneObject* const button = WGEventButton_Game::AnchorFor(this);
  if (!button || std::exchange(eventProgress.eventButtonFtuxShown, true)) co_return;
  KeyTip::Show(*button, Localization::Localize("key_riches_collect_tooltip",
                                               "Collect 3 Keys to open Chests"));
  eventProgress.SaveToJSON();
}

void KeyToRichesEventHandler::OnLevelComplete(int levelsProgressed) {
  KeyTip::Hide();
  // Dropped for pack levels too, though these neither advance the counter nor touch the stored
  // place.
  currentKey = nullptr;
  if (IsPackLevel()) return;
  EventProgress& p = eventProgress;
  p.levelsCounter += levelsProgressed;
  p.collected = p.skipped = false;
  // These belong to the board just finished; if kept, the next key would be put at an old place
  // instead of a chosen one.
  p.keyWordIndex = p.cellIndex = -1;
  eventProgress.SaveToJSON();
}

void KeyToRichesEventHandler::AppendLevelCompleteData(Json& data) {
  // Has to be asked before OnLevelComplete, which sets collected back to false.
  if (IsKeyLevel()) data.Set("Key Earned", eventProgress.collected);
}

// ---- the chests ----

std::string KeyToRichesEventHandler::Reward::ToString() const {
  // Indexed by rewardType, so the order must follow the enum: COIN is 0 and ALPHABET_COMMON is 2.
  // The tile types stand last, and other code tests for them with >= ALPHABET_COMMON.
  constexpr const char* kNames[] = {
      "COIN",          "GOLDEN_CURRENCY",   "ALPHABET_COMMON", "ALPHABET_UNCOMMON",
      "ALPHABET_RARE", "ALPHABET_SUPERRARE"};
  return Concat(kNames[rewardType], ":\n", count);
}

// A tier without anything that this game can give is drawn from as it was shipped.
static KeyToRichesEventHandler::Reward Draw(const KeyToRichesEventHandler::Econ& econ, int tier) {
  // A copy, so that leaving out the tiles does not change the economy.
  std::vector<KeyToRichesEventHandler::Reward> candidates = econ.tierRewards[tier];
  if (!Tiles())
    std::erase_if(candidates, [](const auto& one) {
      return one.rewardType >= KeyToRichesEventHandler::ALPHABET_COMMON;
    });
  // The second call cannot end up empty again, because each shipped tier holds coins, which are
  // never filtered out.
  return candidates.empty() ? Draw(KeyToRichesEventHandler::Econ(), tier)
                            : Random().Pick(candidates);
}

std::vector<KeyToRichesEventHandler::Reward> KeyToRichesEventHandler::GenerateRewards(
    bool isPurchase) {
  constexpr int kFirstLevelOfTier3 = 150;
  // Stays alive until the return, so picking, filling up and shuffling all happen within the same
  // draw.
  const SameDraw draw(Chances::Next(EVENT_ID));
  // Tier 3 takes part after a purchase or from level 150 on; others draw from the two lower tiers.
  const Tier highest = isPurchase || App::Player()->level() >= kFirstLevelOfTier3 ? TIER3 : TIER2;
  std::vector<Reward> rewards;
  // With quantities of 4, 3 and 1, a buyer gets 8 rewards and one more from tier 1 or 2 to make
  // nine; a player at level 100 gets 7 and two more. Larger quantities are not cut, so the list
  // can exceed kChests.
  for (int tier = TIER1; tier <= highest; ++tier)
    for (int i = 0; i < econ.tierQuantity[tier]; ++i) rewards.push_back(Draw(econ, tier));
  while (rewards.size() < kChests) rewards.push_back(Draw(econ, Random().FromTo(TIER1, TIER2)));
  // Without this the rewards would lie in order of their tiers, and a chest's place would tell its
  // worth.
  for (Reward& reward : rewards) std::swap(reward, Random().Pick(rewards));
  return rewards;
}

// Pays first and takes the key second. RewardPlayer asks Chances for its number while the count is
// still the old one, and tiles it adds to the letters are saved by SetKeyCount together with the
// lower count. Without a key it changes nothing and returns false, which leaves the chest closed.
bool KeyToRichesEventHandler::OpenChest(const Reward& reward) {
  if (KeyCount() <= 0) return false;
  RewardPlayer(reward.rewardType, reward.count);
  SetKeyCount(KeyCount() - 1);
  return true;
}

void KeyToRichesEventHandler::RewardPlayer(RewardType type, int amount) {
  // Tiles stay with this save, and so does the key.
  if (type >= ALPHABET_COMMON)
    return RewardLetters(static_cast<LetterRarity>(type - ALPHABET_COMMON), amount);
  // Has to be a named object, since an unnamed one would end before Give is called.
  const Ledger::Once once(Chances::Next(EVENT_ID));
  Rewards::Give(type == COIN ? "credits" : "golden_won", amount, {KEY_TO_RICHES_EVENT_REWARD});
}

static std::string_view GetAlphabetTypeString(LetterRarity rarity) {
  // Indexed by rarity, which RewardPlayer gets by subtracting: ALPHABET_RARE is 4, less 2 for
  // ALPHABET_COMMON gives 2, the third text.
  constexpr const char* kTypes[] = {"Alphabet Tile Common", "Alphabet Tile Uncommon",
                                    "Alphabet Tile Rare", "Alphabet Tile SuperRare"};
  return kTypes[static_cast<int>(rarity)];
}

// Only stores the letters; RewardAlphabets hands them over later in one box. It needs an
// Alphabet2Manager, which holds for drawn rewards because Draw leaves tiles out when Tiles() is
// null.
void KeyToRichesEventHandler::RewardLetters(LetterRarity rarity, int amount) {
  for (const std::string& letter :
       Alphabet2Manager::Instance()->RollLettersForRarity(rarity, amount))
    eventProgress.letters.push_back(letter);
  App::Player()->TrackNonCoinReward(KEY_TO_RICHES_EVENT_REWARD, {}, GetAlphabetTypeString(rarity),
                                    ToText(amount));
}

void KeyToRichesEventHandler::RewardAlphabets() {
  if (eventProgress.letters.empty() || !Tiles()) return;
  // The letters are taken out only once there is a box to receive them; otherwise they wait for
  // the next call. Callers have to save afterwards.
  if (auto* const box = MetaGame().ShowNext<WGAlphabetCollectionBoxPopup>())
    box->SetupUIForKeyToRiches(std::exchange(eventProgress.letters, {}));
}

void KeyToRichesEventHandler::OnRewardComplete() {
  CheckFtuxKey();
  RewardAlphabets();
  // One save covers both the mark set by CheckFtuxKey and the letters handed over.
  eventProgress.SaveToJSON();
}

static std::optional<PurchaseModel> PackOf(int keys) {
  // Packs exist for 1 to kKeysToEnter keys, and the number is the end of the product's id. Other
  // counts give no pack, so PurchaseKeys does nothing and never calls then, and the price is
  // empty.
  if (keys < 1 || keys > KeyToRichesEventHandler::kKeysToEnter) return std::nullopt;
  return PurchaseModel::Of(Concat(KeyToRichesEventHandler::PURCHASE_ID_BASE, keys));
}

void KeyToRichesEventHandler::PurchaseKeys(int count, Object* asker, Checkout::Then then) {
  // The keys themselves are not added here but by the claim keyPacks, when it delivers the
  // purchase.
  if (const auto pack = PackOf(count))
    EventSale::Buy(*this, asker, *pack, std::move(then), Checkout::kSilent);
}

std::string KeyToRichesEventHandler::GetPackagePriceByKeyCount(int count) {
  const auto pack = PackOf(count);
  return pack ? pack->LocalPrice() : "";
}

// ---- buttons and texts ----

void KeyToRichesEventHandler::ShowPopup() {
  MetaGame().ShowWindow("KeyToRichesPopup");
}

std::string KeyToRichesEventHandler::GetMainMenuButtonText() {
  return Concat(GetEventDisplayName(), " ", GetGameButtonText());
}

std::optional<::EventProgress> KeyToRichesEventHandler::GetProgressBar() {
  // The bar is full at 3 keys while the text goes on counting: 2 keys fill two thirds, and 4 give
  // a full bar with "4/3".
  return ::EventProgress{std::min(static_cast<float>(KeyCount()) / kKeysToEnter, 1.f),
                         Format("{0}/3", KeyCount())};
}

// ---- for the debug page ----

void KeyToRichesEventHandler::ShowChestContent(bool show) {
  // Chests filled later read this flag in Hold; the notification is for listeners that exist
  // already.
  showChestContent = show;
  NotificationCenter::DefaultCenter()->PostNotification(this, "OnToggleKTRChestContent",
                                                        Json().Set("show", show));
}

std::string KeyToRichesEventHandler::KeyWord() const {
  // Empty while no key is on the board, so callers check KeyShowing() first.
  return KeyShowing() ? currentKey->line()->answer : "";
}

void KeyToRichesEventHandler::GrantKeyWord() {
  // Hands the key's own word to the board as an answer, so the key is won by way of the board and
  // not added here.
  if (KeyShowing()) WordRegion::instance()->CheckAnswer(KeyWord());
}
