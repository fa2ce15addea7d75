/*
 * Runs the category packs: buying them, playing through their words, and the reward for finished
 * ones. Kept() is the working state; it is decoded from the player's record when server data
 * arrives and written back by Save. Buying fixes a pack's words, opening it queues a game scene,
 * and each completed level moves its progress on. The scene handlers decide from the queued flag
 * whether the mode goes on. A finished pack waits as "not counted" until ResolveNewlyCompletedPack
 * counts it, and CreditGoalReward then pays what that returned.
 */
#include "features/packs/CategoryPacksManager.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/Rewards.h"
#include "app/SceneManagers.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/FormerKey.h"
#include "app/due/Price.h"
#include "app/due/SameDraw.h"
#include "app/due/Winnings.h"
#include "app/econ/FeatureEcon.h"
#include "app/econ/GameEcon.h"
#include "app/player/CKeystash.h"
#include "app/player/JoinedSetting.h"
#include "app/player/Ledger.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "app/scenes/SceneDictator.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "engine/data/Json.h"
#include "engine/data/Random.h"
#include "engine/scene/World.h"
#include "engine/ui/graphics/Label.h"
#include "net/NetworkConnectivityPinger.h"
#include "words/flow/FlowHooks.h"

DESCRIBE(CategoryPacksManager, Component) {
  FUNCTIONS(OnServerDataReceived);
}
static const GameManager<CategoryPacksManager> manager(kPackGames, "CategoryPacksManager", 60);

bool& CategoryPacksManager::featureEnabled = PerWorld(true);
static const FeatureKnobs packsKnobs([]() -> KnobTable {
  return {{"cat.en", CategoryPacksManager::featureEnabled}};
});

constexpr std::string_view PREFKEY_DISCOVEREDPACKS = "catpak_discovered";
static Json ThoseOfBoth(const Json& own, const Json& other) {
  // The masks are joined bit by bit: 5 and 6 give 7, so a pack discovered on either side counts as
  // discovered.
  return own.Int() | other.Int();
}
static const JoinedSetting discoveredPacks(PREFKEY_DISCOVEREDPACKS, ThoseOfBoth);
constexpr int kLevelsInChapter =
    CategoryPacksManager::DEFAULT_LEVELS_PER_PACK / CategoryPacksManager::TOTAL_CHAPTERS_PER_PACK;

void CategoryPacksManager::InitKestrelSingleton() {
  // The table must be there before the record is read, because the words kept for the player's
  // packs then replace those of the table.
  wordBankDict = CategoryPackWordBank::Load();
  OnServerDataReceived();
  NotificationCenter::DefaultCenter()->AddObserver(this, "OnServerDataReceived");
  Scenes::unloaded.Add(this, &CategoryPacksManager::OnSceneUnloaded);
  Scenes::loaded.Add(this, &CategoryPacksManager::OnSceneLoaded);
}

void CategoryPacksManager::OnServerDataReceived() {
  Json& record = App::Player()->properties->categoryPacks;
  Kept().Decode(record);
  record = Kept().Encode();  // with what the server has left out
  // A bought pack is played with the words and the order kept in the record, not with those of the
  // present table. This also makes a bank for a pack that the table no longer has.
  for (const auto& [pack, words] : Kept().cpPackWords)
    wordBankDict[pack].allWordsList = Split(words, " ");
}

// A change to Kept() reaches the player's record and is stored here, so whoever changes it has to
// call this afterwards.
void CategoryPacksManager::Save() {
  App::Player()->properties->categoryPacks = Kept().Encode();
  App::Player()->SaveState();
}

bool CategoryPacksManager::FeatureAvailable() {
  return featureEnabled && MetaGame().GetCurrentLanguage() == "en";
}

// Having a current pack isn't enough: if the feature is switched off or the language changes
// meanwhile, the mode counts as not being played.
bool CategoryPacksManager::IsPlaying() {
  const bool isPlaying = Instance() && Instance()->CurrentCategoryPackInfo;
  return isPlaying && FeatureAvailable();
}

