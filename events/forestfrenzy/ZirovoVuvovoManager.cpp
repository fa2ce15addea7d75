#include "events/forestfrenzy/ZirovoVuvovoManager.h"

#include "app/App.h"
#include "app/SceneManagers.h"
#include "app/behavior/BehaviorHooks.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Player.h"
#include "app/player/PlayerHooks.h"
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

#include <algorithm>

using namespace Groveline;
using This = ZirovoVuvovoManager;
using Econ = ZirovoVuvovoEcon;
using Progress = ZirovoVuvovoEventProgress;
using Handler = ZirovoVuvovoEventHandler;

// Before the events, whose handler asks it from its first moment.
static const SceneManager<This> manager(kFrenzyGames, "ZirovoVuvovoManager", SceneType::Bootstrap,
                                        68);

bool This::IsFeatureUnlocked() {
  return MetaGame().PlayerLevel() >= Econ::UnlockLevel;
}

// ---- the forest ----

int This::CurrentForestID() const {
  return Progress::currentForestID;
}

const GVQForestData& This::CurrentForestData() const {
  return Econ::Forests()[CurrentForestID() - 1];
}

std::string This::CurrentForestName() const {
  return Localization::Localize(CurrentForestData().forestName, "");
}

bool This::IsAtLastForest() const {
  return CurrentForestID() >= std::ssize(Econ::Forests());
}

const GVQForestContent* This::GetForestLayout(int forestId) const {
  const auto* const island =
      Resources::Template("events/forestfrenzy/Island")->Get<GVQForestContent>();
  if (island->forestId != forestId)
    Log::Error("Forest Layout Content for forest ", forestId,
               " not found, loading last forest as a failsafe");
  return island;
}

// ---- shovels and trees ----

void This::AddCurrency(int amount) {
  const int before = Progress::AccumulatedCurrency();
  Progress::AddCurrency(amount);
  if (auto* const counter = ZirovoVuvovoEventGameplayUIController::Instance())
    counter->UpdateCurrency(before, Progress::AccumulatedCurrency());
}

int This::CurrentForestGrowth() const {
  return Progress::forestMapData.CurrentForestGrowth(false);
}

bool This::CurrentForestContainsDamagedTrees() const {
  return Progress::forestMapData.ContainsDamagedTrees();
}

int This::CurrentGrowthCost() const {
  const auto& costs = Econ::CostPerGrowthStage;
  return costs[std::min<size_t>(CurrentForestGrowth(), costs.size() - 1)];
}

void This::AddGrowth(int damagedTreeIdToFix, Callback<void(bool)> onServerResponse) {
  std::vector<MapItem>* const spots = Progress::forestMapData.GetForestData();
  if (!spots || IsAtMaxGrowth() || Progress::AccumulatedCurrency() < CurrentGrowthCost())
    return onServerResponse(false);
  auto spot = std::ranges::find_if(*spots, [&](const MapItem& one) {
    return one.IsTree() && one.id == damagedTreeIdToFix && one.status == MapItem::kDamaged;
  });
  if (spot == spots->end())
    spot = std::ranges::find_if(
        *spots, [](const MapItem& one) { return one.IsTree() && one.status != MapItem::kGrown; });
  if (spot == spots->end()) return onServerResponse(false);
  DeductCurrency(CurrentGrowthCost());
  spot->status = MapItem::kGrown;
  Progress::UpdateForestMapData();
  PayPrize();
  if (Handler::Instance) Handler::Instance->WGEventHandler::UpdateProgress();
}

// In the frame of the last tree: after a kill the run may be over before the game is back.
void This::PayPrize() {
  if (!IsAtMaxGrowth() || Progress::HasRewarded()) return;
  Progress::SetHasRewarded(true);
  App::Player()->AddCredits(Econ::ForestCompleteReward, IsAtLastForest()
                                                            ? "Forest Frenzy All Complete"
                                                            : "Forest Frenzy Location");
  App::Player()->SaveState();
  prizeToShow_ = true;
}

void This::RewardForestComplete() {
  PayPrize();
  if (!std::exchange(prizeToShow_, false)) return;
  if (ZirovoVuvovoWindowManager::Host())
    ZirovoVuvovoWindowManager::Instance()
        ->ShowPanelryMonolith<ZirovoVuvovoForestCompleteRewardPopup>(false);
  if (Handler::Instance) Handler::Instance->WGEventHandler::UpdateProgress();
}

// ---- the scene ----

bool This::TryShowForestBeforeLevelComplete() {
  const DateTime now = DateTimeCheat::UtcNow();
  const bool due =
      levelsPlayedThisSession++ >= Econ::LevelsToPlay &&
      (now - lastLevelCompleteShownTime).totalSeconds() > Econ::LevelsToPlayCooldownSeconds;
  if (!due || Progress::AccumulatedCurrency() < CurrentGrowthCost()) return false;
  lastLevelCompleteShownTime = now;
  ShowForestScene();
  return true;
}

void This::ShowForestScene() {
  MetaGame().ShowPanelryMonolith<ZirovoVuvovoMonolithProxy>(true);
}

void This::CloseForestScene(bool playClicked) {
  OverlayScene::Close(SceneType::ZirovoVuvovoEvent);  // its window goes with it
  prizeToShow_ = false;
  const bool leaving = playClicked && MetaGame().IsLoadingScene();
  if (Handler::Instance && !leaving) Handler::Instance->OnMyEventPopupClosed();
}

void This::OnPlayLevelButtonClicked() {
  if (MetaGame().IsLoadingScene()) return;
  if (PlayerHooks::Get().playingDailyChallenge() || !SceneDictator::IsInGameScene() ||
      BehaviorHooks::Get().playingCategoryPack()) {
    ButtonGotoScene::DailyChallengeAborted().Run();
    AmplitudePluginHelper::lastFeatureAccessPoint =
        AmplitudePluginHelper::FeatureAccessPoints::gvq_forest_popup;
    MetaGame().LoadScene(SceneType::Game, false);
  }
  CloseForestScene(true);
}
