#pragma once
// The leaderboard: while it runs, the server ranks all players by the golden currency that they
// earn, and afterwards each collects the prize of their tier. It knows no word board; the trivia
// game has it too (ContestStyle).

#include "events/frame/WGEventHandler.h"
#include "events/leaderboard/LeaderboardPlayerInfo.h"
#include "social/clubs/Profile.h"
#include "social/contests/ReportedPoints.h"

class LeaderboardEventHandler : public WGEventHandler {
 public:
  static constexpr std::string_view LEADERBOARD_EVENT_ID = "Leaderboard";
  static constexpr std::string_view SHOW_RANK_UP_FLYOUT = "ShowRankupFlyout";
  static constexpr int secondsToLastUpdate = 20;  // at least, between two reports
  static constexpr int kListed = 100;             // ranks that the server lists
  static inline Ref<LeaderboardEventHandler> Instance;

  LeaderboardPlayerInfo_Self playerInfo;
  std::vector<LeaderboardPlayerInfo> rankedPlayerInfo;
  std::vector<LeaderboardTier> leaderboardTiers;

  // ---- how the player stands ----
  std::string GetCurrentRankText() override;  // empty while there is no rank
  bool IsInLeaderboard() const;               // above the open tier
  int GetCurrentRewardAmount() const;
  std::string GetRemainingTime();
  static bool EventRewardsGems();
  static std::string ApplesText(int apples);
  KVQ::Social::Profile GetPlayerProfile() const;
  const LeaderboardPlayerInfo* OwnEntry() const;  // in the ranked list, if it is there
  void CheckPlayerRankInLeaderboard();

  // ---- with the server ----
  void UpdateProgressionToServer(int progress, bool rewarded);
  // Nothing calls this yet. Not counted by the server yet.
  int savedProgress() const { return apples_.pending(); }
  void ParseEventData(const Json& eventData);
  void ClearEventData();

  // ---- after the end ----
  bool InExpireSession() const { return IsEventExpired(); }
  bool ResultWaits() const { return InExpireSession() && !playerInfo.rewarded() && !MissedIt(); }
  bool HandlingExpireSession();
  // Pays the tier's prize and marks the event in one save. What it has paid; 0 the second time.
  int CollectReward();

  void ShowLeaderboardPopup();
  void ShowLeaderboardCompletePopup();  // as soon as the final standings are known
  void ShowInternetRequiredPopup();

  void Init(const EventRecord& record) override;
  void OnDataUpdated(const EventRecord& record) override;
  WonPrize Owes() override;
  void OnEventEnded() override { ClearEventData(); }
  bool EventCompleted() override { return playerInfo.rewarded() || MissedIt(); }
  bool IsRewardReadyToCollect() override;
  ProgressStamp LastProgress() override { return {"lbd_LastProgressTimestamp"}; }
  bool IsExcludedFromGameSceneButtonOrdering() override { return true; }

  bool SupportsGoldenApples() override { return true; }
  void OnAppleAwarded(int appleAwarded) override;
  void OnFacebookPluginUpdate() override { OnAppleAwarded(0); }
  void OnPause(bool paused) override;
  void OnGameSceneBegan() override;
  void OnMenuLoaded() override {
    if (ResultWaits()) ShowLeaderboardCompletePopup();
  }
  void OnRankupFlyoutShown() override { playerInfo.notifyRankup = false; }

  void OnMainMenuButtonPressed(bool connected) override { OnPressed(connected, false); }
  void OnGameButtonPressed(bool connected) override { OnPressed(connected, true); }
  std::string GetEventDisplayName() override;
  std::string GetMainMenuButtonText() override;
  std::string GetGameButtonText() override { return RankWithSuffix(36, 54); }
  void LoadEventListItemContent(MoldkitsFromFolder& loader) override;

 private:
  void SendProgression();
  void RequestResult();
  void TellResult();
  void ParseTiers(const Json& tiers);
  void ParseRankedList(const Json& entries);
  void ParseOwnEntry(const Json& eventData);
  const LeaderboardTier* OpenTier() const;
  // It was over when the player came, who had no apple in it: that is nobody's defeat.
  bool MissedIt() const;
  void OnPressed(bool connected, bool inLevel);
  std::string RankWithSuffix(int suffixSize, int plusSize) const;

  ReportedPoints apples_{"lbd_apples"};
  double lastServerUpdate = 0;   // by Clock::realSeconds
  bool dataInitialized = false;  // they have been read since the last report
  bool final_ = false;           // the server gave them after the end
};