// ---- the packs ----

const CategoryPackInfo* CategoryPacksManager::GetPackInfo(int packId) {
  for (const CategoryPackInfo& pack : CategoryPackData::packList())
    if (pack.packId == packId) return &pack;
  return nullptr;
}

const CategoryColor* CategoryPacksManager::GetColor(CategoryColorCode colorCode) {
  for (const CategoryColor& color : CategoryPackData::colorList())
    if (color.colorType == colorCode) return &color;
  return nullptr;
}

Decimal CategoryPacksManager::GetPackUnlockCost(int packId) {
  const CategoryPackInfo* const pack = GetPackInfo(packId);
  // An id that isn't in the catalogue costs 2000.
  return pack ? pack->cost : Decimal(2000);
}

void CategoryPacksManager::ShowPrice(int packId, Label& label) {
  const Decimal cost = GetPackUnlockCost(packId);
  label.SetText(cost > 0 ? AmountText(cost) : Localization::Localize("free_upper", "FREE"));
  // The icon is looked for below the label's parent, so the price and its icon have to share that
  // parent.
  label.object()->parent()->FindBelow("Icon")->SetActive(cost > 0);
}

// Lets callers pass kCurrent for the pack being played. Without such a pack the value goes on
// unchanged.
int CategoryPacksManager::IdOf(int packId) const {
  return packId == kCurrent && CurrentCategoryPackInfo ? CurrentCategoryPackInfo->packId : packId;
}

const CategoryPackWordBank* CategoryPacksManager::GetWordBank(int packId) const {
  const auto bank = wordBankDict.find(IdOf(packId));
  return bank == wordBankDict.end() ? nullptr : &bank->second;
}

int CategoryPacksManager::GetPackSize(int packId) const {
  // A finished pack is as large as the number of levels completed in it. Its kept words are
  // deleted, and a table that has grown since would otherwise make it unfinished again.
  if (Kept().cpPacksFinished.contains(IdOf(packId))) return GetPackProgress(packId);
  const CategoryPackWordBank* const bank = GetWordBank(packId);
  return bank ? bank->Size() : 0;
}

// Gives 0 both for a pack not owned and for one just bought; IsPackOwned tells them apart.
int CategoryPacksManager::GetPackProgress(int packId) const {
  return std::max(Kept().Progress(IdOf(packId)), 0);
}

bool CategoryPacksManager::IsPackOwned(int packId) const {
  return Kept().Progress(IdOf(packId)) > DEFAULT_PACK_LEVEL_WHEN_UNOWNED;
}

bool CategoryPacksManager::IsPackCompleted(int packId) const {
  // An owned pack without any words counts as completed, since 0 levels of 0 are done.
  return IsPackOwned(packId) && GetPackProgress(packId) >= GetPackSize(packId);
}

int CategoryPacksManager::TotalCompletedPacks() const {
  return static_cast<int>(std::ranges::count_if(
      Kept().cpPackProgress, [&](const auto& entry) { return IsPackCompleted(entry.first); }));
}

int CategoryPacksManager::TotalPurchasedPacks() const {
  return static_cast<int>(std::ranges::count_if(
      Kept().cpPackProgress, [&](const auto& entry) { return IsPackOwned(entry.first); }));
}

// Counts the packs that can still bring the player closer to a reward: those he can go on with or
// buy now, and those finished but not yet counted. RewardTargetPacks uses it to keep the target
// within reach.
int CategoryPacksManager::PacksToFinish() const {
  const auto isOpen = [&](const CategoryPackInfo& pack) {
    return GetPackSize(pack.packId) > 0 && !IsPackCompleted(pack.packId) &&
           (IsPackOwned(pack.packId) || pack.IsAvailable());
  };
  return static_cast<int>(std::ranges::count_if(CategoryPackData::packList(), isOpen) +
                          std::ssize(PacksNewlyCompleted()));
}

