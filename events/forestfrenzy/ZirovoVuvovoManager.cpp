/*
 * Decides what happens to shovels, trees and the prize, and when the forest scene opens and
 * closes. The screen calls AddGrowth, which checks the price, takes the shovels, grows and stores
 * a tree, and pays the prize if that was the last one. Paying and showing are separate steps:
 * prizeToShow_ carries the news from PayPrize to RewardForestComplete, which the screen calls
 * after its animation. The lasting state sits in ZirovoVuvovoEventProgress; the fields here last
 * no longer than the manager.
 */
#include "events/forestfrenzy/ZirovoVuvovoManager.h"

#include "app/Rewards.h"
#include "app/SceneManagers.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Ledger.h"
#include "app/scenes/ButtonGotoScene.h"
#include "app/scenes/SceneDictator.h"
#include "app/support/DateTimeCheat.h"
#include "common/Localization.h"
#include "engine/data/Log.h"
#include "engine/scene/Resources.h"
#include "events/forestfrenzy/FrenzyWindows.h"
#include "events/forestfrenzy/ZirovoVuvovoEventGameplayUIController.h"
#include "events/forestfrenzy/ZirovoVuvovoEventHandler.h"
#include "events/forestfrenzy/ZirovoVuvovoEventProgress.h"
#include "features/forestmap/GVQForestContent.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"
#include "words/levels/PlayingLevel.h"

#include <algorithm>

using namespace ForestMap;

// Before the events, whose handler asks it from its first moment.
static const SceneManager<ZirovoVuvovoManager> manager(kFrenzyGames, "ZirovoVuvovoManager",
                                                       SceneType::Bootstrap, 68);

bool ZirovoVuvovoManager::IsFeatureUnlocked() {
  return MetaGame().PlayerLevel() >= ZirovoVuvovoEcon::UnlockLevel;
}

// ---- the forest ----

int ZirovoVuvovoManager::CurrentForestID() const {
  return ZirovoVuvovoEventProgress::currentForestID;
}

const GVQForestData& ZirovoVuvovoManager::CurrentForestData() const {
  // Forest ids start at 1, the list at 0.
  return ZirovoVuvovoEcon::Forests()[CurrentForestID() - 1];
}

std::string ZirovoVuvovoManager::CurrentForestName() const {
  return Localization::Localize(CurrentForestData().forestName, "");
}

bool ZirovoVuvovoManager::IsAtLastForest() const {
  return CurrentForestID() >= std::ssize(ZirovoVuvovoEcon::Forests());
}

const GVQForestContent* ZirovoVuvovoManager::GetForestLayout(int forestId) const {
  const auto* const island =
      Resources::Template("events/forestfrenzy/Island")->Get<GVQForestContent>();
  // Another id is only logged; the caller still gets the island.
  if (island->forestId != forestId)
    Log::Error("Forest Layout Content for forest ", forestId,
               " not found, loading last forest as a failsafe");
  return island;
}

// ---- shovels and trees ----

void ZirovoVuvovoManager::AddCurrency(int amount) {
  // The new balance is read back below rather than computed, because it stops at 0: taking 14 from
  // 10 reports 10 and 0 to the counter.
  const int before = ZirovoVuvovoEventProgress::AccumulatedCurrency();
  ZirovoVuvovoEventProgress::AddCurrency(amount);
  if (auto* const counter = ZirovoVuvovoEventGameplayUIController::Instance())
    counter->UpdateCurrency(before, ZirovoVuvovoEventProgress::AccumulatedCurrency());
}

int ZirovoVuvovoManager::CurrentForestGrowth() const {
  return ZirovoVuvovoEventProgress::forestMapData.CurrentForestGrowth(false);
}

bool ZirovoVuvovoManager::CurrentForestContainsDamagedTrees() const {
  return ZirovoVuvovoEventProgress::forestMapData.ContainsDamagedTrees();
}

int ZirovoVuvovoManager::CurrentGrowthCost() const {
  const auto& costs = ZirovoVuvovoEcon::CostPerGrowthStage;
  // With no trees the cost is 14 shovels, with 3 it is 26. With all 20 standing the index is held
  // at 19, so the screen can still ask and gets 88.
  return costs[std::min<size_t>(CurrentForestGrowth(), costs.size() - 1)];
}

