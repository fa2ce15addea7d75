// Who else hands out the trivia game's gift boxes: the end of a chapter, and tournaments.

#include "games/trivia/completion/QuizEndHooks.h"
#include "games/trivia/daily/QZRGiftRewardManager.h"
#include "games/trivia/daily/QZRGiftRewardPopup.h"
#include "games/trivia/experts/QZRExpertsController.h"
#include "games/trivia/round/QuizHooks.h"
#include "social/tournaments/TournamentCards.h"

#include <algorithm>

using enum GiftRewardSource;

namespace {

const Answer chapter(kTrivia, QuizEndHooks::Get().openChapterGift, [](Action taken, Action back) {
  QZRGiftRewardPopup* const popup = QZRGiftRewardPopup::Offer(ChapterReward, back);
  if (!popup) return back();
  popup->OnGiftBoxOpened.Add(taken);
});

const Answer owned(kTrivia, QuizEndHooks::Get().expertsUnlocked, [] {
  const auto* const experts = QZRExpertsController::Instance();
  return experts ? static_cast<int>(experts->getProgress().size()) : 0;
});

struct ExpertCards : TournamentCards {
  Gift Give(int cards) const override {
    bool ready = false;
    return QZRGiftRewardManager::Instance().GetRewards(Tournaments, ready, cards);
  }

  // The cards may have been given before a restart, so it asks anew whether one of theirs is ready.
  void Show(const Gift& given) const override {
    const bool ready = std::ranges::any_of(given, [](const QZRDailyBonusRewardContainer& card) {
      return card.expertRewards &&
             QZRExpertsController::Instance()->IsReadyToUpgrade(*card.expertRewards);
    });
    QZRGiftRewardPopup::Show(given, Tournaments, ready);
  }
} const expertCards;

const Answer tournaments(kTrivia, TournamentCards::Provider(),
                         []() -> const TournamentCards* { return &expertCards; });

}  // namespace