void CategoryPacksManager::SetPackOwned(int packId) {
  if (IsPackOwned(packId)) return;
  // Progress 0 is what makes a pack owned. The check above keeps a second call from setting a
  // started pack back.
  Kept().cpPackProgress[packId] = 0;
  KeepWords(packId);
}

// Fixes the order of a pack's words once and keeps it in the record. Later calls for the same pack
// return early, so it can be called at every scene. Without places the words are shuffled; with
// them, they are taken from the table in that order.
void CategoryPacksManager::KeepWords(int packId, const Json& places) {
  std::vector<std::string>& words = wordBankDict[packId].allWordsList;
  if (words.empty() || Kept().cpPacksFinished.contains(packId) ||
      Kept().cpPackWords.contains(packId))
    return;
  if (places.empty()) {
    // Shuffles the bank itself, so that the words in play and the kept ones agree.
    Random().Shuffle(words);
  } else {
    const std::vector<std::string> table = std::exchange(words, {});
    // A place beyond the table wraps round: place 12 in a table of 10 words gives the word at
    // index 2. The list isn't empty here, so there is no division by zero.
    for (const Json& place : places) words.push_back(table[size_t(place.Int()) % table.size()]);
  }
  Kept().cpPackWords[packId] = Join(words, " ");
  Save();
}

// Also of packs that the server has given him.
static const Step words(kPackGames, SceneDictator::SceneBegins(), 1, [](SceneType) {
  CategoryPacksManager* const packs = CategoryPacksManager::Instance();
  if (!packs) return;  // in a mini-game
  // KeepWords changes the kept words but not the progress map that this loop walks through.
  for (const auto& [pack, completed] : packs->Kept().cpPackProgress) packs->KeepWords(pack);
});

// Only the places of a pack's words, and the packs that have not counted yet.
static const FormerKey orders(kPackGames, "catpak_paklvlseq", [](std::string_view key) {
  const Json places = Prefs::GetJson(key);
  // The former entry holds an order of places for each pack; KeepWords turns it into words unless
  // the pack already has some or is finished.
  for (const auto& [pack, order] : places.Members())
    if (int id; FromText(pack, id)) CategoryPacksManager::Instance()->KeepWords(id, order);
});
static const FormerKey newlyCompleted(kPackGames, "cpcr", [](std::string_view key) {
  // These were finished but had not counted yet, so they are entered as false and wait for
  // ResolveNewlyCompletedPack.
  for (const Json& pack : CKeystash::GetJson(key))
    CategoryPacksManager::Kept().cpPacksFinished[pack.Int()] = false;
  CategoryPacksManager::Save();
});

void CategoryPacksManager::PurchasePack(int packToPurchase) {
  // Asking again for an owned pack charges nothing and reports success.
  if (IsPackOwned(packToPurchase)) return OnPackPurchaseComplete(true, packToPurchase);
  PackNewlyPurchased = packToPurchase;  // the payment is tracked with it
  const Price price{.amount = GetPackUnlockCost(packToPurchase),
                    .source = std::string(EVENT_PROPERTY_CATEGORY_PACK),
                    .once = Concat("pack ", packToPurchase)};
  // The charge carries a name of its own for each pack, such as "pack 7".
  const bool bought = price.Charge();
  if (bought) {
    SetPackOwned(packToPurchase);
    // Needed besides the saving in KeepWords, which returns early when the pack has no words and
    // would leave the purchase unsaved.
    Save();
  } else {
    PackNewlyPurchased = -1;
  }
  OnPackPurchaseComplete(bought, packToPurchase);
}

// A bit for each, by its id.
static int packsDiscovered() {
  return Prefs::GetInt(PREFKEY_DISCOVEREDPACKS);
}

bool CategoryPacksManager::IsPackNewlyDiscovered(int packId) const {
  const CategoryPackInfo* const pack = GetPackInfo(packId);
  // New means that it can be had now, isn't owned, has words to play and has not been marked. The
  // shift binds tighter than the &, so pack 3 is tested with bit 8.
  return pack && pack->IsAvailable() && !IsPackOwned(packId) && GetPackSize(packId) > 0 &&
         !(packsDiscovered() & 1 << packId);
}

