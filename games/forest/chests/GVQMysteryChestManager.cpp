/*
 * Keeps where the mystery chests sit on the board, and draws and pays what is in them. Placements
 * are held in currentChestLocData, one for each gameplay mode, read from the prefs when first
 * needed and stored again by the methods that change them. Opening picks a grade for each chest,
 * draws its rewards, lets a forced reward or a due lesson replace some, and then credits acorns,
 * coins and shields in one go. Raid and attack cards go to Winnings instead, where they wait until
 * they are played. The static steps tell the board and the level's facts about the placement in
 * play.
 */
#include "games/forest/chests/GVQMysteryChestManager.h"

#include "app/Rewards.h"
#include "app/SceneManagers.h"
#include "app/due/Winnings.h"
#include "app/player/Prefs.h"
#include "engine/data/Json.h"
#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "games/forest/ForestHooks.h"
#include "games/forest/chests/ChestHooks.h"
#include "games/forest/model/GVQPlayer.h"
#include "games/forest/raids/RaidAttackManager.h"
#include "words/board/BoardHooks.h"
#include "words/board/WordRegion.h"
#include "words/flow/FlowHooks.h"
#include "words/levels/GameLevel.h"
#include "words/levels/PlayingLevel.h"

#include <algorithm>
#include <set>

