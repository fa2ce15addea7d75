#pragma once
// The progressive sale: one package of coins and gems, of which more comes free with each tier of
// won quizzes. It is hidden until the first tier, and over with the purchase.

#include "app/player/EventProgression.h"
#include "economy/purchases/Checkout.h"
#include "events/frame/WGEventHandler.h"
#include "events/frame/listeners/QuizListener.h"
#include "net/JsonDictionary.h"

class QZRProgressiveIAPHandler : public WGEventHandler, public QuizListener {
 public:
  static constexpr std::string_view EVENT_ID = "ProgressiveIapSale";
  static constexpr std::string_view BONUS_MULTIPLIER = "BonusMulti";
  static constexpr std::string_view packagePrefix = "quizline_progressive_sale_";
  static constexpr int kTopTier = 3;
  static inline Ref<QZRProgressiveIAPHandler> Instance;

  const std::vector<int>& getLevelReq() const { return levelRq; }  // Nothing calls this yet.
  int playerProgress = 0;
  bool purchased = false;
  int getPlayerProgress() const { return playerProgress; }
  int allLevels() const;

  // ---- after so many quizzes ----
  int GetCurrentTier(int progress) const;
  int GetCurrentTierProgress(int progress) const;
  int GetCurrentTierRequirement(int progress) const;

  // ---- the package of a tier; below 0: of the player's ----
  std::optional<JsonDictionary> GetCurrentJsonDictionary(int tier = -1) const;
  int PercentFree(int tier = -1) const;
  std::optional<PurchaseModel> GetCurrentPurchaseModel() const;
  void TryPurchase(TrackerPurchasePoints purchasePoint, Object* asker,
                   Checkout::Then OnPurchaseAttemptResult) const;
  static void MarkPurchased(const PurchaseModel& purchase);  // also while no handler lives

  void Init(const EventRecord& record) override;
  bool IsEventValid() override { return !levelRq.empty(); }
  bool IsEventHidden() override { return purchased || !GetCurrentJsonDictionary(); }
  bool EventCompleted() override { return purchased; }
  void OnCategoryComplete() override;
  void OnLevelCompleteRewardAnimFinished() override;

  void OnMainMenuButtonPressed(bool) override;
  std::string GetGameButtonText() override;
  std::string GetMainMenuButtonText() override { return GetGameButtonText(); }
  std::string EventContentItemButtonText() override;

 private:
  void ParseEventData();

  std::vector<int> levelRq;  // quizzes from the tier before
  bool stepToShow_ = false;
  OwnProgression kept_{*this, {EVENT_ID}};
};
