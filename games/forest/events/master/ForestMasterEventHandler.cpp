/*
 * Keeps track of the prize owed for a completed forest and offers it at the right moment. Growth
 * and completion callbacks record the debt through OwePrize; the answer to the chest hook, or
 * OfferPrize when the prize is still open later, leads to ShowRewardCollection, which opens the
 * window. The debt lives in the saved progress, while offer_ only tells whether a window is up.
 * The rest supplies the event's popup, progress bar and button texts from the growth of the
 * current forest.
 */
#include "games/forest/events/master/ForestMasterEventHandler.h"

#include "app/due/Winnings.h"
#include "app/econ/GameEcon.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/FadeGroup.h"
#include "events/frame/LiveEvent.h"
#include "events/frame/list/EventListItemContent.h"
#include "events/frame/panel/WGEventButtonV2.h"
#include "games/forest/ForestHooks.h"
#include "games/forest/events/EventWindows.h"
#include "games/forest/events/master/ForestMasterPopups.h"
#include "games/forest/model/GVQForestManager.h"

#include <algorithm>
#include <cmath>

using namespace Groveline;

// Adds nothing to the progress bar row, but gives this event a row type of its own to describe and
// register.
class EventListItemContentForestMaster : public EventListItemContentProgressbar {};

DESCRIBE(ForestMasterEventHandler, WGEventHandler) {}
DESCRIBE(EventListItemContentForestMaster, EventListItemContentProgressbar) {}
static const LiveEvent<ForestMasterEventHandler> master(
    kForestGame, {.type = ForestMasterEventHandler::FOREST_MASTER_EVENT_ID,
                  .trackingName = ForestMasterEventHandler::EVENT_TRACKING_ID,
                  .name = LocalizedText("forest_master_upper", "FOREST MASTER"),
                  .picture = "games/forest/events/master",
                  .color = "#e9a13b",
                  .row = EventRow<EventListItemContentForestMaster>,
                  .panelButton = "events/frame/panelButton"});

// Returns true when it has taken over with a prize window, and false when there is nothing to
// offer. Both amounts must be above zero: a forest that pays coins but no acorns is not offered.
static bool OfferAfterChest(Action then) {
  if (!ForestMasterEventHandler::IsEventActive() ||
      ForestMasterEventHandler::Instance->HasPaidForest() ||
      ForestMasterEventHandler::Instance->GetAcornReward(false) <= 0 ||
      ForestMasterEventHandler::Instance->GetCoinReward(false) <= 0)
    return false;
  ForestMasterEventHandler::Instance->ShowRewardCollection();
  then();
  return true;
}
static const Answer afterChest(kForestGame, ForestHooks::Get().forestChestCollected,
                               OfferAfterChest);

DESCRIBE(ForestMasterProgress) {
  Field("eventId", &Described::eventId).Mark("run");
  FIELDS(eventTimestamp, hasSeenPopup, unpaidForest);
}

Json ForestMasterProgress::Encode(TemplateModel destination) const {
  Json record = EventProgression::Encode(destination);
  // A debt of zero is left out of the record, whatever the destination; a debt for forest 3 stays
  // in.
  if (unpaidForest <= 0) record.Remove("unpaidForest");
  return record;
}

bool ForestMasterEventHandler::EventCompleted() {
  if (IsEventExpired() || !GameEcon::IsEnabledAndLevelMet(PlayerLevel(), econ.unlockPlayerLevel))
    return true;
  // Being at the highest level is not enough: a prize still owed keeps the event going until its
  // window is opened. Expiry is tested first, so a debt does not prolong an event that has run
  // out.
  return PlayerLevel() >= MetaGame().HighestAvailableUniqueStructureLevel() && !IsRewardAvailable();
}

// ---- the prize ----

int ForestMasterEventHandler::GetAcornReward(bool showCurrentLevel) {
  return AmountOf(LDQEventRewardType::GoldenCurrency, showCurrentLevel).ToInt();
}

WonPrize ForestMasterEventHandler::Prize() {
  WonPrize prize{.source = std::string(REWARD_SOURCE)};
  prize.Add("credits", GetCoinReward(false));
  prize.Add("golden_won", GetAcornReward(false));
  return prize;
}

bool ForestMasterEventHandler::HasPaidForest() {
  // Both must hold. An open debt counts as unpaid even if the row is marked as had.
  return progressData.unpaidForest == 0 && IsHad(Row(false));
}

