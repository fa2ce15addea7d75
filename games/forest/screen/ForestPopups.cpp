#include "games/forest/screen/ForestPopups.h"

#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/CurrencyController.h"
#include "common/Localization.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "games/forest/model/GVQForestManager.h"
#include "games/forest/model/GVQPlayer.h"
#include "ui/windows/KVQWindow.h"

namespace Groveline {

using Chest = GVQForestRewardChestPopup;
static const auto popup = Describe<ForestPopup, Component>("Groveline.ForestPopup")
                              .Function("CloseWindow", &ForestPopup::CloseWindow);
static const auto forests = Describe<GVQForestInfoPopup, ForestPopup>("GVQForestInfoPopup");
static const auto streaks = Describe<GVQWordStreakInfoPopup, ForestPopup>("GVQWordStreakInfoPopup");
static const auto acorns = Describe<GVQAcornInfoPopup, ForestPopup>("GVQAcornInfoPopup")
                               .Required("unlockLevelText", &GVQAcornInfoPopup::unlockLevelText);
static const auto back =
    Describe<BackToWordsPopup, ForestPopup>("Groveline.BackToWordsPopup")
        .Required("playButtonText", &BackToWordsPopup::playButtonText)
        .Function("OnPlayButtonClicked", &BackToWordsPopup::OnPlayButtonClicked);
static const auto poor =
    Describe<GVQNotEnoughAcornsPopup, BackToWordsPopup>("GVQNotEnoughAcornsPopup");
static const auto last = Describe<GVQNoMoreForestPopup, BackToWordsPopup>("GVQNoMoreForestPopup");
static const auto chest = Describe<Chest, ForestPopup>("GVQForestRewardChestPopup")
                              .Required("labelQtyCoins", &Chest::labelQtyCoins)
                              .Required("labelQtyAcorns", &Chest::labelQtyAcorns)
                              .Required("buttonCollect", &Chest::buttonCollect)
                              .Required("coinsAnimControl", &Chest::coinsAnimControl)
                              .Required("acornsAnimControl", &Chest::acornsAnimControl);

std::string LevelText(int level) {
  return Format(Localization::Localize("gvq_level", "LEVEL {0}"), level);
}

std::string TitleOf(const GVQForestData& forest) {
  return Format("{0}. {1}", forest.level, Localization::Localize(forest.forestName));
}

void ForestPopup::CloseWindow() {
  KVQWindow::CloseWindow(object());
}

void GVQAcornInfoPopup::OnStart() {
  const int forest = GVQGameEcon::Instance()->wordStreakUnlockLevel;
  unlockLevelText->SetText(
      Format(Localization::Localize("unlock_forest_level", "Unlocks at Forest Level {0}"), forest));
  unlockLevelText->object()->SetActive(GVQPlayer::Instance()->currentForestID < forest);
}

void BackToWordsPopup::OnStart() {
  playButtonText->SetText(LevelText(MetaGame().PlayerLevel()));
}

void BackToWordsPopup::OnPlayButtonClicked() {
  MetaGame().LoadScene(SceneType::Game, false);
  CloseWindow();
}

// ---- the chest ----

void Chest::OnStart() {
  buttonCollect->clicked.Add(this, &Chest::OnCollectClicked);
  const GVQForestChestData& contents = GVQForestManager::Instance()->GetCurrentChestData();
  labelQtyCoins->SetText(ToText(contents.coins));
  labelQtyAcorns->SetText(ToText(contents.acorns));
}

void Chest::OnCollectClicked() {
  buttonCollect->SetInteractable(false);
  const GVQPlayer& player = *GVQPlayer::Instance();
  const Decimal coinsBefore = CurrencyController::GetBalance();
  const int acornsBefore = player.acorns();
  if (!GVQForestManager::Instance()->CollectForestChest()) return CloseWindow();

  // From now on the opener hears of it, however the window closes.
  Get<KVQWindow>()->Action_OnClose = {this, [this] { OnCollectCallback(); }};
  coinsAnimControl->Play(coinsBefore, CurrencyController::GetBalance());
  acornsAnimControl->Play(acornsBefore, player.acorns(), -1, nullptr, labelQtyAcorns->object());
  After(1.5f, "close", {this, &Chest::CloseWindow});
}

}  // namespace Groveline
