/*
 * Shows the old rank, swaps it for the new one and lets the coins fly when the player collects.
 * Init fills in the texts, RaiseRank runs when the popup is enabled, and CollectReward ends it.
 * Nothing is paid here.
 */
#include "games/trivia/categories/QZRCategoryRankPopup.h"

#include "app/App.h"
#include "app/player/Player.h"
#include "common/Localization.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "ui/audio/Play.h"

DESCRIBE(QZRCategoryRankPopup, Popup) {
  REQUIRED(categoryIcon, rankText, descriptionText, rewardText, collectButton, coinsAnim);
}

void QZRCategoryRankPopup::Init(SpriteRef categorySp, int rank, int nextProgressGoal, int reward) {
  currentRank = rank;
  rewardAmount = reward;
  categoryIcon->SetSprite(categorySp);
  rankText->SetText(ToText(rank));
  descriptionText->SetText(
      nextProgressGoal == 0
          ? Localization::Localize("congratulations", "Congratulations!")
          : Format(Localization::Localize("trv_category_increase",
                                          "Next Increase In:\n{0} Correct Answers"),
                   nextProgressGoal));
  rewardText->SetText(ToText(reward));
  collectButton->SetInteractable(true);
  collectButton->clicked.Set(this, &QZRCategoryRankPopup::CollectReward);
}

Routine QZRCategoryRankPopup::RaiseRank() {
  // Leaves Init time to set the amounts, even if the popup is enabled before ShowNext has returned
  // it.
  co_await NextFrame();
  // The balance already includes the reward: with 1200 credits and a reward of 200 the counter
  // starts at 1000, and the gain brings it to the true 1200.
  coinsAnim->Set(App::Player()->credits() - rewardAmount);
  co_await Tween::Alpha(rankText->object(), 0, 0.5f);
  co_await Seconds(0.5);
  rankText->SetText(ToText(currentRank + 1));
  PlaySound("QZRRankUp");
  // Neither is awaited, so the new rank fades in while it bounces.
  Tween::Alpha(rankText->object(), 1, 0.5f);
  Tween::PunchScale(rankText->object()->parent(), {0.25f, 0.25f}, 0.5f, 1);
}

void QZRCategoryRankPopup::CollectReward() {
  // Disabled first, so a second tap cannot start the gain again. Close is handed to the animation,
  // not called here, so the coins can still be seen.
  collectButton->SetInteractable(false);
  coinsAnim->PlayGain(rewardAmount, {this, &QZRCategoryRankPopup::Close}, rewardText->object());
}
