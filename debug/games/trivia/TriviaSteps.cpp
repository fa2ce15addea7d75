// The trivia game's part in the shared pages: its stars, and its own notification.

#include "debug/pages/DebugOptions_Player.h"
#include "debug/panel/QaPanel_Instantiator.h"
#include "economy/golden/VazezeZudozaZuvivir.h"
#include "games/trivia/bank/QZRDataParser.h"
#include "games/trivia/round/QZRStarsManager.h"

static constexpr Games kTrivia{GameId::Quizline};

static const Answer stars(kTrivia, DebugOptions_Player::hooks().creditApples, [](int amount) {
  QZRStarsManager::AwardStar(amount, "HACKS");
  VazezeZudozaZuvivir::OnAppleAwarded(QZRStarsManager::WithBonus(amount));
});

static const Step extraLife(kTrivia, QaPanel_Instantiator::SendsAllNotifications(), 0, [] {
  if (QZRDataParser::Instance()) QZRDataParser::Progress().Hack_SendExtraLifeNotif();
});
