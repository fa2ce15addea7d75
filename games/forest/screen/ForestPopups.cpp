/*
 * Fills the small windows of the forest game and runs the taking of a forest's chest. The plain
 * ones only set a text when they start, and the ones that lead back to the words load the game
 * scene from their play button. The chest reads its contents from the forest manager at the start.
 * On a tap it collects them, plays the counters from the old balance to the new, and closes
 * itself.
 */
#include "games/forest/screen/ForestPopups.h"

#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/CurrencyController.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "games/forest/model/GVQForestManager.h"
#include "games/forest/model/GVQPlayer.h"

namespace Groveline {

DESCRIBE_AS("Groveline.ForestPopup", ForestPopup, Component) {
  FUNCTIONS(CloseWindow);
}
DESCRIBE(GVQForestInfoPopup, ForestPopup) {}
DESCRIBE(GVQWordStreakInfoPopup, ForestPopup) {}
DESCRIBE(GVQAcornInfoPopup, ForestPopup) {
  REQUIRED(unlockLevelText);
}
DESCRIBE_AS("Groveline.BackToWordsPopup", BackToWordsPopup, ForestPopup) {
  REQUIRED(playButtonText);
  FUNCTIONS(OnPlayButtonClicked);
}
DESCRIBE(GVQNotEnoughAcornsPopup, BackToWordsPopup) {}
DESCRIBE(GVQNoMoreForestPopup, BackToWordsPopup) {}
DESCRIBE(GVQForestRewardChestPopup, ForestPopup) {
  REQUIRED(labelQtyCoins, labelQtyAcorns, buttonCollect, coinsAnimControl, acornsAnimControl);
}

std::string LevelText(int level) {
  return Format(Localization::Localize("gvq_level", "LEVEL {0}"), level);
}

std::string TitleOf(const GVQForestData& forest) {
  return Format("{0}. {1}", forest.level, Localization::Localize(forest.forestName));
}

void GVQAcornInfoPopup::OnStart() {
  const int forest = GVQGameEcon::Instance()->wordStreakUnlockLevel;
  unlockLevelText->SetText(
      Format(Localization::Localize("unlock_forest_level", "Unlocks at Forest Level {0}"), forest));
  // With an unlock level of 5 the line is seen in forest 4 and gone from forest 5 on.
  unlockLevelText->object()->SetActive(GVQPlayer::Instance()->currentForestID < forest);
}

void BackToWordsPopup::OnStart() {
  // This is the player's level in the words, not the level of the forest.
  playButtonText->SetText(LevelText(MetaGame().PlayerLevel()));
}

void BackToWordsPopup::OnPlayButtonClicked() {
  MetaGame().LoadScene(SceneType::Game, false);
  CloseWindow();
}

// ---- the chest ----

void GVQForestRewardChestPopup::OnStart() {
  buttonCollect->clicked.Add(this, &GVQForestRewardChestPopup::OnCollectClicked);
  const GVQForestChestData& contents = GVQForestManager::Instance()->GetCurrentChestData();
  labelQtyCoins->SetText(AmountText(contents.coins));
  labelQtyAcorns->SetText(AmountText(contents.acorns));
}

void GVQForestRewardChestPopup::OnCollectClicked() {
  // The window stays up while the counters run, so a second tap must not collect again.
  buttonCollect->SetInteractable(false);
  const GVQPlayer& player = *GVQPlayer::Instance();
  // Both balances have to be read before the chest is collected, because the animations count up
  // from them. The player is held by reference, so acorns() further down already gives the new
  // amount.
  const Decimal coinsBefore = CurrencyController::GetBalance();
  const int acornsBefore = player.acorns();
  // When nothing was collected, the window closes without animations, and OnCollectCallback is not
  // raised because it has not been tied to the closing yet.
  if (!GVQForestManager::Instance()->CollectForestChest()) return CloseWindow();

  // From now on the opener hears of it, however the window closes.
  Get<KVQWindow>()->Action_OnClose = {this, [this] { OnCollectCallback(); }};
  coinsAnimControl->Play(coinsBefore, CurrencyController::GetBalance());
  acornsAnimControl->Play(acornsBefore, player.acorns(), -1, nullptr, labelQtyAcorns->object());
  // The delay leaves the two animations time to be seen before the window goes.
  After(1.5f, "close", {this, &GVQForestRewardChestPopup::CloseWindow});
}

}  // namespace Groveline