namespace Groveline {

using enum GVQRewardType;
static constexpr std::string_view kPlacementsKey = "myschst_curr_chstsloc";
static constexpr std::string_view kLastOpenedKey = "myschst_last_pl";

static const GameManager<GVQMysteryChestManager> manager(kForestGame, "GVQMysteryChestManager", 57);

// Null without a manager, before the feature is unlocked, or when no placement belongs to the
// level being played. The manager is tested first because the last step goes through it.
static const ChestLocData* InPlay() {
  return GVQMysteryChestManager::Instance() && GVQMysteryChestManager::IsFeatureUnlocked()
             ? GVQMysteryChestManager::Instance()->PlacementInPlay()
             : nullptr;
}

static const Step occupied(kForestGame, BoardHooks::Get().occupiedLines, 20,
                           [](const WordRegionBase&, std::vector<int>& lines) {
                             // An index below zero names no line, so it is left out of the
                             // occupied ones.
                             if (const ChestLocData* const placement = InPlay())
                               for (const int word : placement->WordIndexes())
                                 if (word >= 0) lines.push_back(word);
                           });
static const Step start(kForestGame, ForestHooks::Get().levelStartFacts, 10,
                        [](Json& facts) { facts.Set("Mystery Chest Shown", InPlay() != nullptr); });
// Opening clears the placement, so what was opened counts as shown.
static const Step end(kForestGame, FlowHooks::Get().levelCompleteFacts, 100, [](Json& facts) {
  if (!GVQMysteryChestManager::Instance()) return;
  const bool opened = GVQMysteryChestManager::Instance()->LastMysteryChestCollectedPlayerLvel() ==
                      PlayingLevel::GetCurrentPlayerLevelNumber();
  facts.Set("Mystery Chest Shown", opened || InPlay()).Set("Mystery Chest Complete", opened);
});

// Adds up amounts, not cards: acorn rewards of 50 and 25 give 75, and a type that is absent gives
// 0.
int AmountIn(const ChestRewards& rewards, GVQRewardType type) {
  int sum = 0;
  for (const GVQRewardData& reward : rewards)
    if (reward.rewardType == type) sum += reward.amount.ToInt();
  return sum;
}

bool HasReward(const ChestRewards& rewards, GVQRewardType type) {
  return std::ranges::count(rewards, type, &GVQRewardData::rewardType) > 0;
}

void GVQMysteryChestManager::InitKestrelSingleton() {
  // With replacement the odds stay the same from roll to roll. The weights add up to 100, so two
  // chests come up in 40 of 100 rolls.
  chestCountRandomSet.replacement = true;
  chestCountRandomSet.add(1, 30);
  chestCountRandomSet.add(2, 40);
  chestCountRandomSet.add(3, 30);
}

bool GVQMysteryChestManager::IsFeatureUnlocked() {
  return GVQPlayer::Instance()->currentForestID >= GVQGameEcon::Instance()->mysteryChestUnlockLevel;
}

bool GVQMysteryChestManager::IsFTUXCompleted() const {
  // An unset key reads as -1, so whatever other number is stored counts as completed.
  return Prefs::GetInt(MysteryChestFTUXKey, -1) != -1;
}

void GVQMysteryChestManager::CompleteFTUX() {
  Prefs::SetInt(MysteryChestFTUXKey, 1);
}

int GVQMysteryChestManager::GetRandomChestCount() {
  // Until the tutorial is completed there is just one chest, whatever the weights say.
  return IsFTUXCompleted() ? chestCountRandomSet.roll() : 1;
}

int GVQMysteryChestManager::LastMysteryChestCollectedPlayerLvel() const {
  return Prefs::GetInt(kLastOpenedKey, 0);
}

void GVQMysteryChestManager::SetLastMysteryChestCollectedPlayerLvel(int level) {
  Prefs::SetInt(kLastOpenedKey, level);
}

// ---- where they sit ----

void GVQMysteryChestManager::Load() {
  // Once the map holds something, memory wins over the prefs, so the methods below can call this
  // before each access.
  if (!currentChestLocData.empty()) return;
  const std::string text = Prefs::GetString(kPlacementsKey);
  if (text.empty()) return;
  const Json stored = Json::Parse(text).value_or(Json());
  for (const auto& [mode, written] : stored.Members())
    if (const auto placement = ChestLocData::Parse(written.Text()))
      currentChestLocData[mode] = *placement;
  // All or nothing: if one placement of three can't be read, the sizes are 3 and 2, and all are
  // dropped. Storing the empty map then replaces the bad text, so the next load does not stumble
  // over it.
  if (stored.IsObject() && stored.size() == currentChestLocData.size()) return;
  Log::Warning("GVQMysteryChestManager: Can't read saved chest data. Will create a new one.");
  currentChestLocData.clear();
  Store();
}

void GVQMysteryChestManager::Store() const {
  Json stored = Json::EmptyObject();
  for (const auto& [mode, placement] : currentChestLocData) stored.Set(mode, placement.Serialize());
  Prefs::SetJson(kPlacementsKey, stored);
}

// The pointer leads into currentChestLocData, so it must not be kept across ClearChestLocData.
const ChestLocData* GVQMysteryChestManager::GetCurrentChestPlacementData(GameplayMode mode) {
  Load();
  const auto found = currentChestLocData.find(ToText(mode));
  return found == currentChestLocData.end() ? nullptr : &found->second;
}

const ChestLocData* GVQMysteryChestManager::PlacementInPlay() {
  const auto* const placement = GetCurrentChestPlacementData(PlayingLevel::CurrentGameplayMode());
  // A placement from another level is passed over but not deleted: one saved for level 12 gives
  // null while level 13 is played.
  const bool current =
      placement && placement->GameLevel == PlayingLevel::GetCurrentPlayerLevelNumber();
  return current ? placement : nullptr;
}

// Overwrites a chest that exists and appends otherwise. With two chests stored, index 1 replaces
// the second, while 2 or 5 both add a third, so chests should be set in order and the index must
// not be negative. A new level changes only GameLevel; chests set earlier stay until
// ClearChestLocData.
void GVQMysteryChestManager::SetCurrentChestLocData(GameplayMode mode, int gameLevel,
                                                    int lineWordIndex, int cellIndex,
                                                    bool collected, int chestIndex) {
  Load();
  ChestLocData& placement = currentChestLocData[ToText(mode)];
  placement.GameLevel = gameLevel;
  std::vector<ChestData>& chests = placement.ChestsData;
  ChestData& chest = chestIndex < std::ssize(chests) ? chests[chestIndex] : chests.emplace_back();
  chest = {lineWordIndex, cellIndex, collected};
  Store();
}

void GVQMysteryChestManager::ClearChestLocData(GameplayMode mode) {
  Load();
  currentChestLocData.erase(ToText(mode));
  Store();
}

ChestLocData GVQMysteryChestManager::Normal() {
  const auto* const placement = GetCurrentChestPlacementData(GameplayMode::NormalProgression);
  return placement ? *placement : ChestLocData();
}

ChestData GVQMysteryChestManager::NormalChest(int chestIndex) {
  const std::vector<ChestData> chests = Normal().ChestsData;
  // An index outside the list gives a default ChestData, so callers need not check for a missing
  // placement or chest.
  return chestIndex >= 0 && chestIndex < std::ssize(chests) ? chests[chestIndex] : ChestData();
}

// ---- what is in them ----

static ChestRewards PoolOfTheForest() {
  const auto& pools = GVQGameEcon::Instance()->mysteryRewards;
  const int forest = GVQPlayer::Instance()->currentForestID;
  if (pools.contains(forest)) return pools.at(forest);
  // With pools for forests 3 to 10, forest 1 uses pool 3 and forest 14 uses pool 10. The clamp
  // helps only outside that range, so the ids between must all be there.
  const int nearest = std::clamp(forest, pools.begin()->first, pools.rbegin()->first);
  Log::Warning("[MysteryChest] Cannot find reward data for forest ", forest, " defaulting to ",
               nearest);
  return pools.at(nearest);
}

// shieldsWon is what earlier chests of the same opening hold. It is not yet part of
// player.shields, so it has to be added for the cap to hold.
ChestRewards GVQMysteryChestManager::Draw(int count, int shieldsWon) const {
  ChestRewards pool = PoolOfTheForest();
  if (ChestHooks::Get().islandSymbolsWanted())
    pool.insert(pool.end(), 3, {IslandParadiseSymbol, 1});
  Random().Shuffle(pool);

  const GVQPlayer& player = *GVQPlayer::Instance();
  std::set<GVQRewardType> barred;
  // Until the raid lesson is learned these three come only by force or from SeedLesson. This
  // assignment replaces the whole set, so it must stay ahead of the inserts.
  if (!player.HasLearned(FtuxId::Raid)) barred = {Raid, Shield, Attack};
  // With a cap of 3, two shields owned and one won bar any more. The test is made once for a
  // chest, so a single chest may still go over, and Credit clamps the sum.
  if (player.shields + shieldsWon >= GVQGameEcon::MaxShields) barred.insert(Shield);
  // With a forced count, symbols must come from Force alone, or the chest could hold more than
  // asked for.
  if (hack_islandParadiseSymbolCount != -1) barred.insert(IslandParadiseSymbol);
  // Positions are drawn, not types, so a type that stands in the pool three times has three times
  // the chance of one that stands there once.
  RandomSet positions;
  for (int i = 0; i < std::ssize(pool); ++i)
    if (!barred.contains(pool[i].rewardType)) positions.add(i, 1);

  ChestRewards rewards;
  while (std::ssize(rewards) < count) rewards.push_back(pool[positions.roll()]);
  return rewards;
}

// Returns true when the debug page decides this chest, which also keeps lessons out of it. An
// attack wins if both it and a raid are forced, and a chest that already has the forced card is
// left as drawn.
bool GVQMysteryChestManager::Force(ChestRewards& rewards) const {
  if (hack_isForcedRewardAttack || hack_isForcedRewardRaid) {
    const GVQRewardType forced = hack_isForcedRewardAttack ? Attack : Raid;
    if (!HasReward(rewards, forced)) rewards.front() = {forced, 1};
    return true;
  }
  if (hack_islandParadiseSymbolCount == -1 || !ChestHooks::Get().islandSymbolsWanted())
    return false;
  // A count of 0 replaces nothing but still returns true, and as Draw has barred the symbols the
  // chest has none. The chest must hold at least as many rewards as the count, which is 3 at most.
  std::fill_n(rewards.begin(), hack_islandParadiseSymbolCount,
              GVQRewardData(IslandParadiseSymbol, 1));
  return true;
}

// A chest brings the first lesson that is neither learned nor brought by a chest before it.
static void SeedLesson(ChestRewards& rewards, std::set<FtuxId>& seeded) {
  // A lesson enters the set only if it is not learned, and insert succeeds only once. A new player
  // who opens four chests gets Attack in the first, Shield in the second, Raid in the third and no
  // lesson in the fourth.
  const auto due = [&](FtuxId lesson) {
    return !GVQPlayer::Instance()->HasLearned(lesson) && seeded.insert(lesson).second;
  };
  if (due(FtuxId::Attack)) {
    rewards.back() = {Attack, 1};
  } else if (due(FtuxId::Shield)) {
    // The shield goes first and the attack last, so this chest needs at least two rewards; in a
    // chest of one the attack would replace the shield.
    rewards.front() = {Shield, 1};
    rewards.back() = {Attack, 1};
  } else if (due(FtuxId::Raid)) {
    rewards.back() = {Raid, 1};
  }
}

static void Credit(const std::vector<ChestRewards>& chests, bool isMystery) {
  int acorns = 0, coins = 0, shields = 0;
  for (const ChestRewards& rewards : chests) {
    acorns += AmountIn(rewards, Acorn);
    coins += AmountIn(rewards, Coin);
    shields += AmountIn(rewards, Shield);
    // Symbols are reported chest by chest, also when there are 0, whereas the rest is summed and
    // paid once.
    if (ChestHooks::Get().islandSymbolsWanted())
      ChestHooks::Get().islandSymbolsFound.Run(AmountIn(rewards, IslandParadiseSymbol));
  }
  GVQPlayer& player = *GVQPlayer::Instance();
  const std::string_view source = isMystery ? "Mystery Chest" : "Forest Chest";
  player.starsLevelBalance() += acorns;
  (isMystery ? player.playingStarsFromMC : player.playingStarsFromFC) += acorns;
  if (coins != 0) Rewards::Give("credits", coins, {source}, Rewards::kFlies);
  if (shields > 0) {
    // The balance is capped, but the amount tracked is what the chests held: with a cap of 3, two
    // owned and two won leave 3 and track 2.
    player.shields = std::clamp(player.shields + shields, 0, GVQGameEcon::MaxShields);
    if (auto* const raids = RaidAttackManager::Instance()) raids->SetShields(player.shields);
    player.TrackNonCoinReward(source, {}, "Shield", ToText(shields));
  }
  // Saved last, so that this one save covers both the acorns and the shields.
  player.SaveState();
}

// ---- raids and attacks ----

static std::string_view NameOfCard(GVQRewardType type) {
  return type == Raid ? "raid_card" : "attack_card";
}

// Their facts say which run counts them.
static void KeepCards(const std::vector<ChestRewards>& chests) {
  WonPrize cards{.id = "chest cards"};
  if (const WordRegion* const board = WordRegion::instance())
    cards.name = "cards of " + board->gameLevel->IdOfPrizes();
  for (const GVQRewardType type : {Raid, Attack}) {
    for (const ChestRewards& rewards : chests) cards.Add(NameOfCard(type), AmountIn(rewards, type));
    // Each type has its own fact, because raids and attacks may be counted by different runs.
    cards.facts.Set(NameOfCard(type), ChestHooks::Get().countingRun(type));
  }
  Winnings::HandOver(cards);
}

// Gives one entry of amount 1 for each unplayed card, all raids before the attacks: two raids and
// an attack come out as Raid, Raid, Attack.
ChestRewards GVQMysteryChestManager::CardsLeft() {
  ChestRewards left;
  for (const GVQRewardType type : {Raid, Attack})
    for (const WonPrize& cards : Winnings::All())
      left.insert(left.end(), cards.AmountOf(NameOfCard(type)).ToInt(), {type, 1});
  return left;
}

// Uses up one card of the type, from the first prize that has one, and tells whether it counts for
// the current run. If no such card is kept, it counts.
bool GVQMysteryChestManager::CardPlayed(GVQRewardType type) {
  const std::vector<WonPrize> all = Winnings::All();
  const auto cards = std::ranges::find_if(
      all, [=](const WonPrize& prize) { return prize.AmountOf(NameOfCard(type)) > 0; });
  if (cards == all.end()) return true;
  const Ledger::Once card(Winnings::TakeOne(cards->id, NameOfCard(type)));
  // Read from the local list, which still has the facts whatever taking the card did to the stored
  // prize.
  const std::string run = cards->facts[NameOfCard(type)].Text();
  // A card dealt with no run noted counts for the current one. One marked by CountCardsOf matches
  // no run unless a run bears that very name, so it is not counted again.
  return run.empty() || run == ChestHooks::Get().countingRun(type);
}

// Returns copies of the prizes that still hold such cards for this run; a change to one lasts only
// if it is handed to Winnings::Keep.
static std::vector<WonPrize> DealtIn(std::string_view run, GVQRewardType type) {
  std::vector<WonPrize> dealt = Winnings::All();
  std::erase_if(dealt, [&](const WonPrize& cards) {
    return cards.AmountOf(NameOfCard(type)) == 0 || cards.facts[NameOfCard(type)].Text() != run;
  });
  return dealt;
}

int GVQMysteryChestManager::CardsOf(std::string_view run, GVQRewardType type) {
  int count = 0;
  for (const WonPrize& cards : DealtIn(run, type))
    count += cards.AmountOf(NameOfCard(type)).ToInt();
  return count;
}

void GVQMysteryChestManager::CountCardsOf(std::string_view run, GVQRewardType type) {
  for (WonPrize& cards : DealtIn(run, type)) {
    // The mark takes the place of the run's name, so CardsOf gives 0 for that run from now on
    // although the cards can still be played.
    cards.facts.Set(NameOfCard(type), "counted");
    Winnings::Keep(cards);
  }
}

// ---- opening ----

std::vector<ChestRewards> GVQMysteryChestManager::GetRandomRewardForChest(
    const std::vector<GVQWordChestType>& chestTypeSet, bool isMystery) {
  if (chestTypeSet.empty()) return {};
  std::vector<ChestRewards> chests;
  std::set<FtuxId> seeded;
  int shields = 0;
  for (const GVQWordChestType type : chestTypeSet) {
    // This reference is good only until the next emplace_back, which may move the vector. The
    // grade must be in wordChestRewardAmount, as at() throws for an unknown one.
    ChestRewards& rewards =
        chests.emplace_back(Draw(GVQGameEcon::Instance()->wordChestRewardAmount.at(type), shields));
    if (!Force(rewards)) SeedLesson(rewards, seeded);
    // Counted after forcing and seeding, so a shield put in by a lesson also counts towards the
    // cap for the chests that follow.
    shields += AmountIn(rewards, Shield);
  }
  Credit(chests, isMystery);
  KeepCards(chests);
  return chests;
}

// Fills chestTypeSet with the grades and returns the rewards in the same order, so entry i of both
// is the same chest.
std::vector<ChestRewards> GVQMysteryChestManager::OpenMysteryChest(
    int chestCount, std::vector<GVQWordChestType>& chestTypeSet) {
  if (!IsFeatureUnlocked()) {
    // The one case where the two lists differ in length: a single None grade and no rewards.
    // Nothing is paid or recorded.
    chestTypeSet = {GVQWordChestType::None};
    return {};
  }
  RandomSet grades;
  grades.replacement = true;
  for (const auto& [grade, weight] : GVQGameEcon::Instance()->wordChestWeight)
    grades.add(static_cast<int>(grade), static_cast<float>(weight));
  // A negative count opens nothing. The chests stay Bronze until the raid lesson is learned, and
  // only then are grades rolled by weight.
  chestTypeSet.assign(std::max(chestCount, 0), GVQWordChestType::Bronze);
  if (GVQPlayer::Instance()->HasLearned(FtuxId::Raid))
    for (GVQWordChestType& type : chestTypeSet) type = static_cast<GVQWordChestType>(grades.roll());
  // The facts at the level's end compare this number with the current level to tell that a chest
  // was opened.
  SetLastMysteryChestCollectedPlayerLvel(PlayingLevel::GetCurrentPlayerLevelNumber());
  return GetRandomRewardForChest(chestTypeSet, true);
}

// ---- for the debug page ----

void GVQMysteryChestManager::Hack_ForceIslandParadiseSymbolCount(int value) {
  // -1 turns the forcing off, 0 forces chests without symbols, and 5 is cut to 3.
  hack_islandParadiseSymbolCount = std::clamp(value, -1, 3);
}

void GVQMysteryChestManager::Hack_ClearForcedReward() {
  hack_islandParadiseSymbolCount = -1;
  hack_isForcedRewardAttack = hack_isForcedRewardRaid = false;
}

std::string GVQMysteryChestManager::Hack_ChestRewardHackStatus() const {
  // Each active setting adds its own piece: a forced raid and two symbols read "Raid | Island 2|
  // ".
  std::string status;
  if (hack_isForcedRewardRaid) status += "Raid | ";
  if (hack_isForcedRewardAttack) status += "Atk | ";
  if (hack_islandParadiseSymbolCount != -1)
    status += Concat("Island ", hack_islandParadiseSymbolCount, "| ");
  return status.empty() ? "None" : status;
}

}  // namespace Groveline
