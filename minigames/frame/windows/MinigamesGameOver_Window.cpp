/*
 * Shows how a finished session went and pays the reward it still owes. Enabling the window fills
 * in rank, progress and amount from the session's player data, and ShowButtons then offers either
 * the reward button or restart and home, not both. A click on the reward pays it, clears the count
 * of checkpoints, saves and refreshes the buttons. Restart, home and store ask IsLeft first, so a
 * click that arrives while the window or the session is already leaving has no effect.
 */
#include "minigames/frame/windows/MinigamesGameOver_Window.h"

#include "app/Rewards.h"
#include "app/player/Ledger.h"
#include "common/AmountText.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "economy/store/WGStoreProxy.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/graphics/Label.h"
#include "minigames/frame/MinigameManager.h"
#include "minigames/frame/hud/MinigameHud.h"
#include "minigames/frame/ranks/RankWidgets.h"
#include "ui/windows/KVQWindow.h"

namespace KVQ::Minigames {

DESCRIBE(MinigamesGameOver_Window, Component) {
  REQUIRED(nextRankSlider, checkpointsText, collectRewardButton, homeButton, restartButton,
           storeButton, rewardButtonText, coinsAnimControl, mainRankDisplay,
           mainRankDisplayContainer, rankText);
}

void MinigamesGameOver_Window::OnStart() {
  collectRewardButton->clicked.Add(this, &MinigamesGameOver_Window::OnClick_RewardButton);
  restartButton->clicked.Add(this, &MinigamesGameOver_Window::OnClick_RestartButton);
  homeButton->clicked.Add(this, &MinigamesGameOver_Window::OnClick_HomeButton);
  storeButton->clicked.Add(this, &MinigamesGameOver_Window::OnClick_StoreButton);
}

void MinigamesGameOver_Window::OnEnabled() {
  if (!MinigameManager::Instance()) return;
  const MinigameLevelRank& rank = Session().GetCurrentRank();
  const MinigamePlayerData& player = Session().currentPlayerData;
  // The scale runs to the last checkpoint of the rank: at level 10 with checkpoints 5, 10 and 20,
  // the slider gets the share of 10 in 20. The list must not be empty, since back() needs an
  // element.
  nextRankSlider->SetValue(ShareOf(player.checkpointLevel, rank.rankCheckpoints.back()));
  mainRankDisplay->DisplaySprite(rank);
  mainRankDisplayContainer->SetActive(rank.rankName != "None");
  rankText->SetText(
      Format("{0} {1}", rank.ShownName(),
             MinigamesUtils::RomanNumeralize(player.GetCheckpointsCompletedInRank())));
  checkpointsText->SetText(ToText(player.checkpointsReached));
  rewardButtonText->SetText(AmountText(Session().UnpaidReward()));
  ShowButtons();
  Session().TrackMinigameSessionEnd();
}

void MinigamesGameOver_Window::ShowButtons() const {
  const bool owes = Session().UnpaidReward() > 0;
  collectRewardButton->SetInteractable(owes);
  restartButton->SetInteractable(!owes);
  homeButton->SetInteractable(!owes);
}

bool MinigamesGameOver_Window::IsLeft() const {
  return Get<KVQWindow>()->leaving() || Session().leaving();
}

void MinigamesGameOver_Window::OnClick_RewardButton() {
  MinigameManager& session = Session();
  // Taken before the count is cleared below, because the payment and the animation both need the
  // amount.
  const Decimal reward = session.UnpaidReward();
  if (reward <= 0) return;
  {
    const Ledger::Once once(session.LoadMiniGameData(session.CurrentMinigameId()).reward);
    Rewards::Give("credits", reward, {session.RewardSource(session.CurrentMinigameName())});
  }
  // Cleared and saved after the payment, but before ShowButtons asks again what is owed.
  session.currentPlayerData.checkpointsReached = 0;
  session.SaveCurrentPlayerData();
  coinsAnimControl->PlayGain(reward);
  ShowButtons();
}

void MinigamesGameOver_Window::OnClick_RestartButton() {
  if (IsLeft()) return;
  // The window closes itself here, whereas the way home leaves that to the session.
  KVQWindow::CloseWindow(object());
  Session().HandleGameRestart();
}

void MinigamesGameOver_Window::OnClick_HomeButton() {
  if (!IsLeft()) Session().HandleHomeClicked(false);
}

void MinigamesGameOver_Window::OnClick_StoreButton() {
  if (!IsLeft()) WGStoreProxy::Open(TrackerPurchasePoints::Minigames_Game_Over, {.from = this});
}

}  // namespace KVQ::Minigames
