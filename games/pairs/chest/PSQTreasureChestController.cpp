/*
 * Counts stars and rewards until the chest is full, then draws what is in it and pays it out. Owe
 * leaves a level's winnings in Prefs, and ClaimRewards and ClaimStars move them into the chest.
 * SaveToJson writes each change both to Prefs and to the player's properties, from which
 * OnServerSync restores a chest where Prefs has none. LevelRewards must be asked before
 * CollectRewards, which empties the chest at its end.
 */
#include "games/pairs/chest/PSQTreasureChestController.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/Rewards.h"
#include "app/SceneManagers.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/SameDraw.h"
#include "app/due/Winnings.h"
#include "app/player/Ledger.h"
#include "app/player/Player.h"
#include "app/player/PlayerProperties.h"
#include "app/player/Prefs.h"
#include "app/scenes/WGLaunchSceneManager.h"
#include "common/Localization.h"
#include "engine/data/Random.h"
#include "engine/scene/Type.h"
#include "games/pairs/Pairsnap.h"
#include "games/pairs/collections/PSQCollectionsManager.h"
#include "games/pairs/data/PSQDataController.h"
#include "games/pairs/play/PSQGameplayController.h"
#include "ui/popups/WGMessagePopup.h"

#include <algorithm>

namespace KVQ::Pairsnap {

DESCRIBE(PSQTreasureChestController, Component) {
  Field("c_stars", &Described::CurrentStars).Mark("kept").Mark("least", "0");
  Field("rewards", &Described::TotalRewards).Mark("kept").Mark("least", "1");
  FUNCTIONS(OnServerSync);
}

static const SceneManager<PSQTreasureChestController> treasureChestManager(kPairsnap,
                                                                           "TreasureChest",
                                                                           SceneType::Game, 10);

void PSQTreasureChestController::InitKestrelSingleton() {
  NotificationCenter::DefaultCenter()->AddObserver(this, "OnServerSync");
  OnServerSync();  // the record may have come while the player was in the lobby
  LoadFromJson();
  // The chest is full, yet the ledger already has its payment, so it is emptied without paying.
  // This comes before the claims, so that what is owed goes into the new chest.
  if (IsCompleted() && Ledger::Has(Ledger::Earned(TREASURE_CHEST_KEY)))
    Empty();  // on another device
  // Rewards go in before stars: should the stars fill the chest, its worth is then reckoned with
  // the full number of rewards.
  ClaimRewards();
  ClaimStars(false);
}

// ---- keeping it ----

void PSQTreasureChestController::ResetProgress() {
  CurrentStars = 0;
  TotalRewards = 1;
}

// What is full next without having been filled, as it needs fewer stars, is another one.
void PSQTreasureChestController::Empty() {
  ResetProgress();
  Winnings::MarkHad(TREASURE_CHEST_KEY);
  Ledger::Earn(TREASURE_CHEST_KEY);
  SaveToJson();
}

void PSQTreasureChestController::LoadFromJson() {
  // Starts from 0 stars and 1 reward, so that nothing of the earlier state remains where the
  // record has no value.
  ResetProgress();
  DecodeKept(Prefs::GetJson(TREASURE_CHEST_KEY), *this);
}

// Where his other save has no such chest, coins stand for its pictures.
static Decimal WorthInCoins(int rewards) {
  int coins = 0, rows = 0;
  for (const PSQChestRewards& row : PairsEcon().ChestRewards)
    if (row.type == PSQChestRewards::RewardType::Coins) coins += row.amount, ++rows;
  // The average coin row times the number of rewards, which is capped at the number of coin rows.
  // Rows of 10, 20 and 30 with 2 rewards give 60 * 2 / 3 = 40. It multiplies before the
  // whole-number division, to lose less by rounding; without coin rows it is 0.
  return rows ? coins * std::min(rewards, rows) / rows : 0;
}

void PSQTreasureChestController::SaveToJson() const {
  // While the chest is full, every save reports it under the same id, with the worth for the
  // present number of rewards.
  if (IsCompleted())
    Winnings::Earn({.id = std::string(TREASURE_CHEST_KEY),
                    .wonIn = Localization::Localize("psq_chest_upper", "TREASURE CHEST"),
                    .source = "Treasure Chest Reward",
                    .things = {{"credits", WorthInCoins(TotalRewards)}}});
  const Json stored = EncodeKept(*this);
  Prefs::SetJson(TREASURE_CHEST_KEY, stored);
  App::Player()->properties->treasure_chest = stored.Write();
  App::Player()->SaveState();
}

void PSQTreasureChestController::OnServerSync() {
  const Json restored = Json::Parse(App::Player()->properties->treasure_chest).value_or(Json());
  // What is kept on the device wins over the player's properties. Text that cannot be parsed
  // counts as an empty record and changes nothing.
  if (Prefs::HasKey(TREASURE_CHEST_KEY) || restored.empty()) return;
  Prefs::SetJson(TREASURE_CHEST_KEY, restored);
  LoadFromJson();
}

// ---- filling it ----

float PSQTreasureChestController::Progress() const {
  // Can go above 1, as stars beyond the requirement are kept: 12 of 10 gives 1.2.
  return float(CurrentStars) / float(PairsEcon().ChestStarReq);
}

bool PSQTreasureChestController::IsCompleted() const {
  return CurrentStars >= PairsEcon().ChestStarReq;
}

void PSQTreasureChestController::AddStarProgress(int stars, bool incentiveVideoReward) {
  const int total = stars + (incentiveVideoReward ? PairsEcon().StarsPerVideo : 0);
  // Added in 64 bits and then clamped, so a very large count stops at INT_MAX instead of wrapping
  // round.
  CurrentStars = int(std::clamp<int64_t>(int64_t{CurrentStars} + total, 0, INT_MAX));
  if (stars > 0) {
    Json extra;
    // The tracked total includes the stars for the video; this keeps the level's own share apart.
    // With 3 stars and 5 for a video, the total is 8 and the base 3.
    if (incentiveVideoReward) extra.Set("Base Award", stars);
    App::Player()->TrackNonCoinReward("Gameplay", {}, "Golden Currency", ToText(total), extra);
  }
  SaveToJson();
}

void PSQTreasureChestController::AddChestReward(int rewards) {
  TotalRewards += rewards;
  SaveToJson();
}

void PSQTreasureChestController::Owe(const PSQLevel& level) {
  // Kept in Prefs, so the winnings outlast the level's scene until the chest claims them.
  Prefs::SetJson(WINNINGS_KEY,
                 Json().Set("stars", level.totalStars).Set("rewards", level.collectedChestRewards));
}

static std::optional<int> TakeWinning(std::string_view what) {
  Json owed = Prefs::GetJson(PSQTreasureChestController::WINNINGS_KEY);
  // Nothing owed is not the same as 0 owed: ClaimStars still adds the stars for a video to an owed
  // 0, but does nothing if the entry is gone.
  if (!owed.Has(what)) return {};
  const int amount = std::max(owed[what].Int(), 0);
  // Taken off the record before the amount is handed out, so a second claim finds nothing.
  owed.Remove(what);
  Prefs::SetJson(PSQTreasureChestController::WINNINGS_KEY, owed);
  return amount;
}

void PSQTreasureChestController::ClaimRewards() {
  if (const int rewards = TakeWinning("rewards").value_or(0)) AddChestReward(rewards);
}

void PSQTreasureChestController::ClaimStars(bool withVideo) {
  if (const auto stars = TakeWinning("stars")) AddStarProgress(*stars, withVideo);
}

// ---- opening it ----

Gift PSQTreasureChestController::LevelRewards() const {
  if (!IsCompleted()) return {};
  // Made before any random choice and held to the end of the method. It is tied to the same ledger
  // key under which CollectRewards pays the coins.
  const SameDraw draw(Ledger::Earned(TREASURE_CHEST_KEY));
  const auto* const collections = PSQCollectionsManager::Instance();
  using enum PSQChestRewards::RewardType;
  std::vector<PSQChestRewards> pool = PairsEcon().ChestRewards;
  // Without unlocked collections there is no picture to give, so the coin rows alone remain.
  if (!collections->Unlocked())
    std::erase_if(pool, [](auto row) { return row.type == Collection; });
  Random().Shuffle(pool);
  // At least one row is left out when there is more than one: 6 rows and 6 rewards give 5. A lone
  // row is always kept.
  if (pool.size() > 1) pool.resize(std::min<size_t>(TotalRewards, pool.size() - 1));

  Gift rewards;
  for (const PSQChestRewards& row : pool) {
    GiftReward& reward = rewards.emplace_back();
    reward.Type = row.type == Coins ? GiftRewardType::COINS : GiftRewardType::COLLECTION;
    reward.Amount = Decimal(row.type == Coins ? row.amount : 1);
    if (row.type == Collection) reward.collectionItem = collections->GetRandomItem();
  }
  // Stable, so that rewards of equal rank keep the order of the shuffle.
  std::ranges::stable_sort(rewards, [](auto& a, auto& b) { return SortGifts(a, b) < 0; });
  return rewards;
}

// All that pays coins comes first.
int PSQTreasureChestController::SortGifts(const GiftReward& a, const GiftReward& b) {
  if (a.Type != b.Type) return a.Type < b.Type ? -1 : 1;
  if (a.Type != GiftRewardType::COLLECTION) return 0;
  // If a is full and b is not, this gives 0 - 1 = -1 and a goes first.
  return b.collectionItem.isCompleted - a.collectionItem.isCompleted;
}

void PSQTreasureChestController::CollectRewards(const Gift& rewards) {
  Decimal coins;
  for (const GiftReward& reward : rewards) {
    const GiftCollection& item = reward.collectionItem;
    const bool picture = reward.Type == GiftRewardType::COLLECTION;
    // A new picture goes to its collection, while one of a full collection pays its Amount
    // instead. Coins of 10 and 20 with one such picture of 1 make a single payment of 31.
    if (picture && !item.isCompleted)
      PSQCollectionsManager::Instance()->CollectItem(item.imageSet, item.itemIndex);
    else if (picture || reward.Type == GiftRewardType::COINS)
      coins += reward.Amount;
  }
  if (coins > Decimal(0)) {
    // Has to be in place while the coins are given, and before Empty records this chest as earned.
    const Ledger::Once once(Ledger::Earned(TREASURE_CHEST_KEY));
    Rewards::Give("credits", coins,
                  {"Treasure Chest Reward", {}, Json().Set("Chest Rewards", rewards.size())});
  }
  // The first opening notes the player's level, from which the tutorial may be shown.
  // CompletedFtux leaves the key in place with -1, so later openings do not start it again.
  if (!Prefs::HasKey(TREASURE_CHEST_FTUX_KEY))
    Prefs::SetInt(TREASURE_CHEST_FTUX_KEY, App::Player()->level());
  // Stays set until WereSeen deletes it when the popup closes or the lobby has told the player, so
  // a reward paid just before leaving is still announced.
  Prefs::SetInt(UNSEEN_KEY, 1);
  Empty();
}

void PSQTreasureChestController::WereSeen() {
  Prefs::DeleteKey(UNSEEN_KEY);
}

static const Step unseenInLobby(kPairsnap, WGLaunchSceneManager::LobbyStarts(), 19, [] {
  if (!Prefs::HasKey(PSQTreasureChestController::UNSEEN_KEY)) return;
  WGMessagePopup::TellIn(
      MetaGame().ShowPanelryMonolith<WGMessagePopup>(),
      Localization::Localize("psq_chest_upper", "TREASURE CHEST"),
      Localization::Localize("psq_chest_unseen",
                             "It opened just before you left. All that was in it is yours!"),
      {&PSQTreasureChestController::WereSeen});
});

// ---- its tutorial ----

bool PSQTreasureChestController::ShowFtux() {
  const auto* const game = PSQGameplayController::Instance();
  // A missing key reads as -1 here, just as a finished tutorial does, so neither shows it.
  // Otherwise it waits for a level that holds a chest reward and has no points yet.
  const int from = Prefs::GetInt(TREASURE_CHEST_FTUX_KEY, -1);
  return game && from != -1 && App::Player()->level() >= from && game->CurrentPoints() == 0 &&
         game->CurrentLevel.ChestReward > 0;
}

bool PSQTreasureChestController::IsTaught() {
  return Prefs::GetInt(TREASURE_CHEST_FTUX_KEY) == -1;
}

void PSQTreasureChestController::CompletedFtux() {
  Prefs::SetInt(TREASURE_CHEST_FTUX_KEY, -1);
}

}  // namespace KVQ::Pairsnap