void CategoryPacksManager::SetPackDiscovered(int packId) {
  Prefs::SetInt(PREFKEY_DISCOVEREDPACKS, packsDiscovered() | 1 << packId);
}

bool CategoryPacksManager::HasNewlyDiscoveredPacks() const {
  return std::ranges::any_of(CategoryPackData::packList(), [&](const CategoryPackInfo& pack) {
    return IsPackNewlyDiscovered(pack.packId);
  });
}

// ---- playing ----

void CategoryPacksManager::OpenAndPlayPack(int packId) {
  // The level that is already coming is of another mode.
  if (MetaGame().IsLoadingScene() || !IsPackOwned(packId) || IsPackCompleted(packId)) return;
  // Must come before the pack is set, because a running daily challenge would make OnSceneUnloaded
  // end the mode.
  FlowHooks::Get().homeClicked.Run();  // ends a daily challenge
  CurrentCategoryPackInfo = GetPackInfo(packId);
  // Has to be set before the scene changes. If a game scene is open now, its unloading would
  // otherwise end the mode that has just begun.
  categoryLevelQueued = true;
  MetaGame().LoadScene(SceneType::Game, false);
}

std::string CategoryPacksManager::GetWordFromPack(int packId) const {
  const int progress = GetPackProgress(packId);
  // The check also guards the bank: a size above the progress can only come from a bank that
  // exists, as a finished pack's size equals its progress.
  return progress < GetPackSize(packId) ? GetWordBank(packId)->allWordsList[progress] : "";
}

// Moves the current pack one level on. Once the pack is complete further calls do nothing, so its
// progress doesn't run past its size.
void CategoryPacksManager::OnLevelComplete() {
  if (!IsPlaying() || IsPackCompleted(kCurrent)) return;
  const int pack = IdOf(kCurrent);
  // Must be worked out before the progress goes up, because it looks at the level still being
  // played.
  IsChapterCompleted = IsCurrentLevelLastWithinChapter();
  ++Kept().cpPackProgress[pack];
  if (IsPackCompleted(pack)) {
    // False means finished but not yet counted toward the reward. The entry also fixes the pack's
    // size at its present progress, so the words can go.
    Kept().cpPacksFinished[pack] = false;
    Kept().cpPackWords.erase(pack);
  }
  levelFinished_ = true;
  // Keeps the mode going into the next game scene while the pack has levels left; after the last
  // one, leaving the scene ends it.
  categoryLevelQueued = !IsPackCompleted(pack);
  Save();
}

bool CategoryPacksManager::LevelEndsChapter() const {
  // Once the level is completed the progress already points at the next one, so the answer noted
  // by OnLevelComplete is used.
  return levelFinished_ ? IsChapterCompleted : IsCurrentLevelLastWithinChapter();
}

bool CategoryPacksManager::LevelEndsPack() const {
  // The level on the board is added while it is unfinished. In a pack of 100, the last level gives
  // 99 + 1 before completion and 100 + 0 after it, so the answer stays the same.
  return CurrentCategoryPackInfo &&
         GetPackProgress(kCurrent) + !levelFinished_ >= GetPackSize(kCurrent);
}

// The mode ends between two scenes, so that neither board ever sees the other's.
void CategoryPacksManager::OnSceneUnloaded(Scene* scene) {
  if (MetaGame().GetSceneTypeFromSceneName(scene->name()) != SceneType::Game) return;
  // The mode goes on only if a category level was queued. A daily challenge ends it in any case.
  if (!categoryLevelQueued || PlayerHooks::Get().playingDailyChallenge()) ExitMode();
  // Both flags belong to the level that has just gone and must not answer for the next one.
  IsChapterCompleted = levelFinished_ = false;
}

