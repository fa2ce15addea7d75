/*
 * Turns finished attacks into points on a ladder. Init signs up with GoalsManager, and from then
 * on OnAttackCompleted raises the level's count and the saved count and uploads the result. The
 * animations come afterwards and only show points that are already counted. The end of the bar's
 * animation can lead on to the offer of a reward. Static objects at the top register the event for
 * one game and add its facts to tracking.
 */
#include "events/points/madness/AttackMadnessEventHandler.h"

#include "app/behavior/MetaGameBehavior.h"
#include "common/Localization.h"
#include "events/frame/LiveEvent.h"
#include "events/frame/list/EventListItemContent.h"
#include "events/points/GoalsManager.h"
#include "events/points/PointEventHooks.h"
#include "events/points/madness/MadnessPopups.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"

// Adds nothing to its base but a type of its own, which the row below is made from.
class EventListItemContentAttackMadness : public EventListItemContentReward {};

DESCRIBE(AttackMadnessEventHandler, WGEventHandler) {}
DESCRIBE(AttackMadnessProgress, MadnessProgress) {}
DESCRIBE(EventListItemContentAttackMadness, EventListItemContentReward) {}
static const LiveEvent<AttackMadnessEventHandler> attackMadnessInLevels(
    Games{GameId::Groveline}, {.type = AttackMadnessEventHandler::ATTACK_MADNESS_EVENT_ID,
                               .trackingName = AttackMadnessEventHandler::EVENT_TRACKING_ID,
                               .picture = "pictures/axe",
                               .color = "#e8604c",
                               .row = EventRow<EventListItemContentAttackMadness>,
                               .panelButton = "events/frame/panelButtonReward",
                               .panelProgress = "events/points/attackProgress"});

// After the frame's own "EA" facts, of which this corrects one.
static const Step attackMadnessFacts(
    kAllGames, AmplitudePluginHelper::PlayerFacts(), 10, [](Json& facts) {
      // The tier is reported only while the event is active; the fact after it is set in either
      // case, and is false without an instance.
      if (AttackMadnessEventHandler::IsEventActive())
        facts.Set("Current Attack Madness Reward Tier",
                  AttackMadnessEventHandler::Instance->ProgressLevel());
      facts.Set("EA Attack Madness", AttackMadnessEventHandler::Instance &&
                                         AttackMadnessEventHandler::Instance->IsEventValid());
    });

// GoalsManager doesn't filter out duplicates, so each Init needs its Dispose; with two additions,
// one attack would count twice.
void AttackMadnessEventHandler::Init(const EventRecord& record) {
  if (auto* const goals = GoalsManager::Instance())
    goals->AddAttackCompletedListener({this, &AttackMadnessEventHandler::OnAttackCompleted});
  MadnessEventHandler::Init(record);
}

void AttackMadnessEventHandler::Dispose() {
  if (auto* const goals = GoalsManager::Instance())
    goals->RemoveAttackCompletedListener({this, &AttackMadnessEventHandler::OnAttackCompleted});
}

void AttackMadnessEventHandler::ForgetProgress() {
  // This clears the run's id and tier too. SetupEvent sets the id again, and ResetEventProgress
  // the tier where the game has spins.
  progressData = {};
}

// ---- points and rewards ----

void AttackMadnessEventHandler::OnAttackCompleted(bool) {
  const int points = econ.pointsGainPerAttack;
  // The worth of an attack can come from the event's data, so 0 or less is turned away here.
  if (!EarnsPoints() || points <= 0) return;
  SetPointsCollectedInLevel(Sum(PointsCollectedInLevel(), points));
  AddPoints(points);
  // Last, so that the upload carries the new count.
  UpdateProgressToServer();
}

void AttackMadnessEventHandler::OnMysteryChestCollected() {
  // A level without points of this event has nothing to show.
  if (PointsCollectedInLevel() > 0) ShowNewSymbolAnimation();
}

void AttackMadnessEventHandler::ShowNewSymbolAnimation() {
  PointEventHooks::Get().showChestGain({.handler = this, .points = PointsCollectedInLevel()});
}

void AttackMadnessEventHandler::UpdatePointsFlow(int ptsToAdd, int ptsMaxLimit,
                                                 bool onlyAnimateProgressBar) {
  // The points are already in the count, so the start is found by taking them off: 7 collected
  // with 2 new ones runs from 5.
  PointGain gain{this, PointsCollected() - ptsToAdd, ptsToAdd, ptsMaxLimit, onlyAnimateProgressBar};
  if (ptsToAdd >= ptsMaxLimit) {
    suppressRewardCollectionPopup = true;
    gain.onComplete = {this, [this] {
                         // Lifted before the offer is made, not after it.
                         suppressRewardCollectionPopup = false;
                         ShowRewardCollection(nullptr);
                       }};
  }
  // Without a window nothing else would run onComplete, and the reward's popup would stay
  // suppressed.
  if (!PointEventHooks::Get().showBarGain(gain)) gain.onComplete();
}

void AttackMadnessEventHandler::ShowRewardCollection(Action onCollectionClose) {
  // When no reward is offered no window will close, so the caller's action runs at once.
  if (!OfferReward(true, onCollectionClose)) onCollectionClose();
}

// ---- what it shows ----

void AttackMadnessEventHandler::OpenPopup() {
  MetaGame().ShowPanelryFlyOut<AttackMadnessPopup>();
}

std::string AttackMadnessEventHandler::GetEventDisplayName() {
  return Localization::Localize("attack_madness_upper", "ATTACK MADNESS");
}

std::string AttackMadnessEventHandler::GetMainMenuButtonText() {
  return LobbyText(Localization::Localize("attack_upper", "ATTACK"), PointsCollected());
}

bool AttackMadnessEventHandler::ShowEventUI(LayoutType layout, DisplayContext context) {
  // The order of the tests matters. A finished event shows nowhere, and the button shows in any
  // context. Other layouts appear after a level only if it brought points, and elsewhere except
  // during the game itself.
  if (EventCompleted()) return false;
  if (layout == LayoutType::EventButton) return true;
  if (context == DisplayContext::LevelComplete) return PointsCollectedInLevel() > 0;
  return context != DisplayContext::Game;
}

void AttackMadnessEventHandler::AppendLevelCompleteData(Json& properties) {
  properties.Set("Attack Madness Points", PointsCollectedInLevel());
}
