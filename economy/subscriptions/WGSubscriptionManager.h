#pragma once
// The golden and the silver ticket, as features see them: whether the player has one, what it
// gives and costs. Screens buy a ticket and collect its daily reward through here. It is there from
// the start of the app.

#include "app/KestrelSingleton.h"
#include "app/SceneType.h"
#include "economy/catalogue/SubScriptionType.h"
#include "engine/data/DateTime.h"
#include "net/tracking/TrackerPurchasePoints.h"

struct PurchaseResult;

class WGSubscriptionManager : public KestrelSingleton<WGSubscriptionManager> {
 public:
  enum class collectResultStatus { success, no_response, no_success, local_not_ready, no_sub_data };
  static constexpr std::string_view golden_ticket_purchased = "gt_purchased";
  static constexpr std::string_view silver_ticket_purchased = "st_purchased";

  // ---- what the player has ----
  bool hasSubscription(SubScriptionType kind) const;
  bool hasAnySubscription() const;
  bool silverTicketUnlocked() const;
  bool isOffered(SubScriptionType kind) const;  // he could have it, and has not
  // Ever, on this device.
  static bool HasSubscribedGoldenTicket();
  static bool HasSubscribedSilverTicket();
  static void SetHasSubscribed(SubScriptionType kind, bool subscribed);
  // Nothing calls this yet. Of an active one.
  DateTime getSubscriptionStartTime(SubScriptionType kind) const;

  // ---- what a ticket gives ----
  int promoDailyCoinsAmount(SubScriptionType kind) const;  // gems, in games that say so
  std::string pointMultiplier() const;                     // "2"
  std::string pointXMoreMultiplier() const;                // in percent: "100"
  static float GetPointMultiplier();                       // 0 without an active golden ticket
  // Nothing calls this yet.
  static int GetAdditionalPoints(int basePoints);  // the golden currency that it adds

  // ---- buying ----
  static bool WillGetFreeTrial();  // for both
  static bool WillGetFreeTrial_Golden();
  static bool WillGetFreeTrial_Silver();
  int freeTrialDaysCount(SubScriptionType kind) const;
  std::string GetPromoCostForPackage(SubScriptionType kind) const;    // of a week
  static float GetInitialPriceForPackage(SubScriptionType kind);      // 0: none of its own
  std::string GetInitialCostForPackage(SubScriptionType kind) const;  // Nothing calls this yet.
  static TrackerPurchasePoints& subEntryPoint;  // set it before a ticket is offered
  void TryPurchase(SubScriptionType kind, Object* asker);
  Event<const PurchaseResult&> purchaseResult;  // once for each try; shows no message

  // ---- the day's reward ----
  bool canCollectSubscription(SubScriptionType kind) const;
  // Midnight of UTC by the server, told by this device's clock.
  DateTime getNextCollectTime(SubScriptionType kind) const;
  void UITryCollect(SubScriptionType kind);
  Event<bool, collectResultStatus> onCollectAttemptResult;  // after the reward is given
  void HandleCollectionResponse(const Json& answer);
  void CollectSub_Gold();
  void CollectSub_Silver();

 private:
  void InitKestrelSingleton() override;
  void GiveDailyReward(SubScriptionType kind);
  void OnLostCollectFound(SubScriptionType kind);
  void NoteActiveTickets();
  void OnSceneChanged(SceneType scene);
};
