#pragma once
// The club clash: two clubs race for golden apples, here called crowns. The server pairs them, sums
// and decides; the game reports the player's crowns, shows the match and pays what it is told.

#include "events/frame/WGEventHandler.h"
#include "events/frame/kit/EventReward.h"
#include "social/contests/PrizeTable.h"
#include "social/contests/ReportedPoints.h"

#include <map>

class ClubClashEvent : public WGEventHandler {
 public:
  static constexpr std::string_view kType = "CrownClashCvC";
  static constexpr std::string_view kCreated = "created", kRewarding = "rewarding",
                                    kRewarded = "rewarded";
  static constexpr int unlockLevel = 100;
  static inline Ref<ClubClashEvent> Instance;
  using Earnings = std::map<GameEventRewardType, int>;

  static std::string CountText(int64_t count);  // "999", "1.23K"

  // ---- the match ----
  const EventRecord& myData() const { return myEvent; }
  int clubCapacity() const { return _clubCapacity; }
  int clubCrowns() const { return _clubCrowns + crowns_.pending(); }
  int membershipCrowns() const { return crowns_.total(); }
  Json opponentData;  // "name", "crowns", "avatar", "capacity"; null without one
  std::string curStatus;
  // The badges that stand in for clubs while there are none; drawn once.
  int fallbackMyClubImageIndex = -1, fallbackOtherClub = -1;
  void DrawFallbackImages();

  void PutData(int crowns);
  void AddHackedCrowns(int crowns) { PutData(crowns); }
  void SetPrompted() const;  // a level opens the window by itself only until then

  // ---- the prize; a threshold counts once for each seat of both clubs ----
  const PrizeTable& rewardValues() const { return eventRewards; }
  const PrizeTable& rewardValuesGoldenCurrency() const { return eventRewardsGoldenCurrency; }
  int baseRewardCoins() const;
  int baseRewardGoldenCurrency() const;
  bool hasRewardData() const { return rewardData.IsObject(); }
  const Json& getRewardData() const { return rewardData; }  // Nothing calls this yet.
  const Earnings& getRewardEarnings() const { return rewardEarnings; }
  Earnings CollectReward();  // what it has paid

  void Init(const EventRecord& record) override;
  void OnDataUpdated(const EventRecord&) override { ParseEventData(); }
  WonPrize Owes() override;
  void OnEventEnded() override { ResetData(); }
  void OnProfileUpdated() override;
  bool EventCompleted() override;
  bool IsRewardReadyToCollect() override { return hasRewardData(); }
  bool CanEngageWithEvent() override;
  ProgressStamp LastProgress() override { return {"ccCrowns_LastProgressTimestamp"}; }

  bool SupportsGoldenApples() override { return true; }
  void OnAppleAwarded(int apples) override;
  void OnGameSceneInit() override;

  void OnMainMenuButtonPressed(bool) override { ShowWindow(false); }
  void OnGameButtonPressed(bool) override { ShowWindow(true); }
  void ShowWindow(bool fromGameButton);
  std::string GetEventDisplayName() override;
  std::string GetGameButtonText() override { return GetEventDisplayName(); }
  std::optional<EventProgress> GetRowBar() override;
  void AppendLevelCompleteData(Json& data) override;
  std::string GetHackPanelEventData() override { return myEvent->eventData.WritePretty(); }

 private:
  void CheckData();
  void ParseEventData();
  void ParseMatchData(const Json& match);
  void ParseRewards(const Json& record);
  void ParseRewardEarnings();
  void CheckRewardedPopup();
  void SendPendingCrowns();
  void ResetData();

  int _clubCapacity = 0, _clubCrowns = 0;  // as the server has counted
  ReportedPoints crowns_{"ccCrowns"};
  Json rewardData;
  Earnings rewardEarnings;
  bool hasInit = false, hasInitLevel = false, hasParsedEventData = false;
  PrizeTable eventRewards{
      {{"0", 10}, {"100", 25}, {"200", 50}, {"300", 100}, {"400", 250}, {"500", 500}}};
  PrizeTable eventRewardsGoldenCurrency{
      {{"0", 3}, {"100", 5}, {"200", 10}, {"300", 25}, {"400", 70}, {"500", 140}}};
};
