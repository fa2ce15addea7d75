#pragma once
// The VIP party: any purchase makes the player a VIP until it ends, and a VIP gets coins on top of
// each chapter's reward; also of the one whose card led to the store. The server has the last word
// on who is one.

#include "app/player/EventProgression.h"
#include "events/frame/WGEventHandler.h"
#include "events/frame/kit/EventReward.h"
#include "net/tracking/TrackerPurchasePoints.h"

struct VIPPartyEventInfo {
  int timestamp = 0;                                            // of the run
  GameEventRewardType rewardType = GameEventRewardType::Coins;  // as named; coins are paid
  Decimal reward = 25;
  bool isVIP = false;
};

class VIPPartyEventHandler : public WGEventHandler {
 public:
  static constexpr std::string_view VIP_PARTY_EVENT_ID = "VipParty";
  static inline Ref<VIPPartyEventHandler> Instance;

  const VIPPartyEventInfo& GetEventInfo() const { return eventInfo; }
  bool IsEventEnded() { return IsEventExpired(); }  // Nothing calls this yet.
  std::string GetEventRemainingTime();
  void UpdateProgressionToServer();
  void OnAnimFinished_StorePurchaseOnChapterComplete();
  static void ShowVipPartyEventInfoPopup();
  static void TrackPurchase(TrackerPurchasePoints point) { PurchasePoint::current = point; }

  void Init(const EventRecord& event) override;
  void OnDataUpdated(const EventRecord& event) override { ParseEventData(*event); }
  void LoadEventListItemContent(MoldkitsFromFolder& loader) override;
  void OnMainMenuButtonPressed(bool online) override;
  void OnGameButtonPressed(bool online) override;
  void OnLevelComplete(int) override { UpdateProgressionToServer(); }
  void OnPurchaseCompleted(const PurchaseModel& purchase) override;

 private:
  void ParseEventData(const GameEventV2& event);

  VIPPartyEventInfo eventInfo;
  OwnProgression kept_{*this, {"vip_party_state"}};  // is there for a VIP
};