void ZirovoVuvovoManager::AddGrowth(int damagedTreeIdToFix, Callback<void(bool)> onServerResponse) {
  std::vector<MapItem>* const spots = ZirovoVuvovoEventProgress::forestMapData.GetForestData();
  // Nothing has changed at this point, so a refusal costs no shovels.
  if (!spots || IsAtMaxGrowth() ||
      ZirovoVuvovoEventProgress::AccumulatedCurrency() < CurrentGrowthCost())
    return onServerResponse(false);
  auto spot = std::ranges::find_if(*spots, [&](const MapItem& one) {
    return one.IsTree() && one.id == damagedTreeIdToFix && one.status == MapItem::kDamaged;
  });
  // With -1, or an id that is not that of a damaged tree, the first tree in the list that is not
  // grown is taken, damaged ones included.
  if (spot == spots->end())
    spot = std::ranges::find_if(
        *spots, [](const MapItem& one) { return one.IsTree() && one.status != MapItem::kGrown; });
  if (spot == spots->end()) return onServerResponse(false);
  // The shovels go before the status changes, because the cost follows the number of grown trees:
  // the fourth costs 26, but once it stands CurrentGrowthCost gives 30.
  DeductCurrency(CurrentGrowthCost());
  spot->status = MapItem::kGrown;
  ZirovoVuvovoEventProgress::UpdateForestMapData();
  PayPrize();
  if (ZirovoVuvovoEventHandler::Instance) ZirovoVuvovoEventHandler::Instance->ShowProgress();
}

// In the frame of the last tree: after a kill the run may be over before the game is back.
void ZirovoVuvovoManager::PayPrize() {
  if (!IsAtMaxGrowth() || ZirovoVuvovoEventProgress::HasRewarded()) return;
  // The flag is stored before the coins are given, so a later call returns above, even after a
  // restart.
  ZirovoVuvovoEventProgress::SetHasRewarded();
  const Ledger::Once once(ZirovoVuvovoEventProgress::Prize());
  Rewards::Give("credits", ZirovoVuvovoEcon::ForestCompleteReward,
                {IsAtLastForest() ? "Forest Frenzy All Complete" : "Forest Frenzy Location"},
                Rewards::kFlies);
  prizeToShow_ = true;
}

void ZirovoVuvovoManager::RewardForestComplete() {
  // Pays for a complete forest whose record shows no payment yet; when AddGrowth has paid already,
  // this does nothing.
  PayPrize();
  // Clearing the mark lets the popup appear once for a payment, however often the screen calls.
  if (!std::exchange(prizeToShow_, false)) return;
  if (ZirovoVuvovoWindowManager::Host())
    ZirovoVuvovoWindowManager::Instance()
        ->ShowPanelryMonolith<ZirovoVuvovoForestCompleteRewardPopup>();
  if (ZirovoVuvovoEventHandler::Instance) ZirovoVuvovoEventHandler::Instance->ShowProgress();
}

// ---- the scene ----

bool ZirovoVuvovoManager::TryShowForestBeforeLevelComplete() {
  const DateTime now = DateTimeCheat::UtcNow();
  // The count goes up on every call and its old value is compared: with 5 levels to play, the
  // first five calls fail and the sixth can pass. The pause must exceed the cooldown, so with 600
  // seconds set, exactly 600 is still too soon.
  const bool due = levelsPlayedThisSession++ >= ZirovoVuvovoEcon::LevelsToPlay &&
                   (now - lastLevelCompleteShownTime).totalSeconds() >
                       ZirovoVuvovoEcon::LevelsToPlayCooldownSeconds;
  if (!due || ZirovoVuvovoEventProgress::AccumulatedCurrency() < CurrentGrowthCost()) return false;
  // Set only when the scene is shown, so a level that ends with too few shovels does not start the
  // cooldown anew.
  lastLevelCompleteShownTime = now;
  ShowForestScene();
  return true;
}

void ZirovoVuvovoManager::ShowForestScene() {
  MetaGame().ShowNext<ZirovoVuvovoMonolithProxy>();
}

void ZirovoVuvovoManager::CloseForestScene(bool playClicked) {
  OverlayScene::Close(SceneType::ZirovoVuvovoEvent);  // its window goes with it
  // A prize not shown by now will not pop up on a later visit; it was paid before the mark was
  // set.
  prizeToShow_ = false;
  // When Play has set a scene loading, the handler is not told of the closing; after a plain
  // close, or when the level was already running underneath, it is.
  const bool leaving = playClicked && MetaGame().IsLoadingScene();
  if (ZirovoVuvovoEventHandler::Instance && !leaving)
    ZirovoVuvovoEventHandler::Instance->OnMyEventPopupClosed();
}

void ZirovoVuvovoManager::OnPlayLevelButtonClicked() {
  if (MetaGame().IsLoadingScene()) return;
  // From within a regular level it is enough to close the forest; from anywhere else the game
  // scene has to be loaded.
  if (!SceneDictator::IsInGameScene() || !PlayingLevel::IsRegular()) {
    ButtonGotoScene::DailyChallengeAborted().Run();
    AmplitudePluginHelper::lastFeatureAccessPoint =
        AmplitudePluginHelper::FeatureAccessPoints::gvq_forest_popup;
    MetaGame().LoadScene(SceneType::Game, false);
  }
  // This comes last, because it asks whether a scene is loading, and LoadScene above has to start
  // that first.
  CloseForestScene(true);
}
