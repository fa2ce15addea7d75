#include "events/leaderboard/WGLeaderboardCompletePopup.h"

#include "app/App.h"
#include "app/econ/GameEcon.h"
#include "app/player/Player.h"
#include "common/AmountText.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "events/frame/kit/EventSound.h"
#include "events/frame/kit/EventWindow.h"
#include "events/leaderboard/LeaderboardEventHandler.h"
#include "social/contests/ContestText.h"

using This = WGLeaderboardCompletePopup;
using Handler = LeaderboardEventHandler;
static const auto described = Describe<This, Component>("WGLeaderboardCompletePopup")
                                  .Required("winner_section", &This::winner_section)
                                  .Required("rank_group", &This::rank_group)
                                  .Required("winner_rank", &This::winner_rank)
                                  .Required("winner_rank_suffix", &This::winner_rank_suffix)
                                  .Required("winner_reward", &This::winner_reward)
                                  .Required("collect_button", &This::collect_button)
                                  .Required("coinAnim", &This::coinAnim)
                                  .Required("gemAnim", &This::gemAnim)
                                  .Required("loser_section", &This::loser_section)
                                  .Required("loser_rank", &This::loser_rank)
                                  .Required("continue_button", &This::continue_button);

void This::OnEnabled() {
  for (SceneObject* const part : {winner_section.get(), rank_group.get(), loser_section.get()})
    part->SetActive(false);
  if (!Handler::Instance) return;  // the window closes by itself
  playerRank = Handler::Instance->playerInfo.rank();
  playerReward = Handler::Instance->GetCurrentRewardAmount();
  playerReward > 0 ? SetupWinnerSection() : SetupLoserSection();
}

void This::SetupLoserSection() {
  loser_rank->SetText(playerRank < 1 ? "" : Concat(playerRank, "+"));
  continue_button->clicked.AddOnce(this, &This::ClosePopup);
  loser_section->SetActive(true);
}

void This::SetupWinnerSection() {
  ContestText::ShowPlace(playerRank, *winner_rank, *winner_rank_suffix);
  winner_reward->SetText(AmountText(playerReward));
  collect_button->clicked.AddOnce(
      this, Handler::EventRewardsGems() ? &This::PlayGemAnim : &This::PlayCoinAnim);
  winner_section->SetActive(true);
  rank_group->SetActive(true);
  PlayEventSound("GoalReached");
}

int This::Collect() {
  collect_button->clicked.Remove(this);
  collect_button->SetInteractable(false);
  const int paid = Handler::Instance ? Handler::Instance->CollectReward() : 0;
  if (paid == 0) ClosePopup();
  return paid;
}

void This::PlayGemAnim() {
  if (const int gems = Collect())
    gemAnim->PlayGain(gems, {this, &This::OnCoinAnimFinished}, winner_reward->object()->parent());
}

void This::PlayCoinAnim() {
  const int coins = Collect();
  if (coins == 0) return;
  const Decimal balance = App::Player()->credits();
  coinAnim->OnCompleteCallback = {this, &This::OnCoinAnimFinished};
  coinAnim->SetCoinStartPosition(winner_reward->object()->parent()->worldPosition());
  coinAnim->Play(balance - coins, balance);
}

void This::ClosePopup() {
  if (Handler* const handler = Handler::Instance) {
    handler->CollectReward();  // without a prize this only marks the event
    handler->UpdateProgress();
  }
  Get<EventWindow>()->Close();
}
