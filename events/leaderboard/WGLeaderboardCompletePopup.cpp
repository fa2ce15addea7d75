/*
 * Shows the final result in one of two sections, chosen by whether the player's tier pays
 * anything. A press on the collect button pays first and then plays the gem or coin animation,
 * whose end closes the window; the continue button closes it directly. Both routes meet in
 * ClosePopup, which marks the event and updates its progress before the window goes.
 */
#include "events/leaderboard/WGLeaderboardCompletePopup.h"

#include "app/player/Deeds.h"
#include "common/AmountText.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "events/leaderboard/LeaderboardEventHandler.h"
#include "social/contests/ContestText.h"
#include "ui/audio/Play.h"

DESCRIBE(WGLeaderboardCompletePopup, EventPopup) {
  REQUIRED(winner_section, rank_group, winner_rank, winner_rank_suffix, winner_reward,
           collect_button, coinAnim, gemAnim, loser_section, loser_rank, continue_button);
}

void WGLeaderboardCompletePopup::OnEnabled() {
  for (SceneObject* const part : {winner_section.get(), rank_group.get(), loser_section.get()})
    part->SetActive(false);
  if (!LeaderboardEventHandler::Instance) return;  // the window closes by itself
  // Rank and reward are kept from the opening on, so the text doesn't follow later changes in the
  // handler. What is paid comes from CollectReward, not from here.
  playerRank = LeaderboardEventHandler::Instance->playerInfo.rank();
  playerReward = LeaderboardEventHandler::Instance->GetCurrentRewardAmount();
  playerReward > 0 ? SetupWinnerSection() : SetupLoserSection();
}

void WGLeaderboardCompletePopup::SetupLoserSection() {
  // Rank 250 reads "250+"; the -1 of an unknown rank leaves the text empty.
  loser_rank->SetText(playerRank < 1 ? "" : Concat(playerRank, "+"));
  continue_button->clicked.AddOnce(this, &WGLeaderboardCompletePopup::ClosePopup);
  loser_section->SetActive(true);
}

void WGLeaderboardCompletePopup::SetupWinnerSection() {
  ContestText::ShowPlace(playerRank, *winner_rank, *winner_rank_suffix);
  winner_reward->SetText(AmountText(playerReward));
  collect_button->clicked.AddOnce(this, LeaderboardEventHandler::EventRewardsGems()
                                            ? &WGLeaderboardCompletePopup::PlayGemAnim
                                            : &WGLeaderboardCompletePopup::PlayCoinAnim);
  winner_section->SetActive(true);
  rank_group->SetActive(true);
  PlaySound("GoalReached");
}

int WGLeaderboardCompletePopup::Collect() {
  // The button is disarmed before anything is paid, so a second tap can't start another animation.
  collect_button->clicked.Remove(this);
  collect_button->SetInteractable(false);
  const int paid =
      LeaderboardEventHandler::Instance ? LeaderboardEventHandler::Instance->CollectReward() : 0;
  // With nothing paid there is no animation to wait for: the window closes here, and the 0 makes
  // the callers skip PlayGain.
  if (paid == 0) ClosePopup();
  window().Hold(paid > 0);  // until it has flown
  return paid;
}

void WGLeaderboardCompletePopup::PlayGemAnim() {
  if (const int gems = Collect())
    gemAnim->PlayGain(gems, {this, &WGLeaderboardCompletePopup::OnCoinAnimFinished},
                      winner_reward->object()->parent());
}

void WGLeaderboardCompletePopup::PlayCoinAnim() {
  if (const int coins = Collect())
    coinAnim->PlayGain(coins, {this, &WGLeaderboardCompletePopup::OnCoinAnimFinished},
                       winner_reward->object()->parent());
}

void WGLeaderboardCompletePopup::ClosePopup() {
  // It needs a name to live until the end of the function and so span the collecting, the update
  // and the closing; a temporary would be gone at once.
  const Deeds::TimePasses readingIsNoDeed;
  if (LeaderboardEventHandler* const handler = LeaderboardEventHandler::Instance) {
    handler->CollectReward();  // without a prize this only marks the event
    // This follows the marking, so that EventCompleted, which reads rewarded(), already counts the
    // event as done.
    handler->UpdateProgress();
  }
  window().Close();
}
