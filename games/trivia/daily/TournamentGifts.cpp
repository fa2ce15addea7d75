// What tournaments hand out in the trivia game: a gift box of expert cards.

#include "games/trivia/Quizline.h"
#include "games/trivia/daily/QZRGiftRewardManager.h"
#include "games/trivia/daily/QZRGiftRewardPopup.h"
#include "social/tournaments/TournamentCards.h"

using enum GiftRewardSource;

namespace {

struct ExpertCards : TournamentCards {
  Gift Give(int cards) const override {
    bool ready = false;
    return QZRGiftRewardManager::Instance().GetRewards(Tournaments, ready, cards);
  }

  void Show(const Gift& given) const override { QZRGiftRewardPopup::Show(given, Tournaments); }
} const expertCards;

const Answer tournaments(kTrivia, TournamentCards::Provider(),
                         []() -> const TournamentCards* { return &expertCards; });

}  // namespace
