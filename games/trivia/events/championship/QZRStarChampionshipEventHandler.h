#pragma once
// The Star Championship: every star won fills a bar of up to four tiers. A tier pays its gems with
// the stars that reach it, which may still lie in a closed chest, and is shown after the quiz's own
// rewards; the top one ends the event for the player.

#include "games/trivia/econ/QuizTerms.h"
#include "games/trivia/events/QZRCycleEventHandler.h"
#include "games/trivia/events/QZREventProgression.h"

#include <span>

struct QZRStarChampionshipPopupUIParam;

class StarChampionshipEventProgress : public QZREventProgression {
 public:
  static constexpr std::string_view KEY_STARS = "stars", KEY_REWARDED = "rewarded",
                                    KEY_TIER_DUE = "tier_due";

  int eventID = 0;  // of the run
  int Stars = 0;
  bool Rewarded = false;   // by the top tier
  bool IsTierDue = false;  // the current one has not paid yet

  std::string_view PREF_EVENT_PROG() const override { return "star_champ_evt_prg"; }
};

class QZRStarChampionshipEventHandler : public QZRCycleEventHandler {
 public:
  static constexpr std::string_view STAR_CHAMPIONSHIP_EVENT_ID = "StarChampionship";
  static constexpr std::string_view EVENT_TRACKING_ID = "Star Championship Event";
  static constexpr std::string_view STAR_CHAMPIONSHIP_EVENT_NAME = "STAR CHAMPIONSHIP";
  static constexpr size_t kMostTiers = 4;  // the bar has no more
  static inline Ref<QZRStarChampionshipEventHandler> Instance;
  static const std::vector<StarChampionshipTier>& EventEcon();  // begins with the tier of 0 stars

  StarChampionshipEventProgress eventProgress;

  StarChampionshipTier GetCurrentTier() const;
  StarChampionshipTier GetNextTier() const;  // at the top, that one
  float GetProgressBarValue(std::span<const float> definedDivisions) const;
  std::string GetEventProgressText() { return GetProgressBar()->text; }
  void ShowStarChampionshipProgressPopup();

  bool SupportsGoldenApples() override { return true; }
  void OnAppleAwarded(int earnedAmount) override;
  WonPrize Owes() override;
  bool HasStake() override { return gemsToShow_ > 0; }
  void OnLevelCompleteRewardAnimFinished() override;
  void MarkEventRewarded() override;
  bool EventCompleted() override;
  bool IsChallengeCompleted() override;

  std::string GetMainMenuButtonText() override;
  std::optional<EventProgress> GetProgressBar() override;
  void LoadEventListItemContent(MoldkitsFromFolder& loader) override;

 private:
  QZREventProgression& progress() override { return eventProgress; }
  void ClearProgress() override { eventProgress = {}; }
  void FollowData() override;
  void ShowEventWindow() override { ShowStarChampionshipProgressPopup(); }

  static void ParseEcon(const EventData& economy);
  void ParseServerProgress(const EventData& progress);
  void CountStars(int earnedAmount);
  void PayTier();
  void ShowStarChampionshipRewardPopup();
  void FillBar(QZRStarChampionshipPopupUIParam& param) const;

  Action onLevelCompleteRewardAnimFinished;
  int gemsToShow_ = 0;  // paid, but not yet seen
};
