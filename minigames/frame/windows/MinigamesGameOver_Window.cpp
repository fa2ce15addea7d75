#include "minigames/frame/windows/MinigamesGameOver_Window.h"

#include "app/App.h"
#include "app/player/Player.h"
#include "common/AmountText.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "economy/store/WGStoreProxy.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/graphics/Label.h"
#include "minigames/frame/MinigameManager.h"
#include "minigames/frame/hud/MinigameHud.h"
#include "minigames/frame/ranks/RankWidgets.h"
#include "minigames/frame/windows/MinigamesUIController.h"

namespace KVQ::Minigames {

using This = MinigamesGameOver_Window;
static const auto described =
    Describe<This, Component>("MinigamesGameOver_Window")
        .Required("nextRankSlider", &This::nextRankSlider)
        .Required("checkpointsText", &This::checkpointsText)
        .Required("collectRewardButton", &This::collectRewardButton)
        .Required("homeButton", &This::homeButton)
        .Required("restartButton", &This::restartButton)
        .Required("storeButton", &This::storeButton)
        .Required("rewardButtonText", &This::rewardButtonText)
        .Required("coinsAnimControl", &This::coinsAnimControl)
        .Required("mainRankDisplay", &This::mainRankDisplay)
        .Required("mainRankDisplayContainer", &This::mainRankDisplayContainer)
        .Required("rankText", &This::rankText);

static MinigameManager& Session() {
  return *MinigameManager::Instance();
}

void This::OnStart() {
  collectRewardButton->clicked.Add(this, &This::OnClick_RewardButton);
  restartButton->clicked.Add(this, &This::OnClick_RestartButton);
  homeButton->clicked.Add(this, &This::OnClick_HomeButton);
  storeButton->clicked.Add(this, &This::OnClick_StoreButton);
}

void This::OnEnabled() {
  if (!MinigameManager::Instance()) return;
  const MinigameLevelRank& rank = Session().GetCurrentRank();
  const MinigamePlayerData& player = Session().currentPlayerData;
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

void This::ShowButtons() const {
  const bool owes = Session().UnpaidReward() > 0;
  collectRewardButton->SetInteractable(owes);
  restartButton->SetInteractable(!owes);
  homeButton->SetInteractable(!owes);
}

bool This::IsLeft() const {
  return Get<KVQWindow>()->leaving() || Session().leaving();
}

void This::OnClick_RewardButton() {
  MinigameManager& session = Session();
  const Decimal reward = session.UnpaidReward();
  if (reward <= 0) return;
  App::Player()->AddCredits(reward, Format("MG {0} REWARD", session.CurrentMinigameName()));
  session.currentPlayerData.checkpointsReached = 0;
  session.SaveCurrentPlayerData();
  const Decimal balance = App::Player()->credits();
  coinsAnimControl->Play(balance - reward, balance);
  ShowButtons();
}

void This::OnClick_RestartButton() {
  if (IsLeft()) return;
  KVQWindow::CloseWindow(object());
  Session().HandleGameRestart();
}

void This::OnClick_HomeButton() {
  if (!IsLeft()) Session().HandleHomeClicked(false);
}

void This::OnClick_StoreButton() {
  if (IsLeft()) return;
  const auto comeBack = [] {
    if (auto* const windows = MinigamesWindowManager::Instance())
      windows->ShowPanelryMonolith<This>(true);
  };
  WGStoreProxy::Open(TrackerPurchasePoints::Minigames_Game_Over,
                     {.showNext = true, .onClose = comeBack});
  KVQWindow::CloseWindow(object());
}

}  // namespace KVQ::Minigames
