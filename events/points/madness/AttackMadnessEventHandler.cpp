#include "events/points/madness/AttackMadnessEventHandler.h"

#include "app/behavior/MetaGameBehavior.h"
#include "common/Localization.h"
#include "common/resources/MoldkitsFromFolder.h"
#include "events/frame/LiveEvent.h"
#include "events/frame/list/EventListItemContent.h"
#include "events/points/GoalsManager.h"
#include "events/points/PointEventHooks.h"
#include "events/points/madness/MadnessPopups.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"

class EventListItemContentAttackMadness : public EventListItemContentReward {};

using Handler = AttackMadnessEventHandler;
static const auto described = Describe<Handler, WGEventHandler>("AttackMadnessEventHandler");
static const auto describedRow =
    Describe<EventListItemContentAttackMadness, EventListItemContentReward>(
        "EventListItemContentAttackMadness");
static const LiveEvent<Handler> inLevels(Games{GameId::Groveline},
                                         {.type = Handler::ATTACK_MADNESS_EVENT_ID,
                                          .trackingName = Handler::EVENT_TRACKING_ID,
                                          .picture = "pictures/axe",
                                          .color = "#e8604c",
                                          .panelButton = "events/frame/panelButtonReward",
                                          .panelProgress = "events/points/attackProgress"});

// After the frame's own "EA" facts, of which this corrects one.
static const Step facts(kAllGames, AmplitudePluginHelper::PlayerFacts(), 10, [](Json& facts) {
  if (Handler::IsEventActive())
    facts.Set("Current Attack Madness Reward Tier", Handler::Instance->ProgressLevel());
  facts.Set("EA Attack Madness", Handler::Instance && Handler::Instance->IsEventValid());
});

void Handler::Init(const EventRecord& record) {
  Instance = this;
  if (auto* const goals = GoalsManager::Instance())
    goals->AddAttackCompletedListener({this, &Handler::OnAttackCompleted});
  MadnessEventHandler::Init(record);
}

void Handler::Dispose() {
  if (Instance == this) Instance = nullptr;
  if (auto* const goals = GoalsManager::Instance())
    goals->RemoveAttackCompletedListener({this, &Handler::OnAttackCompleted});
}

void Handler::ForgetProgress() {
  progressData.Delete();
  progressData = {};
}

// ---- points and rewards ----

void Handler::OnAttackCompleted(bool) {
  const int points = econ.pointsGainPerAttack;
  if (!EarnsPoints() || points <= 0) return;
  SetPointsCollectedInLevel(Sum(PointsCollectedInLevel(), points));
  AddPoints(points);
  UpdateProgressToServer();
}

void Handler::OnMysteryChestCollected() {
  if (PointsCollectedInLevel() > 0) ShowNewSymbolAnimation();
}

void Handler::ShowNewSymbolAnimation() {
  PointEventHooks::Get().showChestGain({.handler = this, .points = PointsCollectedInLevel()});
}

void Handler::UpdatePointsFlow(int ptsToAdd, int ptsMaxLimit, bool onlyAnimateProgressBar) {
  PointGain gain{this, PointsCollected() - ptsToAdd, ptsToAdd, ptsMaxLimit, onlyAnimateProgressBar};
  if (ptsToAdd >= ptsMaxLimit) {
    suppressRewardCollectionPopup = true;
    gain.onComplete = {this, [this] {
                         suppressRewardCollectionPopup = false;
                         ShowRewardCollection(nullptr);
                       }};
  }
  if (!PointEventHooks::Get().showBarGain(gain)) gain.onComplete();
}

void Handler::ShowRewardCollection(Action onCollectionClose) {
  const bool shown = HasReachedReward() &&
                     PointEventHooks::Get().showReward({GetEventDisplayName(),
                                                        *GetCurrentReward(),
                                                        "Attack Madness Reward",
                                                        {this, &Handler::OnCurrentRewardCollected},
                                                        onCollectionClose});
  if (!shown) onCollectionClose();
}

// ---- what it shows ----

void Handler::OpenPopup() {
  MetaGame().ShowPanelryFlyOut<AttackMadnessPopup>();
}

std::string Handler::GetEventDisplayName() {
  return Localization::Localize("attack_madness_upper", "ATTACK MADNESS");
}

std::string Handler::GetMainMenuButtonText() {
  return LobbyText(Localization::Localize("attack_upper", "ATTACK"), PointsCollected());
}

bool Handler::ShowEventUI(LayoutType layout, DisplayContext context) {
  if (EventCompleted()) return false;
  if (layout == LayoutType::EventButton) return true;
  if (context == DisplayContext::LevelComplete) return PointsCollectedInLevel() > 0;
  return context != DisplayContext::Game;
}

void Handler::LoadEventListItemContent(MoldkitsFromFolder& loader) {
  FillRow(loader.LoadStrictlyTypeNamedMoldkit<EventListItemContentAttackMadness>());
}

void Handler::AppendLevelCompleteData(Json& properties) {
  properties.Set("Attack Madness Points", PointsCollectedInLevel());
}
