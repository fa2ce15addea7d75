#pragma once
// You Betcha: before the question that would win a quiz the player may bet coins on answering it.
// Who lets some levels pass without a bet is not asked again. A stake stays in its quiz, also when
// that is broken off and goes on after a restart. When the event ends before it, it comes back.

#include "app/player/EventProgression.h"
#include "events/frame/WGEventHandler.h"
#include "events/frame/listeners/QuizListener.h"

class QZRLevelComplete;

class QZRYouBetchaEventHandler : public WGEventHandler, public QuizListener {
 public:
  static constexpr std::string_view YOU_BETCHA_ID = "YouBetcha";
  static inline Ref<QZRYouBetchaEventHandler> Instance;

  bool hasPromptedEvent = false;
  bool hasActiveBet = false;
  int stake = 0;      // of an open bet, as it is kept
  std::string betIn;  // the language of its quiz
  int betAmount = 0;
  float rewardMulti = 0;         // what a won bet pays on top of itself, as a share of it
  int consecPopupDismissal = 0;  // levels after the last bet in which another is offered
  int lastLevelBetAt = 0;
  int lastLevelAwardedAt = 0;

  int betReward() const;
  std::string multiplierText() const;  // "2", "2.5"
  bool shouldShowPopup() const;
  bool TryPlaceBet();  // false: too few coins
  bool TryRewardBet();
  void ResetEventProgress();
  static void RefundOpenBet();
  void AddRow(QZRLevelComplete& screen, bool animate) const;

  void Init(const EventRecord& record) override;
  void OnEventEnded() override { RefundOpenBet(); }
  ProgressStamp LastProgress() override { return {"youBet_prog_ts"}; }
  bool HasStake() override { return (hasActiveBet && InItsQuiz()) || IsWonHere(); }

  void OnGameSceneBegan() override;
  void OnMainMenuButtonPressed(bool) override;
  WGWindow* showPreQuestionWindow(QZRQuizProgress& quiz) override;
  void OnLevelComplete(int levelsProgressed) override;
  void OnCategoryComplete() override {
    if (InItsQuiz()) TryRewardBet();
  }
  void OnCategorySelected(QZRCategorySelectionInfo&) override;

 private:
  void ParseEventData();
  void SaveData();
  void LoseBet();
  bool InItsQuiz() const;
  bool IsWonHere() const;  // in the quiz that is still on the screen, and so in its sum

  OwnProgression kept_{*this, {YOU_BETCHA_ID}};
  std::weak_ptr<QZRQuizProgress> wonIn_;
};