void CategoryPacksManager::OnSceneLoaded(Scene* scene, LoadKind kind) {
  // Scenes that are not loaded as a replacement leave the mode alone.
  if (kind != LoadKind::kReplace) return;
  if (MetaGame().GetSceneTypeFromSceneName(scene->name()) != SceneType::Game) ExitMode();
  // The queued level has arrived. The next one needs to be queued again, by completing this one or
  // opening a pack, or the mode ends with the scene.
  categoryLevelQueued = false;
}

// ---- chapters ----

int CategoryPacksManager::CalculateChapterFromLevel(int playerLevel, bool ignoreRangeLimitClamp) {
  // Chapters count from 0. The progress of a completed pack lies one chapter past the last, and
  // the clamp brings it back to the last unless the caller wants the raw number.
  const int chapter = playerLevel / kLevelsInChapter;
  return ignoreRangeLimitClamp ? chapter : std::clamp(chapter, 0, TOTAL_CHAPTERS_PER_PACK - 1);
}

int CategoryPacksManager::CalculateLevelFromChapter(int chapterId) {
  return std::max(chapterId * kLevelsInChapter, 0);
}

int CategoryPacksManager::GetCurrentChapterForPack(int packId) const {
  return CalculateChapterFromLevel(GetPackProgress(packId));
}

bool CategoryPacksManager::IsCurrentLevelLastWithinChapter() const {
  // Progress counts completed levels, so the one being played is progress + 1. If a chapter had 20
  // levels, this would hold at progress 19, 39 and so on.
  return CurrentCategoryPackInfo && (GetPackProgress(kCurrent) + 1) % kLevelsInChapter == 0;
}

void CategoryPacksManager::HACKSetPackLastLevelOfChapterProgress() {
  if (!CurrentCategoryPackInfo) return;
  // Goes to the start of the next chapter and one level back. With 20 levels in a chapter,
  // progress 5 is chapter 0 and becomes 1 * 20 - 1 = 19.
  Kept().cpPackProgress[IdOf(kCurrent)] =
      CalculateLevelFromChapter(GetCurrentChapterForPack(kCurrent) + 1) - 1;
  Save();
  // Keeps the mode alive if the scene is now left for another game scene.
  categoryLevelQueued = true;
}

// ---- the reward for finished packs ----

const std::vector<CategoryCompletionReward>& CategoryPacksManager::RewardBundleEcon() {
  using enum GameEventRewardType;
  static const std::vector<CategoryCompletionReward> bundles = {
      {"Bundle1", {{Coins, 250}}},
      {"Bundle2", {{GoldenCurrency, 75}}},
      {"Bundle3", {{Coins, 150}, {GoldenCurrency, 50}}},
      {"Bundle4", {{BonusWheel, 1}}},
      {"Bundle5", {{BonusSlots, 1}}},
  };
  return bundles;
}

int CategoryPacksManager::RewardTargetPacks() {
  const int target = Kept().CategoryRewardTargetPacks(), open = Instance()->PacksToFinish();
  // Lowers the target when too few packs are left. With a target of 5, 2 counted and 1 open it
  // shows 3. With none open the full target stands.
  return open > 0 ? std::min(target, RewardCurrentPacks() + open) : target;
}

int CategoryPacksManager::RewardCurrentPacks() {
  return Kept().cpRewardCurrentPacks;
}

std::vector<int> CategoryPacksManager::PacksNewlyCompleted() {
  std::vector<int> packs;
  for (const auto& [pack, hasCounted] : Kept().cpPacksFinished)
    if (!hasCounted && GetPackInfo(pack)) packs.push_back(pack);
  return packs;
}

int CategoryPacksManager::PackNewlyCompleted() {
  const std::vector<int> waiting = PacksNewlyCompleted();
  return waiting.empty() ? -1 : waiting.front();
}

// Names a reward by how many packs have counted so far. Drawing, paying and keeping a prize all
// use this name, so CreditGoalReward has to run before another pack is resolved, or it would name
// a different chest.
static std::string Chest() {
  return Concat("category chest ", CategoryPacksManager::Kept().CountedPacks());
}

