#pragma once
// The record of the one player on this device: who it is, what it owns and bought, how far it got.
// Reached through App::Player(). What it owns changes only through the functions here, which save
// at once; members of other kinds are saved by the next SaveState. A game with values of its own
// derives from it and describes them (see SavedFields.h): they are stored, uploaded and loaded with
// the rest.

#include "app/player/PlayerProperties.h"
#include "engine/data/Json.h"
#include "engine/scene/Callback.h"

#include <map>
#include <memory>

// What a new player starts with, apart from balances and identity.
struct PlayerData {
  std::string id = " ";  // of the game server; a blank until it has given one
  bool IsKnownToServer() const { return id != " "; }
  std::string uuid;  // of the device
  std::string support = "00-00-00";
  std::string email;
  DateTime created_at;
  std::string playerBucket;  // "A" or "B", for tests of the game's settings
  int clientCreated = 0;     // 1 once the player exists on this device
  int lifetimePlays = 0;     // starts of the game
  float avgHoursPlayed = 0;  // between two starts

  Decimal experience;
  int bonusRewardPoints = 0;
  int dcStars = 0;
  int levelsRemoved = 0;
  DateTime last_daily_credits;
  int last_daily_amount = 0;
  std::string challengeData;

  int no_ads = 1;  // 2: removed
  int restoredTransactions = 0;
  DateTime last_purchase;
  std::string max_item_purchased = " ";
  std::string last_item_purchased = " ";
  float lastItemPrice = 0;
  float lastPurchasePrice = 0;  // the highest so far
  float total_purchased = 0;
  int num_purchase = 0;
  float transactionsAverageAmount = 0;
  bool samePurchases = true;
  int num_ad_clicks = 0;
  int totalRevenue = 0;
  Decimal totalFreeCreditsCollected;

  // What the server thinks of the player.
  std::string network_purchaser = "false";
  bool isHacker = false;
  std::string hackerType = "Unknown";
  bool isTroll = false;
  bool IsLapsingPurchaser = false;
  bool IsLapsingNonPurchaser = false;

  std::map<std::string, std::string> PromotedGames;
  std::map<std::string, Decimal> PLAYER_STATS;
};

// How food was spent on a pet.
struct Tracking_FoodSpent {
  int AmountSpent = 0;
  int PreviousFood = 0;
  int CurrentFood = 0;
};

class Player : public PlayerData {
 public:
  static constexpr std::string_view key_created = "player_client_created";

  Player() = default;
  Player(const Player&) = delete;
  virtual ~Player() = default;

  void Initialize() { Load(); }
  void Load();
  void SaveState();  // everything
  void SoftSave();   // what changes often: balances and level
  void HardReset();  // a new player under the same id; saves nothing
  void CreateCustomProperties(bool isPlayerNew) {
    properties = std::make_unique<PlayerProperties>(isPlayerNew);
  }

  std::unique_ptr<PlayerProperties> properties = std::make_unique<PlayerProperties>();
  bool isNew = true;  // until the game first comes back from the background
  bool playerCreated = false, playerLoaded = false;  // in this run
  bool forceUpdateFromServer = false;                // the next merge takes the server's copy
  bool adExcludedNetworkPurchaser = false;

  // ---- level and balances; coins, gems and food never fall below 0 ----
  int level() const { return level_; }
  void SetLevel(int level);
  // Nobody gets so far. Levels that come from outside are held against it.
  static constexpr int kLastLevel = 1'000'000;
  static bool IsPossibleLevel(int level) { return level >= 1 && level <= kLastLevel; }

  const Decimal& credits() const { return credits_; }
  // `extra` goes to tracking. Track with the source "Not Tracked" tells nobody either.
  void AddCredits(const Decimal& amount, std::string_view source, std::string_view subSource = {},
                  const Json& extra = {}, bool track = true);
  void SetCredits(const Decimal& amount);
  void ResetPlayerCredits();   // Nothing calls this yet.
  Decimal prevBalance;         // coins before the last AddCredits
  Event<int> OnCreditsGained;  // how many

  int gems() const { return gems_; }
  void AddGems(int amount, std::string_view source, std::string_view subSource = {});
  int food() const { return food_; }
  void AddPetsFood(int amount, std::string_view source = {}, std::string_view subSource = {},
                   const Tracking_FoodSpent* spent = nullptr, const Json& extra = {});
  void SetPetsFood(int amount);
  int stars() const { return stars_; }
  void SetStars(int stars);
  bool SynchedGoldenCurrency() const { return synchedGoldenCurrency_; }
  void SetSynchedGoldenCurrency(bool synched);

  // ---- facts ----
  static std::string Country();  // of the device
  bool RemovedAds() const { return no_ads == 2; }
  void SetRemovedAds(bool removed) { no_ads = removed ? 2 : 1; }
  // Nothing calls this yet.
  bool RestoredTransactions() const { return restoredTransactions == 1; }
  void SetRestoredTransactions(bool restored) { restoredTransactions = restored; }
  bool NetworkPurchaser() const { return network_purchaser == "true"; }
  bool networkPurchaserExcludedFromAds() const {
    return NetworkPurchaser() && adExcludedNetworkPurchaser;
  }

  // ---- tracking ----
  void TrackNonCoinReward(std::string_view source, std::string_view subSource = {},
                          std::string_view rewardType = {}, std::string_view rewardAmount = {},
                          const Json& extra = {});
  void TrackGoldenCurrencySpent(int amount, std::string_view source, const Json& extra = {});
  void TrackOOC();  // Nothing calls this yet. Out of coins.
  static std::string GetLevelForTracking();
  static std::string GetLevelNameForTracking();
  static std::string GetDifficultyForTracking();
  static std::string GetProgressForTracking();
  static std::string GetProgressTypeForTracking();
  std::vector<std::string> QAHACK_FreeCoinsTrace, QAHACK_NonCoinsAwardTrace;  // on test devices

  // ---- the game server ----
  Json Encode();
  Json GetDeviceProperties();
  // Names this device in a request by which the server learns who plays on it.
  Json SentFromHere(Json request) const;
  void UpdateData(const Json& server);

 protected:
  // Games with values of their own call the base first.
  virtual void CreateNewPlayer(const std::string& newId);
  virtual void LoadFromLocal();
  virtual void ProcessRemainingAttributes(const Json& server);  // which copy is taken?
  virtual bool ShouldTakeServerData(const Json& server) const;
  virtual void TrustServerData(const Json& server);

 private:
  friend struct PlayerFields;
  void TrackCreditsGained(const Decimal& amount, std::string_view source,
                          std::string_view subSource, const Json& extra);
  void TrackFoodSpent(const Tracking_FoodSpent& spent);

  int level_ = 1;
  Decimal credits_;
  int gems_ = 0;
  static constexpr int kFirstFood = 3;
  int food_ = kFirstFood;
  int stars_ = 0;
  bool synchedGoldenCurrency_ = false;
};
