#pragma once
// Apple picking: the player races one rival for golden apples, or what else the game collects, here
// called crowns. The rival is invented on the device, once for each run. Who has at least as many
// at the end wins a prize that grows with the crowns of both.

#include "events/frame/WGEventHandler.h"
#include "social/contests/PrizeTable.h"

class PvpCrownClashEvent : public WGEventHandler {
 public:
  static constexpr std::string_view kType = "CrownClashPvP";
  static inline Ref<PvpCrownClashEvent> Instance;

  static std::string CrownText(int crowns);  // "999", "1.5K"

  // ---- the two sides ----
  int membershipCrowns() const { return _membershipCrowns; }
  std::string playerName() const;
  int playerSprite() const;
  std::string opponentName() const { return thisEventData["name"].Text("null"); }
  int opponentPlayerSprite() const { return thisEventData["oppAvatar"].Int(); }
  int getOpponentCrowns();  // now; offline, as last seen until the end
  int getOpponentCrowns(DateTime time) const;

  // ---- the prize ----
  const EventRecord& myData() const { return myEvent; }
  const PrizeTable& getCoinRewards() const { return eventCoinRewards; }
  const PrizeTable& getAppleRewards() const { return eventAppleRewards; }
  void CheckCalculateReward();  // once it is over: settles the result and shows it
  bool canCollectReward() const;
  Json rewardData() const;  // {"coins", "golden"}; null unless it can be collected
  void CollectReward();

  void SetWindowSeen();
  void SavePlayerData();
  void AddHackedCrowns(int crowns);

  void Init(const EventRecord& record) override;
  void OnDataUpdated(const EventRecord&) override { CheckCalculateReward(); }
  WonPrize Owes() override;
  bool EventCompleted() override;
  bool IsRewardReadyToCollect() override;
  bool CanEngageWithEvent() override;
  ProgressStamp LastProgress() override { return {"pvpCrowns_LastProgressTimestamp"}; }

  bool SupportsGoldenApples() override { return true; }
  void OnAppleAwarded(int apples) override;
  void OnGameSceneInit() override;
  void OnMenuLoaded() override;
  void OnLevelComplete(int) override { SavePlayerData(); }
  void OnWindowsStateChange(bool) override { CheckCalculateReward(); }

  void OnMainMenuButtonPressed(bool) override { ShowPopup(false); }
  void OnGameButtonPressed(bool) override { ShowPopup(true); }
  SpriteRef GetEventIcon() override;
  std::string GetEventDisplayName() override;
  std::string GetGameButtonText() override { return GetEventDisplayName(); }
  std::optional<EventProgress> GetRowBar() override;
  std::string GetHackPanelEventData() override;

 private:
  void ParseEventData();
  void CheckData();
  void GenerateNewEventData();
  void CollectApples(int apples);
  bool IsUnpaid() const;  // there is a record, and its result has not been collected
  Json Outcome() const;   // as the crowns stand
  void ForgetResult();
  void OfferResult();
  void ShowPopup(bool fromGameButton);

  Json thisEventData;  // the saved record; null for who came too late
  int _membershipCrowns = 0;
  int lastKnownCrowns = 0;
  bool hasInit = false, hasInitLevel = false;
  int aiMinScore = 375, aiMaxScore = 500;  // the latter is never reached
  PrizeTable eventCoinRewards{
      {{"0", 10}, {"100", 25}, {"250", 50}, {"500", 100}, {"750", 250}, {"1000", 500}}};
  PrizeTable eventAppleRewards{
      {{"0", 3}, {"100", 5}, {"250", 10}, {"500", 25}, {"750", 70}, {"1000", 140}}};
};
