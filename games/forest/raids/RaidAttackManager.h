#pragma once
// The hub of raids and attacks. It keeps the player's forest on the raid server in step, fills the
// pools of rivals, and knows the rival and the prizes of the raid in hand. Chests, the two screens
// and the news ask it; it is there in lobby, level and forest.

#include "app/KestrelSingleton.h"
#include "engine/scene/World.h"
#include "features/raids/RaidAttackNotifyController.h"
#include "games/forest/raids/UserForestProfile.h"

#include <optional>

class AvatarConfig;

namespace Groveline {

class RaidAttackDataController;
class RaidAttackServerController;

class RaidAttackManager : public KestrelSingleton<RaidAttackManager> {
 public:
  static constexpr float REFRESH_ECON_INTERVAL = 600;  // seconds
  static constexpr size_t kRaidSpots = 4;

  static inline bool& lastAttackResult = PerWorld(false);
  static inline bool& lastRaidPerfect = PerWorld(false);
  static inline bool& queueNewsPopup = PerWorld(false);  // a link asked for it too early

  RaidAttackDataController* Data() const { return dataController; }
  RaidAttackServerController* ServerAPI() const { return serverController; }
  RaidAttackNotifyController* NotifyAPI() const { return notifyController; }
  static const AvatarConfig& AvatarSpriteConfig();

  // ---- the player's forest ----
  void FlushPlayerData();
  void SetShields(int count);  // tells the server; the player's record is up to the caller
  // Nothing calls this yet.
  void GrowTree(int treeId, int growthCost, Callback<void(bool, const Json&)> callback);
  void GetEcon();

  // ---- rivals ----
  // Each adds a made-up rival at once, so that there is one also offline, and asks the server.
  void GetRaidOpponentPool();
  void GetAttackOpponentPool();
  bool CanRaid() const;
  bool CanAttack() const;
  Rival GetRaidRandomOpponent();
  Rival GetAttackRandomOpponent();
  // These two call back only when the server answers.
  void GetRevengeOpponentPool(Callback<void(const Rivals&)> callback);
  void GetFriendsOpponentPool(const std::vector<std::string>& fbids,
                              Callback<void(const Rivals&)> callback);

  // ---- a raid, an attack ----
  // There are prizes at once; `onComplete` tells that the server's have replaced them.
  void InitializeRaid(int opponentId, Action onComplete);
  void InitializeFtuxRaid(Action onComplete);
  void KeepRaidPrizes() { ++raidNumber_; }  // digging has begun: the server's come too late
  void ConcludeRaid(const std::vector<int>& chosenIndexes);
  // Holes that are dug stay dug: a raid that broke off goes on with its rival and prizes.
  void KeepRaid(const UserForestProfile& rival, const std::vector<int>& dug, bool isFtux) const;
  static bool IsRaidOpen();
  static bool IsFtuxRaidOpen();  // the lesson is learned as it begins, and its raid may break off
  std::vector<int> TakeUpRaid(UserForestProfile& rival);  // what is dug
  void ResolveAttack(int opponentId, int treeIndex, std::optional<bool> autoSuccess);

  Rival currentRaidOpponent, currentAttackOpponent;
  std::vector<int> currentRaidPickerOptions;  // acorns, by spot
  bool isEligibleForRevengeFtux = false;

  // ---- windows ----
  static void ShowConnectionRequired();
  static void HandleDeeplinkShowNews();

  // ---- notices ----
  void OnServerResponded();
  void OnStarsChanged() { FlushPlayerData(); }
  void OnAcornsEarned(int acorns);
  void OnAttackReceived();
  void OnStart() override;
  void OnPause(bool paused) override;

 private:
  void InitKestrelSingleton() override;
  void FillPools();
  Rival MakeUpRival(float minTrees) const;
  void OnRaidStarted(const Json& raid);

  Ref<RaidAttackDataController> dataController;
  Ref<RaidAttackServerController> serverController;
  Ref<RaidAttackNotifyController> notifyController;
  double nextRefreshEcon = -1;
  std::string currentRaidId;
  int raidNumber_ = 0;  // the answer to an earlier one is of no use
};

inline RaidAttackManager& Raids() {
  return *RaidAttackManager::Instance();
}

}  // namespace Groveline
