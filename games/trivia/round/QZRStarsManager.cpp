/*
 * Credits stars to the player, adds the loyalty bonus and tells listeners and tracking. AwardStar
 * does the whole of it, while WithBonus only computes the total, so QuizReward::Count can use it
 * before anything is paid.
 */
#include "games/trivia/round/QZRStarsManager.h"

#include "app/App.h"
#include "app/SceneManagers.h"
#include "app/player/Player.h"
#include "economy/golden/VazezeZudozaZuvivir.h"
#include "economy/store/loyalty/WGBonusRewardsHandler.h"
#include "engine/scene/World.h"
#include "games/trivia/Quizline.h"

DESCRIBE(QZRStarsManager, Component) {}
static const GameManager<QZRStarsManager> starsManager(kTrivia, "QZRStarsManager", 41);

Event<int>& QZRStarsManager::OnStarAwarded = PerWorld();

// Without a running loyalty handler the amount comes back unchanged.
int QZRStarsManager::WithBonus(int earnedAmount) {
  const WGBonusRewardsHandler* const loyalty = WGBonusRewardsHandler::Running();
  return earnedAmount + (loyalty ? loyalty->GetBonusStars(earnedAmount).ToInt() : 0);
}

void QZRStarsManager::AwardStar(int earnedAmount, std::string_view source,
                                std::string_view subSource, Json additionalParam) {
  additionalParam.Set("Base Award", earnedAmount);
  const int total = WithBonus(earnedAmount);
  // Splits the total for tracking: a base of 10 with a bonus of 2 credits 12 and reports 10 and 2.
  if (total != earnedAmount) additionalParam.Set("Bonus Level Bonus", total - earnedAmount);

  Player& player = *App::Player();
  // The balance is set before the event fires, so listeners that read it see the new stars.
  player.SetStars(player.stars() + total);
  OnStarAwarded(total);
  VazezeZudozaZuvivir::OnAppleAwarded(0);  // what has waited for them may come
  if (!source.empty())
    player.TrackNonCoinReward(source, subSource, "Stars", ToText(total), additionalParam);
}
