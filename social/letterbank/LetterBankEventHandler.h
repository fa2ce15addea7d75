#pragma once
// The letter bank: each letter of each answer that a member finds is banked for the club. At three
// marks of the club's bank every member gets a gift. Its screens read the state of the run without
// a handler; that of an earlier run is gone when the next begins.

#include "events/frame/WGEventHandler.h"
#include "features/gifts/GiftReward.h"
#include "social/contests/RankedPlayer.h"

#include <array>

struct LetterBankEventPlayer : RankedPlayer {
  int guildMemberId = -1;

  KVQ::Social::ProfilePtr ToProfile() const;
};

class LetterBankEventHandler : public WGEventHandler {
 public:
  static constexpr std::string_view kType = "LetterBank";
  static constexpr std::string_view kDataUpdated = "OnLetterBankEventDataUpdate";  // a notice
  static constexpr int kTiers = 3;
  static inline Ref<LetterBankEventHandler> Instance;
  static inline int hack_multiplier = 1;  // letters banked for one; for the debug pages

  // ---- the run ----
  static bool EligibleForEvent() { return run_.eligibleForEvent; }
  static bool EligibleForRewards() { return run_.eligibleForRewards; }  // the club is large enough
  static int MembersRequirement() { return run_.membersRequirement; }
  static int ParticipantsRequirement() { return run_.participantsRequirement; }
  static DateTime EventEndTime() { return run_.eventEndTime; }
  static const std::string& GetLog() { return run_.log; }

  // ---- the banks ----
  static int TotalClubBank() { return run_.totalClubBank; }        // as the server has counted
  static int CurrentBankValue() { return run_.currentBankValue; }  // with the letters since
  static int CachedScore() { return run_.cachedScore; }  // the player's, not counted there yet
  static int MyScore() { return run_.myServerScore + run_.cachedScore; }
  int MyRank() const { return EligibleForEvent() ? myRank_ : 0; }
  static const std::vector<LetterBankEventPlayer>& EventPlayers() { return run_.eventPlayers; }

  // ---- the tiers, from 1 ----
  static int RequiredPoints(int tier) { return run_.requiredPoints.at(tier - 1); }
  static int Tier1RequiredPoints() { return RequiredPoints(1); }
  static int Tier2RequiredPoints() { return RequiredPoints(2); }
  static int Tier3RequiredPoints() { return RequiredPoints(3); }
  static int TotalRequiredPoints() { return run_.totalRequiredPoints; }
  static bool Rewarded(int tier) { return run_.rewarded.at(tier - 1); }
  static bool RewardedTier1() { return Rewarded(1); }
  static bool RewardedTier2() { return Rewarded(2); }
  static bool RewardedTier3() { return Rewarded(3); }

  static bool RewardsAvailable() { return DueTier() != 0; }
  // Rolls and pays the lowest tier that is due, and marks it in the same save, even if it is empty.
  static Gift GetCollectableRewards();
  static void CollectedTierReward();
  static void AddRewardsToPlayer(const Gift& rewards, std::string_view source);
  static void TryShowCollectableRewards(bool flyout = false);

  static void UpdateStatus();
  static void UpdateToServer(const Json& data);
  static void CheckTemporaryEventEligibility();
  static bool InClub();
  static void Forget();  // all that is not saved

  void Init(const EventRecord& record) override;
  void OnDataUpdated(const EventRecord& record) override;
  void OnProfileUpdated() override;
  bool EventCompleted() override;
  bool IsRewardReadyToCollect() override { return RewardsAvailable(); }
  void UpdateProgress() override;
  int LastProgressTimestamp() override;
  bool IsExcludedFromGameSceneButtonOrdering() override { return !IsBanking(); }
  bool ShouldShowInDailyChallenge(bool dailyChallengeState) override;

  void OnValidWordSubmitted(Word word) override;
  void OnLevelComplete(int) override;
  void OnLevelCompleteRewarded() override { TryShowCollectableRewards(); }
  void AppendLevelCompleteData(Json& data) override;
  void AppendLeaguesRolloverData(Json& data) override;

  void OnMainMenuButtonPressed(bool) override { TryShowPopup(); }
  void OnGameButtonPressed(bool) override;
  std::string GetEventDisplayName() override;
  std::string GetMainMenuButtonText() override { return GetEventDisplayName(); }
  std::string GetGameButtonText() override { return "n/a"; }
  void LoadEventListItemContent(MoldkitsFromFolder& loader) override;

 private:
  struct Run {
    int id = 0;
    std::string log = "Requirements Response Log:\n";
    bool eligibleForEvent = false, eligibleForRewards = false;
    int membersRequirement = 5, participantsRequirement = 3;
    std::array<int, kTiers> requiredPoints = {1000, 2000, 3000};
    int totalRequiredPoints = 3000;
    int currentBankValue = 0, totalClubBank = 0;
    std::vector<LetterBankEventPlayer> eventPlayers;
    DateTime eventEndTime;
    int lastKnownGuildId = -1;
    // These are saved.
    int cachedScore = 0, myServerScore = 0;
    std::array<bool, kTiers> rewarded{};
  };
  static Run run_;

  static void Load(int id);
  static void Save();
  static int DueTier();  // 0: none
  static bool IsBanking();
  static class LetterBankEventPopup* TryShowPopup();
  void UpdateData();
  void ReadRequirements(const Json& block);
  void ReadRankings(const Json& rankings);

  int myRank_ = -1;
  double lastWordUpdateTime = 0;  // game time
};
