#include "debug/events/points/PointEventRows.h"

#include "debug/panel/DebugRows.h"
#include "events/points/madness/AttackMadnessEventHandler.h"
#include "events/points/madness/RaidMadnessEventHandler.h"

#include <algorithm>

namespace {

// The server is told, and from now on its answers no longer move the player up again.
void Publish(PointEventHandler& event) {
  event.progressSetByHand = true;
  event.ProgressData().SaveToJSON();
  event.UpdateProgressToServer();
  event.UpdateProgress();
}

void SetLevel(PointEventHandler& event, int level) {
  event.SetProgressLevel(std::max(level, 0));
  event.ProgressData().currentRewardData.reset();
  Publish(event);
}

void SetPoints(PointEventHandler& event, int points) {
  event.SetPointsCollected(std::max(points, 0));
  Publish(event);
}

void SkipToCurrent(PointEventHandler& event) {
  if (const auto* const reward = event.GetCurrentReward()) SetPoints(event, reward->pointsReq - 1);
}

void SkipToFinal(PointEventHandler& event) {
  const auto* const prize = event.GetFinalPrize();
  if (!prize) return;
  const int required = prize->pointsReq;
  SetLevel(event, event.Econ().GetTotalCollectableRewards(event.PlayerTier()) - 1);
  SetPoints(event, required - 1);
}

void Reset(PointEventHandler& event) {
  event.ResetEventProgress();
  event.ProgressData().eventId = event.myEvent->id;  // it goes on at once
  Publish(event);
}

std::string RewardText(PointEventHandler& event) {
  const auto* const reward = event.GetCurrentReward();
  if (!reward) return "-";
  return Format("<color=#ffef00>{0} {1} - Pts Req: {2}</color>", reward->rewardQty,
                NameOf(reward->rewardType), reward->pointsReq);
}

std::string Green(int count) {
  return Concat("<color=#00ff00>", count, "</color>");
}

}  // namespace

std::string StepName(int step) {
  return Concat(step > 0 ? "Up" : "Down", std::abs(step));
}

std::string StepLabel(int step) {
  return Concat(step > 0 ? "+" : "", step);
}

void ListLadderRows(DebugRows& rows, const LadderRows& ladder) {
  const auto running = ladder.running;
  const std::string why = Concat(ladder.heading, " is not running.");
  const auto shows = [&](auto member, auto label, int sort, auto get, auto otherwise) {
    rows.Shows(Concat(ladder.others, member), label, sort, [=] { return get(*running()); })
        .Needs(running, why)
        .Otherwise(otherwise);
  };
  const auto button = [&](const std::string& member, auto label, int sort, auto act) {
    rows.Button(member, label, sort, [=] { act(*running()); }).Needs(running, why);
  };

  rows.In(ladder.heading);
  shows("CurrentRewData", "Current Reward for Event Level (EL)", -1, RewardText, "-");
  shows(
      "RewardsCollected", "Rewards Collected (Event Level)", 1,
      [](PointEventHandler& event) { return Green(event.ProgressLevel()); }, "0");
  for (int sort = 2; const int step : {1, 10, -1, -10})
    button(Concat(ladder.levelSteps, "RewardsCollect", StepName(step)), "EL " + StepLabel(step),
           sort++,
           [step](PointEventHandler& event) { SetLevel(event, event.ProgressLevel() + step); });
  shows(
      "PtsCollected", "Points Collected (PC)", 6,
      [](PointEventHandler& event) { return Green(event.PointsCollected()); }, "0");
  for (int sort = 7; const int step : {1, 10, 100, -1, -10, -100})
    button(Concat(ladder.others, "PtsCollect", StepName(step)), "PC " + StepLabel(step), sort++,
           [step](PointEventHandler& event) {
             SetPoints(event, PointEventHandler::Sum(event.PointsCollected(), step));
           });
  button(Concat(ladder.skips, "SkipToAlmostCurrentRewardPtsReq"),
         "Skip to -1 PC till current reward", 13, SkipToCurrent);
  button(Concat(ladder.skips, "SkipToAlmostFinalRewardPtsReq"), "Skip to -1 PC till final reward",
         14, SkipToFinal);
  button(Concat("Reset", ladder.others), "Reset Event Progress", 15, Reset);
}

void ListMadnessRows(DebugRows& rows) {
  ListLadderRows(rows,
                 {"Attack Madness", "AttackMadness", "", "AtkMadness",
                  []() -> PointEventHandler* { return AttackMadnessEventHandler::Instance; }});
  ListLadderRows(rows, {"Raid Madness", "RaidMadness", "Raid", "RaidMadness",
                        []() -> PointEventHandler* { return RaidMadnessEventHandler::Instance; }});
}