const std::string& ForestMasterEventHandler::CompletedForest() {
  const auto& forests = GVQForestManager::Instance()->ForestDataList();
  // Rows count from 1 and the list from 0, so row 3 reads entry 2. With 12 forests, row 0 is
  // clamped to the first and row 13 to the last. The list must not be empty.
  return forests[std::clamp(Row(false), 1, static_cast<int>(forests.size())) - 1].forestName;
}

void ForestMasterEventHandler::OnForestUpdated() {
  const GVQForestManager& forests = *GVQForestManager::Instance();
  // The forest is full but still in hand, so its own row is owed. The last forest is left out
  // here.
  if (forests.IsAtMaxGrowth() && !forests.IsAtLastForest() && ActivelyPlayingGameMode())
    OwePrize(RowInHand());
  UpdateProgress();
}

void ForestMasterEventHandler::OnForestComplete(int) {
  // By now the next forest is in hand, hence the step back: with row 5 in hand, row 4 is owed.
  // Only expiry is tested, because at the highest level with nothing owed yet EventCompleted is
  // already true and would turn the final prize away.
  if (!IsEventExpired()) OwePrize(RowInHand() - 1);
  UpdateProgress();
}

void ForestMasterEventHandler::ShowRewardCollection() {
  // An open window is left alone, so one prize cannot be offered in two windows.
  if (offer_) return;
  OwePrize(Row(false));  // also for one that was completed before the event began
  const auto* const popup = MetaGame().ShowPanelryMonolith<ForestMasterRewardPopup>();
  offer_ = popup ? popup->object() : nullptr;
}

void ForestMasterEventHandler::OfferPrize() {
  // The chest comes first: until it is collected nothing is offered here, and the chest hook does
  // it instead.
  if (IsPrizeReady() && MetaGame().getActiveSceneType() == SceneType::Special &&
      GVQForestManager::Instance()->IsForestChestCollected())
    OfferAfterChest({});
}

// ---- what it shows ----

void ForestMasterEventHandler::OnMenuLoaded() {
  OfferPrize();
  if (MetaGame().getActiveSceneType() == SceneType::Special) ShowPopup(true);
}

void ForestMasterEventHandler::ShowPopup(bool firstTime) {
  // Opening by itself happens once and not after expiry, while a press of a button needs no more
  // than a valid event.
  if (!IsEventValid() || (firstTime && (progressData.hasSeenPopup || IsEventExpired()))) return;
  if (firstTime && !IsItsDay()) return;
  ShowOnTop<ForestMasterPopup>(firstTime);
  // Any opening counts as seen, also one by button, and the progress is saved just when the flag
  // changes.
  if (!std::exchange(progressData.hasSeenPopup, true)) progressData.SaveToJSON();
}

std::optional<EventProgress> ForestMasterEventHandler::GetProgressBar() {
  const GVQForestManager& forest = *GVQForestManager::Instance();
  const double growth = forest.CurrentForestGrowth(), stages = forest.CurrentMaxGrowth();
  // Doubles keep the fraction, and the number of stages must not be zero. Growth 3 of 8 gives a
  // bar of 0.375 and, rounded from 37.5, the text 38%.
  return EventProgress{static_cast<float>(growth / stages),
                       Format("{0}%", std::lrint(100 * growth / stages))};
}

std::string ForestMasterEventHandler::GetMainMenuButtonText() {
  const EventProgress bar = *GetProgressBar();
  // Before any growth the button shows the event's name instead of 0%.
  return bar.value > 0 ? bar.text : GetEventDisplayName();
}

Routine ForestMasterEventHandler::DoLevelCompleteEventProgressAnimation(
    WGEventButtonV2* eventButton, WGEventButtonV2*, WGLevelClearPopup*) {
  if (eventButton) {
    Tween::Alpha(eventButton->canvasGroup->object(), 1, 1).From(0);
    // The fade takes one second, so the button stays fully visible for another half before the
    // routine goes on.
    co_await Seconds(1.5);
  }
  co_await NextFrame();
}

std::string ForestMasterEventHandler::GetHackPanelEventData() {
  return Format(
      "<color=#ffef00>Econ knob data:</color>\nPlayer unlock level: {0}\n"
      "<color=#ffef00>Player Stats</color>\nPlayer Level: {1}",
      econ.unlockPlayerLevel, PlayerLevel());
}
