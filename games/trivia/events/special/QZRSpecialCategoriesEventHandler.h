#pragma once
// Special Categories: a run of quizzes in a subcategory that only this event has, with levels of
// their own and gems at some of them. It is over for who has reached the last. English only.

#include "app/player/EventProgression.h"
#include "events/frame/WGEventHandler.h"
#include "events/frame/listeners/QuizListener.h"

#include <map>

class QZRSpecialCategoriesEventHandler : public WGEventHandler, public QuizListener {
 public:
  static constexpr std::string_view SPECIAL_CATEGORIES_EVENT_ID = "SpecialCategories";
  static constexpr std::string_view EVENT_TRACKING_ID = "Special Categories";
  static inline Ref<QZRSpecialCategoriesEventHandler> Instance;
  using Table = std::vector<std::pair<int, int>>;  // in the order of the data

  const std::string& getEventCategory() const { return eventCatergory; }
  static std::string_view GetEventPrimaryCategory();
  QZRCategorySelectionInfo GetEventSubCategory() const;
  int quizProgress = 0;  // won levels
  int lastCollectedReward = 0;
  int getQuizProgress() const { return quizProgress; }
  const Table& getTierRewards() const { return tierRewards; }
  int lastTier() const;  // the levels that it takes
  int nextTier() const;

  int GetQuizLength() const;
  int GetQuestionDifficulty(int quizProgressIndex) const;
  int getCurrentReward() const;  // of the tier that has just been reached; else 0
  void CollectReward();          // of all tiers that are reached and not paid

  static bool HasNextLevel() {
    return Instance && !Instance->EventCompleted() && !Instance->IsEventExpired();
  }

  void Init(const EventRecord& record) override;
  void TakeStep(int tier) override;
  bool IsEventValid() override;
  bool IsEventHidden() override { return EventCompleted(); }
  bool EventCompleted() override { return quizProgress > 0 && quizProgress >= lastTier(); }
  bool IsRewardReadyToCollect() override;
  bool HasStake() override;  // a quiz's entry fee
  int getPriorityWeight() override { return 1; }

  std::shared_ptr<QZRQuizProgress> GetCustomQuizLevel(QZRSubCategoryData& data) override;
  void OnCategoryComplete() override;
  void AppendGemSpentTracking(Json& data) override;

  void OnMainMenuButtonPressed(bool) override;
  std::string GetEventDisplayName() override;
  std::string GetMainMenuButtonText() override;
  std::string GetGameButtonText() override { return "SPECIAL CATEGORIES"; }
  SpriteRef GetEventIcon() override;
  void LoadEventListItemContent(MoldkitsFromFolder& loader) override;

 private:
  void ParseEventData();
  bool IsDue(int tier) const { return tier > lastCollectedReward && tier <= quizProgress; }

  Table tierRewards;                                 // won levels: gems
  Table quizLength;                                  // questions: from so many won levels on
  std::map<int, std::vector<int>> quizDifficulties;  // questions: the difficulty of each
  std::string eventCatergory;
  OwnProgression kept_{*this, {SPECIAL_CATEGORIES_EVENT_ID}};
};
