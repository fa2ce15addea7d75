#include "games/trivia/round/QZRStarsManager.h"

#include "app/App.h"
#include "app/Rewards.h"
#include "app/SceneManagers.h"
#include "app/player/Player.h"
#include "economy/golden/VazezeZudozaZuvivir.h"
#include "economy/store/loyalty/WGBonusRewardsHandler.h"
#include "engine/scene/World.h"
#include "games/trivia/Quizline.h"

DESCRIBE(QZRStarsManager, Component) {}
static const GameManager<QZRStarsManager> starsManager(kTrivia, "QZRStarsManager", 41);

static const Rewards::Kind stars(kTrivia, "stars",
                                 [](const Decimal& amount, const Rewards::Reason& reason) {
                                   QZRStarsManager::AwardStar(amount.ToInt(), reason.source,
                                                              reason.subSource, reason.facts);
                                 },
                                 {"won_golden", "{0} #currency_l", "{0} #currency_s"});

Event<int> QZRStarsManager::OnStarAwarded;
static const ResetWith resetStars([] { QZRStarsManager::OnStarAwarded.Clear(); });

void QZRStarsManager::AwardStar(int earnedAmount, std::string_view source,
                                std::string_view subSource, Json additionalParam) {
  additionalParam.Set("Base Award", earnedAmount);
  const WGBonusRewardsHandler* const loyalty = WGBonusRewardsHandler::Running();
  const int bonus = loyalty ? loyalty->GetBonusStars(earnedAmount).ToInt() : 0;
  if (bonus != 0) additionalParam.Set("Bonus Level Bonus", bonus);

  const int total = earnedAmount + bonus;
  Player& player = *App::Player();
  player.SetStars(player.stars() + total);
  OnStarAwarded(total);
  VazezeZudozaZuvivir::OnAppleAwarded(total);  // where clubs and events listen in every game
  if (!source.empty())
    player.TrackNonCoinReward(source, subSource, "Stars", ToText(total), additionalParam);
}