static const CategoryCompletionReward& InChest() {
  // Ties the pick below to the chest's name, and must therefore stay alive until the pick is made.
  const SameDraw draw(Chest());
  return Random().Pick(CategoryPacksManager::RewardBundleEcon());
}

// Counts one finished pack toward the reward. Returns null if none is waiting or the target isn't
// reached yet; otherwise it returns the drawn bundle, which the caller still has to pay out
// through CreditGoalReward.
const CategoryCompletionReward* CategoryPacksManager::ResolveNewlyCompletedPack() {
  if (!IsPackNewlyCompleted()) return nullptr;
  // Must be read before the pack is marked as counted. With a target of 5, 2 counted and this the
  // last open pack, it is 3 and the reward is due; after marking, no pack would be open and it
  // would be 5.
  const int target = RewardTargetPacks();
  Kept().cpPacksFinished[PackNewlyCompleted()] = true;

  const CategoryCompletionReward* reward = nullptr;
  if (++Kept().cpRewardCurrentPacks >= target) {
    const GameEcon& econ = *App::getGameEcon();
    Kept().cpRewardCurrentPacks = 0;
    // The way starts again from 0 and gets longer. A target of 5 with an increase of 2 becomes 7,
    // but not more than the economy's maximum.
    Kept().cpRewardTargetPacks =
        std::min(Kept().CategoryRewardTargetPacks() + econ.categoryCompletionCountIncrease,
                 econ.categoryCompletionGoalMax);
    // The chest's name already includes the pack marked above, just as it will when the reward is
    // credited.
    reward = &InChest();
  }
  Save();
  return reward;
}

static void KeepBonusGame(const EventReward& game, std::string_view chest) {
  WonPrize prize{.id = std::string(CategoryPacksManager::kBonusGame),
                 .wonIn = Localization::Localize("category_complete_e_upper", "CATEGORY COMPLETE!"),
                 .source = std::string(CategoryPacksManager::EVENT_PACK_COMPLETE),
                 .once = Concat("prize of ", chest)};
  game.AddTo(prize);
  Winnings::KeepNext(prize);
}

// Pays a bundle part by part. Coins and golden currency are given at once, while a bonus game is
// tracked and put among the winnings.
void CategoryPacksManager::CreditGoalReward(const CategoryCompletionReward& chosenReward) {
  using enum GameEventRewardType;
  Player& player = *App::Player();
  // Stays open over the whole loop, so all parts of the bundle fall under the one name of the
  // chest.
  const Ledger::Once once(Chest());
  for (const EventReward& reward : chosenReward.rewards) {
    if (reward.type == Coins) {
      Rewards::Give("credits", reward.amount, {EVENT_PACK_COMPLETE});
    } else if (reward.type == GoldenCurrency) {
      Rewards::Give("golden_plain", reward.amount, {EVENT_PACK_COMPLETE});
    } else if (reward.isBonusGame()) {
      player.TrackNonCoinReward(
          EVENT_PACK_COMPLETE, {},
          reward.type == BonusWheel ? "Bonus Game Wheel" : "Bonus Game Slot Machine");
      KeepBonusGame(reward, Chest());
    }
  }
  player.SaveState();
}

// ---- network ----

void CategoryPacksManager::WaitUntilNetwork(Callback<void(bool)> onResponse) {
  // Both the callback and the listener are in place before the ping starts, so even an immediate
  // answer finds them. There is room for one callback: a second call before the answer replaces
  // the first.
  onPingResponse = std::move(onResponse);
  NetworkConnectivityPinger& pinger = *NetworkConnectivityPinger::Instance();
  pinger.OnPingDone.Add(this, &CategoryPacksManager::OnNetworkReponse);
  pinger.PingGoogle();
}

void CategoryPacksManager::OnNetworkReponse(bool networkAvailable) {
  // Empties the stored callback before running it, so the callback may itself call
  // WaitUntilNetwork without its new one being wiped. The general handling of a failure follows
  // after the caller has been told.
  std::exchange(onPingResponse, {})(networkAvailable);
  if (!networkAvailable) OnNetworkFailed();
}
