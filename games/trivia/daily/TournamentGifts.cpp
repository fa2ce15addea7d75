// What tournaments hand out in the trivia game: a gift box of expert cards.

#include "games/trivia/Quizline.h"
#include "games/trivia/daily/QZRGiftRewardManager.h"
#include "games/trivia/daily/QZRGiftRewardPopup.h"
#include "games/trivia/experts/QZRExpertsController.h"
#include "social/tournaments/TournamentCards.h"

#include <algorithm>

using enum GiftRewardSource;

namespace {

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
