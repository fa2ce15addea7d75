#pragma once
// Crazy Categories: one category of each offer pays the stars of its quiz a second time. The bonus
// is won with the quiz's own reward, and paid a moment later.

#include "events/frame/WGEventHandler.h"

#include <optional>

class QZRLevelComplete;
class QZRQuizProgress;

class QZRCrazyCategoriesEventHandler : public WGEventHandler {
 public:
  static constexpr std::string_view EVENT_ID = "CrazyCategories";
  static constexpr std::string_view EVENT_TRACKING_ID = "Crazy Categories Event";
  static inline Ref<QZRCrazyCategoriesEventHandler> Instance;

  std::string bonusCategory;
  int multiplier = 2;

  const EventRecord& getEvent() const { return myEvent; }                // Nothing calls this yet.
  const std::string& getBonusCategory() const { return bonusCategory; }  // Nothing calls this yet.
  std::string Description() const;
  static void RollBonusCategory(const std::vector<std::string>& chosenCategories);
  static void OnOfferShown(const std::vector<std::string>& names, bool isNew);
  // Empty until it is rolled, none while the event does not run.
  static std::optional<std::string> MarkedCategory();
  static bool BonusStarsEligable();
  static int bonusStars(int stars) { return stars; }
  static void OweBonus(QZRQuizProgress& paid);
  static void PayBonus();
  static std::string Title();
  static void AddRow(QZRLevelComplete& screen);

  void Init(const EventRecord& record) override;
  void OnGameSceneBegan() override;
  void OnLevelCompleteRewarded() override { PayBonus(); }
  void OnMainMenuButtonPressed(bool) override;
  std::string GetEventDisplayName() override { return Title(); }
};
